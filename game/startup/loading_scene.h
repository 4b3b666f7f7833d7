#pragma once
#include "game/core/loading_bar.h"

namespace Varnholt {

struct GameVersionConfig;

/// Reads the configuration tables while its bar runs, then leads home.
class LoadingScene : public Component {
public:
  void OnStart() override;

  /// From the list itself when that carries it, else the copy that came with the game; that also stands in for a table
  /// that can't be read.
  static void CheckAndLoadConfig(std::optional<int> dataVersion, const GameVersionConfig& versionConfig);
  /// Who waits on the maps of the campaign.
  static void LoadBattleDesignConfig();

private:
  Routine LoadAllGameConfig();

  Ref<LoadingBar> loadingBar;
  FIELDS(LoadingScene, loadingBar)
};

}  // namespace Varnholt
