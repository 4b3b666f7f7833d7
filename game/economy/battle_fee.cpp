/*
 * Keeps a single note in the player's profile of what was paid for a battle that has not begun.
 * Paying writes the note, Spend wipes it, and GiveBack wipes it and returns what it says. Both
 * ways of paying call GiveBack first, so that an older fee comes back before its note is
 * overwritten.
 */
#include "game/economy/battle_fee.h"

#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "game/pve/defence/ui_popup_defender_mode.h"
#include "game/pve/tower/ui_popup_tower_mode.h"

namespace Varnholt::BattleFee {

using Qov::PaidBattle;
using Qov::QovApp;

static std::optional<PaidBattle>& Paid() { return QovApp::Instance().extendPlayerProfile.paidBattle; }
static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

static bool Take(CurrencyType type, int amount, const std::string& location, const std::string& event) {
  if (type != CurrencyType::Stamina) return CurrencyManager::Instance()->RemoveCurrency(type, amount, location, event);
  // MinusStamina gives no answer that is used here, so whether there is enough is asked
  // beforehand.
  if (Held(type) < amount) return false;
  StaminaManager::Instance()->MinusStamina(amount, location, event);
  return true;
}

bool Pay(CurrencyType type, int amount, const std::string& location, const std::string& event) {
  GiveBack();  // for a battle that has come to nothing since
  // Read after GiveBack, so that it includes what came back.
  const int before = Held(type);
  if (!Take(type, amount, location, event)) return false;
  Paid() = {type, amount, before};
  QovApp::Instance().SaveLocalProfile();
  return true;
}

Task<> PayWithVideo(CurrencyType ticket) {
  GiveBack();
  // An amount of 0 marks a video, by which GiveBack tells it from a fee.
  Paid() = {ticket, 0, 0};
  return QovApp::Instance().SaveBeforeUpload();
}

void Spend() {
  if (std::exchange(Paid(), std::nullopt)) QovApp::Instance().SaveBeforeUpload();  // a death may follow at once
}

/// What has grown meanwhile wouldn't have, with all of it there.
static void GiveStaminaBack(const PaidBattle& paid) {
  StaminaManager::Instance()->CalculateStamina();
  // With 28 held of at most 30 and 10 paid, 18 are left. If they have grown to 25 by now, only 5
  // come back, up to 30. Somebody who held 50 before may get back to 50.
  const int most = std::max(paid.heldBefore, Qov::RemoteConfigSDK::Values().maxStamina);
  const int lacking = std::min(paid.amount, most - Held(paid.currency));
  if (lacking > 0) StaminaManager::Instance()->AddStamina(lacking, "battle", "not_begun");
}

static void GiveVideoBack(CurrencyType ticket) {
  if (ticket == CurrencyType::TowerTicket) UIPopupTowerMode::GiveVideoBack();
  if (ticket == CurrencyType::DefenderTicket) UIPopupDefenderMode::GiveVideoBack();
}

void GiveBack() {
  if (!QovApp::Instance().profile || !CurrencyManager::Exists()) return;
  // Wiped before anything is returned, so that a second call finds nothing to give.
  const std::optional<PaidBattle> paid = std::exchange(Paid(), std::nullopt);
  if (!paid) return;
  if (paid->amount == 0)
    GiveVideoBack(paid->currency);
  else if (paid->currency == CurrencyType::Stamina)
    GiveStaminaBack(*paid);
  else
    CurrencyManager::Instance()->AddCurrency(paid->currency, paid->amount, "battle", "not_begun");
  QovApp::Instance().SaveLocalProfile();
  QovApp::Instance().SyncChangedData();
}

}  // namespace Varnholt::BattleFee
