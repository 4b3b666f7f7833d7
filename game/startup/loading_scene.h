#pragma once
#include "game/core/loading_bar.h"

namespace Varnholt {

/// Reads the configuration tables while its bar runs, then leads home.
class LoadingScene : public Component {
public:
  void OnStart() override { StartRoutine(LoadAllGameConfig()); }

private:
  Routine LoadAllGameConfig();

  Ref<LoadingBar> loadingBar;
  FIELDS(LoadingScene, loadingBar)
};

}  // namespace Varnholt
