#include "game/economy/daily_tickets.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"

namespace Varnholt::DailyTickets {

using Qov::QovApp;

static void RefillIfNone(CurrencyType ticket, int amount) {
  CurrencyManager& wallet = *CurrencyManager::Instance();
  if (wallet.GetCurrencyAmount(ticket) < 1) wallet.AddByItself(ticket, amount, false);
}

void Refill() {
  QovApp& app = QovApp::Instance();
  if (!app.profile || !WorldTimeAPI::IsKnown()) return;
  PlayerDailyReward& daily = app.profile->dailyRewardProfile;
  const int today = PlayerDay::Today();
  if (std::exchange(daily.dateReceiveResourceRushTicket, today) == today) return;
  const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
  daily.numGoldRushAd = remote.numDailyGoldRushAd;
  daily.numSoulRushAd = remote.numDailySoulRushAd;
  daily.numBossTowerAd = remote.numDailyBossTowerAd;
  app.MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
  RefillIfNone(CurrencyType::PvpTicket, remote.numDailyPvpTicket);
  if (ServiceContainer::instance->IsFeatureUnlock("GameMode")) {
    RefillIfNone(CurrencyType::GoldRushTicket, remote.numDailyGoldRushTicket);
    RefillIfNone(CurrencyType::SoulRushTicket, remote.numDailySoulRushTicket);
    RefillIfNone(CurrencyType::TowerTicket, remote.numDailyBossModeTicket);
  }
  app.SyncChangedData();
}

DateTime NextRefill() { return PlayerDay::Tomorrow(); }

}  // namespace Varnholt::DailyTickets
