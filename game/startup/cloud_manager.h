#pragma once
#include "game/core/analytics/core_analytic.h"

namespace Engine {
class AccountSignIn;
class RemoteValues;
class TextAsset;
struct CloudApp;
}  // namespace Engine

namespace Varnholt {

class NotificationController;

ENUM(GameEnvironment, DEVELOPMENT, STAGING, PRODUCTION)

/// Starts the cloud services, then lets the player in: not during maintenance, and not with an app that is too old.
class CloudManager : public FastSingleton<CloudManager> {
public:
  static constexpr GameEnvironment environment = GameEnvironment::PRODUCTION;

  AccountSignIn* auth = nullptr;
  RemoteValues* remoteConfig = nullptr;
  bool initialized = false;  // once true, for the rest of the run

  Task<> InitCloud();
  /// The services that can do without the cloud's, and on to the gates.
  void AfterInitCloud();
  /// On to the sign-in, where the gates are open.
  Task<> CheckMaintainance();
  /// Whether they still are at the sign-in. Remote values that didn't come at the start are asked for once more.
  Task<bool> CheckAgain();
  void GoToAppStore();
  const CloudApp& SetDevelopmentEnvironment();

  void OnWake() override;

private:
  void OnCloudReady(float duration);
  void OnCloudMissing(float duration, const std::string& status);
  // When a gate is closed, the player reads which.
  bool IsOpen();
  bool CheckVersion();
  static NotificationController& Box(const char* title, const char* text);

  Ref<TextAsset> developmentConfig;  // JSON
  std::string remoteValuesUrl;       // where the service has them
  FIELDS(CloudManager, developmentConfig, remoteValuesUrl)
};

}  // namespace Varnholt
