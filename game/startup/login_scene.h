#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class LoadingBar;

/// Has the game loaded, signs the player in, and leads on.
class LoginScene : public Singleton<LoginScene> {
public:
  /// Called by the loading scene.
  void OnLoadingComplete();

  void OnStart() override;

private:
  Ref<LoadingBar> loadingBar;
  FIELDS(LoginScene, loadingBar)
};

}  // namespace Varnholt
