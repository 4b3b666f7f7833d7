#include "game/startup/loading_scene.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "game/backend/remote_config_sdk.h"
#include "game/core/localization_manager.h"
#include "game/core/scene_loader_helper.h"
#include "game/data/cache_game_configs.h"
#include "game/data/version_metadata.h"
#include "game/pve/level_design.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

constexpr int carriesTables = 2;  // the data version of a list whose entries may hold their tables

void LoadingScene::OnStart() {
  LocalizationManager::instance->LoadRemoteLocalizationUrl(Qov::RemoteConfigSDK::Values().LocalizationUrl);
  StartRoutine(LoadAllGameConfig());
}

Routine LoadingScene::LoadAllGameConfig() {
  auto versions = ReadTable<GameVersionMetadata>("versions");
  float done = 0;
  for (const GameVersionConfig& table : versions.configs) {
    CheckAndLoadConfig(versions.dataVersion, table);
    loadingBar->RunToPercent(LocalizationManager::GetLocalizedValue("LOADING_TABLES"),
                             ++done / float(versions.configs.size()));
    co_await NextFrame();
  }
  LoadBattleDesignConfig();
  AuthenticationManager::Instance()->LoginLocally();
  loadingBar->RunToPercent(1, [] { SceneLoaderHelper::LoadSceneAddictive("UI_Home", true); });
}

void LoadingScene::CheckAndLoadConfig(std::optional<int> dataVersion, const GameVersionConfig& versionConfig) {
  if (dataVersion == carriesTables && !versionConfig.value.empty()) try {
      return DataLoader::HandleConfig(versionConfig.name, Gunzip(FromBase64(versionConfig.value)));
    } catch (const std::exception& error) {
      LogError("Exception: " + versionConfig.name + ": " + error.what());
    }
  DataLoader::HandleConfig(versionConfig.name, GetAsset<TextAsset>(versionConfig.name).text);
}

void LoadingScene::LoadBattleDesignConfig() {
  CacheGameConfigs::Get().campaignCustomDataMonsterDtos = ReadTable<LevelDesignWrapper>("battle_design").campaigns;
}

}  // namespace Varnholt
