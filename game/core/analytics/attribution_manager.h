#pragma once
#include "engine/services/marketing.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Tells the attribution service what this install sees and earns.
class AttributionManager : public FastSingleton<AttributionManager> {
public:
  void OnWake() override;
  void OnStart() override;
  /// Passes on the address for push messages, by which uninstalls are noticed, and makes this device known everywhere.
  void OnCloudServicesReady();

  void OnAdImpressionSuccess(const AdMediation::Info& ad);
  // "Loaded" means asked for.
  void OnAdInterShow() { Send("af_inter_logicgame"); }
  void OnAdInterLoaded() { Send("af_inter_successfullyloaded"); }
  void OnAdInterDisplayed() { Send("af_inter_displayed"); }
  void OnAdRewardShow() { Send("af_rewarded_logicgame"); }
  void OnAdRewardLoaded() { Send("af_rewarded_successfullyloaded"); }
  void OnAdRewardDisplayed() { Send("af_rewarded_displayed"); }
  void OnSession() { Send("af_session"); }

private:
  void Send(const char* event) { Attribution::Get().SendEvent(event); }
  void OnTokenReceived(const std::string& token) { Attribution::Get().SetUninstallToken(token); }
  std::string StoreId() const;
  void OnSourceHeard(const std::string& source);

  std::string attributionKey, iosAppId;
  bool isDebug = false;
  FIELDS(AttributionManager, attributionKey, iosAppId, isDebug)
};

}  // namespace Varnholt
