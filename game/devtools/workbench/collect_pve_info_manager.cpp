/*
 * Walks through the steps of a content export and writes to the log what they would handle. The
 * list of maps comes from EnsureInitialize, which hands out an empty one, and passes from there
 * through collecting or exporting, so the export started by Handle reports 0 maps. The templates
 * of the defence don't depend on that list: they are looked up in the content folder.
 */
#include "game/devtools/workbench/collect_pve_info_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/format/date_time.h"
#include "engine/format/number.h"
#include "game/startup/loading_config.h"

namespace Varnholt {

constexpr const char* defenderFolder = "content/plans/pve/defence";

CollectPveInfoManager::Maps CollectPveInfoManager::EnsureInitialize(const LoadingConfigSet&) {
  _initialize = true;
  return {};
}
CollectPveInfoManager::Maps CollectPveInfoManager::MapsOfEnvironment() {
  return EnsureInitialize(config->GetConfigSet());
}

// ---- collecting

Task<> CollectPveInfoManager::HandleAsync() {
  // Nothing is awaited here, so the export follows the collecting without a pause.
  Collect();
  HandleExportLevelDesign();
  co_return;
}

void CollectPveInfoManager::Collect() { HandleMap(MapsOfEnvironment()); }

void CollectPveInfoManager::HandleMap(const Maps& list) {
  SaveAllAssets(list);
  CollectDefender();
}

void CollectPveInfoManager::SaveAllAssets(const Maps& list) {
  for (const CampaignMapIndex& map : list) Log(map.assetPathName);
}

void CollectPveInfoManager::SaveAllDefenders(const std::vector<std::string>& paths) {
  for (const std::string& path : paths) Log(path);
}

/// None where the game runs without its sources.
static std::vector<std::string> TemplatesIn(const std::string& folder) {
  std::vector<std::string> paths;
  for (const Files::Entry& entry : Files::List(folder)) {
    const std::string path = folder + "/" + entry.name;
    // Goes down into folders as it meets them, and a path keeps the folders it was found under:
    // b.yaml in the subfolder a comes out as content/plans/pve/defence/a/b.yaml. Other kinds of
    // files are passed over.
    if (entry.isFolder)
      std::ranges::copy(TemplatesIn(path), std::back_inserter(paths));
    else if (path.ends_with(".yaml"))
      paths.push_back(path);
  }
  return paths;
}

void CollectPveInfoManager::CollectDefender() { SaveAllDefenders(TemplatesIn(defenderFolder)); }

// ---- exporting

void CollectPveInfoManager::HandleExportLevelDesign() { ExportLevelDesign(MapsOfEnvironment()); }

void CollectPveInfoManager::ExportLevelDesign(const Maps& list) {
  const std::string name = "leveldesign_" + DateTime::Now().Date().ToText("yyyyMMdd_hhmm");
  Log(Format("{0}: {1} maps", {name, GenerateLevelDesign(list).campaigns.size()}));
}

LevelDesignWrapper CollectPveInfoManager::GenerateLevelDesign(const Maps& list) const {
  LevelDesignWrapper design;
  for (const CampaignMapIndex& map : list) {
    MapLevelDesignDto& record = design.campaigns.emplace_back();
    // The path of the asset stays behind: a record takes the index and the two names.
    record.mapIdx = map.idx, record.mapName = map.mapName, record.addressName = map.addressableName;
  }
  return design;
}

// Works from the set it is given and not from the one in `config`, which isn't needed here.
std::string CollectPveInfoManager::ExportLevelDesignStatic(const LoadingConfigSet& loadingConfigSet) {
  return ToJson(GenerateLevelDesign(EnsureInitialize(loadingConfigSet)), true);
}

void CollectPveInfoManager::UploadBattleDesignSet() {
  Log("Upload battle design config " + config->GetConfigSet().configVersion +
      " to PRODUCTION. Please collect pve before upload");
}

Task<> CollectPveInfoManager::UploadBattleDesignSetToServer(std::string, std::string, Ref<LoadingConfigSet>) {
  co_return;
}

}  // namespace Varnholt
