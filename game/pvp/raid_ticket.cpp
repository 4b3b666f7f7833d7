/*
 * Decides whether a player may raid, and takes the ticket. Pay goes through IsThere again, because
 * the balance may have changed since the search began; a player who has run out by then reads the
 * same notice.
 */
#include "game/pvp/raid_ticket.h"

#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/currency_type.h"
#include "game/data/saves/core_data.h"
#include "game/economy/battle_fee.h"
#include "game/economy/currency_manager.h"
#include "game/economy/daily_tickets.h"
#include "game/pvp/defence/item_ui_defense_battle_log.h"

namespace Varnholt {

bool RaidTicket::IsFree() { return CoreData::Instance()->globalData.IsUseLocalData(); }

bool RaidTicket::IsThere() {
  // Comes before the look at the balance, so that tickets already due count.
  DailyTickets::Refill();
  if (IsFree() || CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType::PvpTicket, 1)) return true;
  TellWhenNext();
  return false;
}

void RaidTicket::TellWhenNext(Callback<> onRead) {
  const DateTime now = WorldTimeAPI::GetCurrentUtcDateTime();
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(Localized("RAID_NO_TICKET", {ItemUIDefenseBattleLog::GetDiffTime(now, DailyTickets::NextRefill())}))
      .WithYesButton(Localized("OK"), std::move(onRead))
      .Show();
}

// A free raid ends at the first test: no balance is read and no fee is taken.
bool RaidTicket::Pay() { return IsFree() || (IsThere() && BattleFee::Pay(CurrencyType::PvpTicket, 1, "pvp", "raid")); }

}  // namespace Varnholt
