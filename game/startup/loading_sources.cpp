#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/base/strings.h"
#include "engine/codecs/codecs.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "game/backend/http/retry_handler.h"
#include "game/core/analytics/track.h"
#include "game/core/files/network_utils.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/time_tracking.h"
#include "game/data/const_string.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/version_metadata.h"
#include "game/pve/level_design.h"
#include "game/startup/compress_utility.h"
#include "game/startup/data_loader.h"
#include "game/startup/kept_config.h"
#include "game/startup/loading_config.h"
#include "game/startup/loading_scene.h"

namespace Varnholt {

namespace {

constexpr int carriesTables = 2;      // the data version of metadata whose entries may hold their tables
constexpr float longestDownload = 3;  // seconds, with all that is repeated
constexpr double minutesWithoutDownload = 15;

/// Reports hold no more of an address.
std::string Shortened(const std::string& address) { return address.substr(0, 100); }

const std::string& TextOf(const AssetId<TextAsset>& builtIn) { return GetAsset<TextAsset>(builtIn.Key()).text; }

std::exception_ptr Try(auto work) {
  try {
    work();
    return nullptr;
  } catch (...) {
    return std::current_exception();
  }
}

/// True once after each update of the app, also of its content alone: that came with newer files, so what was kept
/// there goes.
bool ForgetWithUpdate(const std::string& path, std::string key, const AssetId<TextAsset>& builtIn) {
  key += KeptConfig::NameOf(path);
  const std::string version = Device::AppVersion() + " " + ToHex(Sha256(TextOf(builtIn)));
  if (Preferences::GetText(key) == version) return false;
  Preferences::SetText(key, version);
  Files::Delete(path);
  return true;
}

bool IsTimeToRefetch() {
  using StringFormat::DateTimeFormat;
  constexpr const char* key = PlayerPrefsKey::LAST_FETCH_METADATA;
  const DateTime now = DateTime::UtcNow();
  const DateTime last = StringFormat::StringToDateTime(
      Preferences::GetText(key,
                           StringFormat::DateTimeToString(now - TimeSpan::FromHours(4), DateTimeFormat::DateAndTime)),
      DateTimeFormat::DateAndTime);
  Preferences::SetText(key, StringFormat::DateTimeToString(now, DateTimeFormat::DateAndTime));
  const double minutes = std::abs((now - last).TotalMinutes());  // the device's clock may have been turned back
  return minutes >= minutesWithoutDownload;
}

// A server may answer with something else that is JSON, too.
bool HasContent(const GameVersionMetadata& metadata) { return !metadata.configs.empty(); }
bool HasContent(const LevelDesignWrapper& designs) { return !designs.campaigns.empty(); }

template <class T>
T Parse(std::string_view json) {
  T document = FromJson<T>(json);
  if (!HasContent(document)) throw DataError("there is nothing in it");
  return document;
}

}  // namespace

Task<std::string> LoadingScene::FetchMetadata(std::string url) {
  const std::string address = NetworkUtils::FullAddress(url);
  if (address.empty()) throw HttpFailure("nobody serves \"" + url + "\"");
  HttpClient client(retryHandler);
  client.timeout = longestDownload;
  HttpAnswer answer = co_await client.Get(address);
  if (!answer.IsSuccess()) throw HttpFailure(address + " answers " + std::to_string(answer.status));
  co_return std::move(answer.body);
}

std::string LoadingScene::Decrypt(const std::string& text) const {
  const std::string_view bare = Trimmed(text);
  if (bare.starts_with('{') || bare.starts_with('[')) return text;  // served as plain JSON
  return CompressUtility::DecryptString(text, loadingConfig->AesKey(), loadingConfig->AesIV());
}

// ---- the metadata and the battle design

struct LoadingScene::Document {
  std::string log;  // begins each line about it
  std::string address, path;
  const AssetId<TextAsset>& builtIn;
  bool useLocalConfig, refetch;
};

template <class T>
std::optional<T> LoadingScene::ReadKept(const std::string& path) const {
  const std::optional<std::string> text = KeptConfig::Read(path);
  if (!text) return {};
  try {
    return Parse<T>(Decrypt(*text));
  } catch (const DataError& error) {
    LogError(path + " is damaged: " + error.what());
    return {};
  }
}

template <class T>
Task<T> LoadingScene::ReadDocument(Document document) {
  if (document.useLocalConfig) {
    Log(document.log + "embed");
    co_return FromJson<T>(TextOf(document.builtIn));
  }
  if (!document.refetch)
    if (std::optional<T> kept = ReadKept<T>(document.path)) {
      Log(document.log + "local");
      co_return std::move(*kept);
    }
  try {
    std::string text = co_await FetchMetadata(document.address);
    T downloaded = Parse<T>(Decrypt(text));
    KeptConfig::Write(document.path, [text = std::move(text)]() mutable { return std::move(text); });
    Log(document.log + document.address);
    co_return downloaded;
  } catch (...) {
    Report(std::current_exception());
  }
  std::optional<T> kept = ReadKept<T>(document.path);
  co_return kept ? std::move(*kept) : FromJson<T>(TextOf(document.builtIn));
}

Task<> LoadingScene::LoadBattleDesignConfig(const LoadingConfigSet& configSet, std::string battleDesignAddr,
                                            float timeTrack, bool useLocalConfig) {
  if (battleDesignLoaded) co_return;
  Log(std::string("Load version battle-design...: useLocalConfig:  ") + (useLocalConfig ? "True" : "False") +
      ", battleDesignUrl: " + battleDesignAddr + " ");
  const std::string path = KeptConfig::PathOf("", "battle-design-", KeptConfig::NameOf(battleDesignAddr));
  LevelDesignWrapper designs = co_await ReadDocument<LevelDesignWrapper>(
      {.log = "Load version  battle design from ",
       .address = battleDesignAddr,
       .path = path,
       .builtIn = configSet.defaultBattleDesignFile,
       .useLocalConfig = useLocalConfig,
       .refetch = ForgetWithUpdate(path, "BattleDesignConfigVersion", configSet.defaultBattleDesignFile)});
  CacheGameConfigs::Get().campaignCustomDataMonsterDtos = std::move(designs.campaigns);
  Track(EventName::splash_scene_load_battle_design_metadata,
        {{EventParam::duration, TimeTracking::SecondsSinceOpen() - timeTrack},
         {EventParam::addr_url, Shortened(battleDesignAddr)}});
  battleDesignLoaded = true;
}

Task<> LoadingScene::LoadAllGameConfig(const LoadingConfigSet& configSet, std::string metadataAddr, float timeTrack,
                                       float timeStartLoadMetadata, bool useLocalConfig) {
  if (dataLoaded) co_return;
  Log("Load version metadata... " + metadataAddr);
  const std::string path = KeptConfig::PathOf("", loadingConfig->GetConfigPrefix(), KeptConfig::NameOf(metadataAddr));
  const bool isNewVersion = ForgetWithUpdate(path, "ConfigVersion", configSet.defaultMetadataFile);
  const bool refetch = IsTimeToRefetch() || isNewVersion;
  GameVersionMetadata metadata = co_await ReadDocument<GameVersionMetadata>({.log = "Load version metadata from ",
                                                                             .address = metadataAddr,
                                                                             .path = path,
                                                                             .builtIn = configSet.defaultMetadataFile,
                                                                             .useLocalConfig = useLocalConfig,
                                                                             .refetch = refetch});
  if (!IsAlive()) co_return;
  Track(EventName::splash_scene_load_gameversion_metadata,
        {{EventParam::duration, TimeTracking::SecondsSinceOpen() - timeTrack},
         {EventParam::addr_url, Shortened(metadataAddr)}});
  std::ranges::stable_partition(metadata.configs, [](const auto& table) { return table.name == "characters"; });
  RunLoadingBar();
  std::vector<Task<>> tables;
  for (const GameVersionConfig& table : metadata.configs)
    tables.push_back(
        CheckAndLoadConfig(configSet, metadata.version, metadata.dataVersion, table, true, useLocalConfig, refetch));
  co_await All(std::move(tables));
  Track(EventName::splash_scene_load_configs_done,
        {{EventParam::duration, TimeTracking::SecondsSinceOpen() - timeStartLoadMetadata}});
  Log("Load remote shop image data...");
  dataLoaded = true;
}

// ---- a table

Task<> LoadingScene::CheckAndLoadConfig(const LoadingConfigSet& configSet, std::string version,
                                        std::optional<int> dataVersion, GameVersionConfig versionConfig,
                                        bool isLoadFromLoadingScene, bool useLocalConfig, bool forceReload) {
  const std::string& name = versionConfig.name;
  Log("Load " + name + " data...");
  const float start = TimeTracking::SecondsSinceOpen();
  const std::string prefix = loadingConfig->GetConfigPrefix();
  const std::string path = KeptConfig::PathOf(prefix + version, prefix, name + " _ " + versionConfig.date);
  bool isLocal = true;
  std::exception_ptr failure;
  try {
    if (useLocalConfig)
      ApplyBuiltIn(configSet, name);
    else if (dataVersion == carriesTables && !versionConfig.value.empty())
      ApplyInline(versionConfig, path);
    else if (forceReload || !ApplyKept(name, path)) {
      isLocal = versionConfig.path.empty();  // in the metadata that came with the game
      isLocal ? ApplyBuiltIn(configSet, name) : co_await ApplyRemote(versionConfig, path);
    }
  } catch (...) {
    failure = std::current_exception();
  }
  if (failure) {
    Report(failure);
    isLocal = true;
    failure = Try([&] {
      if (!ApplyKept(name, path)) ApplyBuiltIn(configSet, name);
    });
  }
  Track(isLoadFromLoadingScene ? EventName::splash_scene_load_config : EventName::complete_ftue_load_config,
        {{EventParam::config_name, name},
         {EventParam::config_version, version},
         {EventParam::duration, TimeTracking::SecondsSinceOpen() - start},
         {EventParam::is_local, isLocal},
         {EventParam::addr_url, versionConfig.path}});
  if (failure) std::rethrow_exception(failure);
}

void LoadingScene::Apply(const std::string& name, std::string_view json) const {
  DataLoader::HandleConfig(name, json, loadingConfig->dontLoadConfigInEditor);
}

void LoadingScene::ApplyBuiltIn(const LoadingConfigSet& configSet, const std::string& name) const {
  const AssetId<TextAsset>* table = configSet.defaultConfigs.Find(name);
  if (!table) throw std::runtime_error("the game came without the table " + name);
  Apply(name, TextOf(*table));
}

void LoadingScene::ApplyInline(const GameVersionConfig& table, const std::string& path) const {
  Log("Load " + table.name + " data in metadata file...");
  std::string json = CompressUtility::UnzipText(CompressUtility::DecodeFromBase64(table.value));
  Apply(table.name, json);
  KeptConfig::Write(path, [json = std::move(json), key = loadingConfig->AesKey(), vector = loadingConfig->AesIV()] {
    return CompressUtility::EncryptString(json, key, vector);
  });
}

bool LoadingScene::ApplyKept(const std::string& name, const std::string& path) const {
  const std::optional<std::string> text = KeptConfig::Read(path);
  if (!text) return false;
  Log("Load " + name + " data from local... " + path);
  try {
    Apply(name, Decrypt(*text));
    return true;
  } catch (const std::exception& error) {
    LogError(path + " is damaged: " + error.what());
    return false;
  }
}

Task<> LoadingScene::ApplyRemote(const GameVersionConfig& table, const std::string& path) {
  Log("Load " + table.name + " data from remote..." + table.path);
  std::string text = co_await FetchMetadata(table.path);
  Apply(table.name, Decrypt(text));
  KeptConfig::Write(path, [text = std::move(text)]() mutable { return std::move(text); });
}

}  // namespace Varnholt
