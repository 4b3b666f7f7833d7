#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Engine {
class HttpHandler;
class Label;
}  // namespace Engine

namespace Varnholt {

class LoadingBar;
class LoadingConfig;
class LoadingConfigSet;
class LoginScene;
struct GameVersionConfig;

/// Brings the balance of the game into memory while the bar runs, each table from where it is had best. What can't be
/// downloaded is replaced by the copy that came with the game.
class LoadingScene : public Singleton<LoadingScene> {
public:
  /// Called once, by the login scene, which takes over when everything is there.
  void Load();
  /// All of it; another try repeats only what is missing.
  Task<> DownloadMetadata();
  /// Never fails.
  Task<> LoadRemoteConfig();

  // The times are those at which the step before, and the whole loading, began.
  Task<> LoadAllGameConfig(const LoadingConfigSet& configSet, std::string metadataAddr, float timeTrack,
                           float timeStartLoadMetadata, bool useLocalConfig);
  Task<> LoadBattleDesignConfig(const LoadingConfigSet& configSet, std::string battleDesignAddr, float timeTrack,
                                bool useLocalConfig);
  Task<> CheckAndLoadConfig(const LoadingConfigSet& configSet, std::string version, std::optional<int> dataVersion,
                            GameVersionConfig versionConfig, bool isLoadFromLoadingScene, bool useLocalConfig,
                            bool forceReload);
  /// The text behind an address. Throws after three seconds at the latest.
  Task<std::string> FetchMetadata(std::string url);

  static bool IsNewUser();
  static std::string GetDayOpen();
  static bool IsPassFtue();

  void OnStart() override;
  void OnQuit() override;

private:
  struct Document;

  static void Report(const std::exception_ptr& failure);
  void ShowUserId(const std::string& id);
  bool UseLocalConfig() const;
  void RunLoadingBar();
  void HandOver();
  void OfferAnotherTry(const std::string& failure, float duration);

  std::string Decrypt(const std::string& text) const;
  template <class T>
  Task<T> ReadDocument(Document document);
  template <class T>
  std::optional<T> ReadKept(const std::string& path) const;

  // From each place that a table may come from.
  void Apply(const std::string& name, std::string_view json) const;
  void ApplyBuiltIn(const LoadingConfigSet& configSet, const std::string& name) const;
  void ApplyInline(const GameVersionConfig& table, const std::string& path) const;
  /// False when there is none, or none that can be used.
  bool ApplyKept(const std::string& name, const std::string& path) const;
  Task<> ApplyRemote(const GameVersionConfig& table, const std::string& path);

  Ref<LoadingConfig> loadingConfig;
  Ref<Label> txtUserId;
  FIELDS(LoadingScene, loadingConfig, txtUserId)

  std::string metadataUrl, battleDesignUrl;  // of this run
  Ref<LoginScene> loginScene;
  Ref<LoadingBar> loadingBar;
  bool dataLoaded = false, battleDesignLoaded = false;
  std::shared_ptr<HttpHandler> retryHandler;
};

}  // namespace Varnholt
