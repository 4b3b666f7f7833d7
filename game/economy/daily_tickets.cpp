/*
 * Tops up the player's tickets once a day and resets the day's counts of videos. `Refill` can be
 * called as often as one likes: the day stored in the profile lets only the first call through. It
 * then raises each ticket to its daily amount through the wallet and starts a sync.
 */
#include "game/economy/daily_tickets.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"

namespace Varnholt::DailyTickets {

using Qov::QovApp;

/// Nobody has fewer than a day brings, neither for having saved one nor for owing some that two phones have used.
static void FillUp(CurrencyType ticket, int amount) {
  // Read from the profile and not from the wallet, because the wallet shows a debt as 0. With -2
  // held and 5 a day, 7 are added to reach 5; with 8 held nothing is added.
  int held = 0;
  for (const PlayerCurrencyViewModel& one : QovApp::Instance().profile->currencies)
    if (one.currencyId == int(ticket)) held = one.amount;
  if (held < amount) CurrencyManager::Instance()->AddCurrency(ticket, amount - held, "", "", false);
}

void Refill() {
  QovApp& app = QovApp::Instance();
  // Leaves before the day is marked, so a later call can still refill once profile and time are
  // there.
  if (!app.profile || !WorldTimeAPI::IsKnown()) return;
  PlayerDailyReward& daily = app.profile->dailyRewardProfile;
  const int today = PlayerDay::Today();
  if (std::exchange(daily.dateReceiveResourceRushTicket, today) == today) return;
  const Qov::RemoteConfigData& remote = Qov::RemoteConfigSDK::Values();
  daily.numGoldRushAd = remote.numDailyGoldRushAd;
  daily.numSoulRushAd = remote.numDailySoulRushAd;
  daily.numBossTowerAd = remote.numDailyBossTowerAd;
  app.MarkProfileChange(Qov::ProfileSyncTag::Daily, true);
  // The name is built from the day's number alone and must live until the fills below are done, as
  // they run under it.
  const Qov::GainFor tickets("tickets " + std::to_string(PlayerDay::Number()));
  FillUp(CurrencyType::PvpTicket, remote.numDailyPvpTicket);
  if (ServiceContainer::instance->IsFeatureUnlock("GameMode")) {
    FillUp(CurrencyType::GoldRushTicket, remote.numDailyGoldRushTicket);
    FillUp(CurrencyType::SoulRushTicket, remote.numDailySoulRushTicket);
    FillUp(CurrencyType::TowerTicket, remote.numDailyBossModeTicket);
  }
  app.SyncChangedData();
}

DateTime NextRefill() { return PlayerDay::Tomorrow(); }

}  // namespace Varnholt::DailyTickets
