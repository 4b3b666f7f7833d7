#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/pve/level_design.h"

namespace Varnholt {

class LoadingConfig;
class LoadingConfigSet;

/// One map of the campaign.
struct CampaignMapIndex {
  int idx = 0;
  std::string addressableName, assetPathName, mapName;
  FIELDS(CampaignMapIndex, idx, addressableName, assetPathName, mapName)
};

/// Gathers the maps of the campaign and of the crystal defence, and exports the level design. Which maps there are, and
/// where all of it is saved and uploaded, is for content tools to say: in the game it only tells the log what it would
/// do.
class CollectPveInfoManager : public Component {
public:
  using Maps = std::vector<CampaignMapIndex>;

  void Handle() { HandleAsync(); }
  Task<> HandleAsync();
  void Collect();
  void HandleMap(const Maps& list);
  void CollectMap(const Maps& list) { SaveAllAssets(list); }
  void SaveAllAssets(const Maps& list);
  void SaveAllDefenders(const std::vector<std::string>& paths);
  void CollectDefender();

  void HandleExportLevelDesign();
  void ExportLevelDesign(const Maps& list);
  LevelDesignWrapper GenerateLevelDesign(const Maps& list) const;
  /// As JSON.
  std::string ExportLevelDesignStatic(const LoadingConfigSet& loadingConfigSet);
  void UploadBattleDesignSet();
  Task<> UploadBattleDesignSetToServer(std::string aesKey, std::string aesIv, Ref<LoadingConfigSet> loadingConfigSet);
  Maps EnsureInitialize(const LoadingConfigSet& loadingConfigSet);

private:
  Maps MapsOfEnvironment();

  Ref<LoadingConfig> config;
  FIELDS(CollectPveInfoManager, config)
  METHODS(CollectPveInfoManager, Handle, Collect, UploadBattleDesignSet)

  bool _initialize = false;
};

}  // namespace Varnholt
