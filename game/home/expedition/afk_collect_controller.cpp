#include "game/home/expedition/afk_collect_controller.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/time/world_time_api.h"
#include "game/data/currency_type.h"

namespace Varnholt {

void AfkCollectController::Setup(std::vector<GameAfkCollectConfig> newConfigs) {
  configs = std::move(newConfigs);
  maxLevel = 0;
  for (const GameAfkCollectConfig& config : configs) maxLevel = std::max(maxLevel, config.level);
}

void AfkCollectController::Initialize(const VnUserProfile&) {
  const Qov::RemoteConfigData& values = Qov::RemoteConfigSDK::Values();
  PlayerDailyReward& daily = Qov::QovApp::Instance().profile->dailyRewardProfile;
  const DateTime now = WorldTimeAPI::GetCurrentDateTime();
  const std::optional<DateTime> claimed = daily.LocalLatestReceiveAfkCollect();
  const std::optional<DateTime> refilled = daily.LocalLatestUseAdsToAfkCollect();
  const double hours = claimed ? (now - *claimed).TotalHours() : 0;
  localLatestTimeStack =
      int(std::clamp(hours, 0.0, double(values.MaxAfkDuration)) / std::max(values.CooldownReceiveAfk, 1));
  isInitialized = true;
  if (claimed && refilled && refilled->Date() == now.Date()) return;
  if (!claimed) daily.SetLocalLatestReceiveAfkCollect(now);
  daily.SetLocalLatestUseAdsToAfkCollect(now.Date());
  daily.currentAfkCollectByAdsSlot = values.MaxAfkCollectByAdsSlot;
  daily.currentAfkCollectByStaminaAdsSlot = values.MaxAfkByStaminaSlot;
  Qov::QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
}

int AfkCollectController::GetAfkLevel() const {
  const auto& profile = Qov::QovApp::Instance().profile;
  return std::min(maxLevel, (profile ? profile->rpgLevel : 0) + 1);
}

int AfkCollectController::GetPeriodTimeRewardAmount(CurrencyType type) const {
  const auto row = std::ranges::find(configs, GetAfkLevel(), &GameAfkCollectConfig::level);
  if (row == configs.end()) return 0;
  for (const GameResource& reward : row->listReward)
    if (reward.itemCategory == ItemCategory::Currency && reward.id == int(type)) return reward.amount;
  return 0;
}

}  // namespace Varnholt
