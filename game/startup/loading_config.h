/// Where the configuration tables come from.
#pragma once
#include "engine/assets/text_asset.h"
#include "game/core/names.h"

namespace Varnholt {

class LoadingConfig;

/// The addresses of one environment, and what stands in for them.
class LoadingConfigSet : public Asset {
public:
  int gameConfigId = 1;
  std::string configVersion = "0.1";
  std::string gSheetId, characterSheetId, buildingSheetId;  // where designers keep the tables
  // Those that begin with a slash are on the backend's host.
  std::string metadataUrl;
  std::string serverStatusUrl = "/runtime/server-status.json";
  AssetId<TextAsset> defaultMetadataFile;
  std::string battleDesignUrlVersion;
  std::string battleDesignUrl = "/data/game/battle-design/versions/dev.json";
  AssetId<TextAsset> defaultBattleDesignFile;
  Map<std::string, AssetId<TextAsset>> defaultConfigs;  // by the names that the metadata uses
  Ref<LoadingConfig> loadingConfig;
  FIELDS(LoadingConfigSet, gameConfigId, configVersion, gSheetId, characterSheetId, buildingSheetId, metadataUrl,
         serverStatusUrl, defaultMetadataFile, battleDesignUrlVersion, battleDesignUrl, defaultBattleDesignFile,
         defaultConfigs, loadingConfig)
};

/// Which environment the game loads from, and the key of what it keeps on the device.
class LoadingConfig : public Asset {
public:
  bool dontLoadConfigInEditor = false;  // with developer tools: tables are read but not applied

  bool UseLocalMetadata() const { return useLocalMetadataInDevice; }
  const LoadingConfigSet& GetConfigSet() const { return *production; }
  std::string GetConfigPrefix() const { return "prod_"; }
  const std::string& AesKey() const { return productionAesKey; }
  const std::string& AesIV() const { return productionAesIV; }

private:
  Ref<LoadingConfigSet> production, development;
  bool useLocalMetadataInEditor = false, useLocalMetadataInDevice = false, useBattleDesignConfig = false;
  std::string productionAesKey, productionAesIV, developmentAesKey, developmentAesIV;  // base64
  FIELDS(LoadingConfig, production, development, useLocalMetadataInEditor, useLocalMetadataInDevice,
         dontLoadConfigInEditor, useBattleDesignConfig, productionAesKey, productionAesIV, developmentAesKey,
         developmentAesIV)
};

}  // namespace Varnholt
