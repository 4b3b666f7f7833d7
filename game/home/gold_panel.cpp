/*
 * Shows how much gold a mine has made and moves it to the wallet on a tap. Outside battles,
 * OnFrame refreshes the number and keeps the button above the mine, scaled with the zoom.
 * ClaimGold books the gold first; then coins fly, their callbacks raise the shown amount step by
 * step, and UpdateUI ends on the real balance.
 */
#include "game/home/gold_panel.h"

#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/gold_mine/gold_mine_system.h"
#include "game/buildings/gold_mine/goldminer.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/currency_effect_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/map/cameras/base_camera_controller.h"

namespace Varnholt {

constexpr int flyingCoins = 10;
constexpr float coinSize = 30, coinSpread = 250;

void GoldPanel::OnStart() {
  goldminer = node->GetInParents<Goldminer>();
  collectBtn->clicked.Add(this, &GoldPanel::ClaimGold);
}

void GoldPanel::OnFrame() {
  if (BattleController::instance) return;
  txtGoldGenerated->SetText(std::to_string(GoldMineSystem::GetGold(goldminer->generateResourceSpeed, goldminer->id)));
  if (const Camera* camera = MainCamera())
    collectBtn->node->SetPosition({Vec2(camera->ToScreen(goldminer->Position() + offset)), 0});
  const auto& view = BaseCameraController::instance;
  // The scale runs from 0.5 at zoom 0 to 1 at zoom 1, and is 1 without a camera controller.
  collectBtn->node->SetLocalScale(0.5f + 0.5f * std::clamp(view ? view->GetPercentZoom() : 1, 0.0f, 1.0f));
}

/// The gold is the player's at once; the flight only moves the counter.
void GoldPanel::ClaimGold() {
  const int gold = GoldMineSystem::GetGold(goldminer->generateResourceSpeed, goldminer->id);
  node->SetActive(false);
  if (gold <= 0) return;
  CurrencyManager& wallet = *CurrencyManager::Instance();
  amountBeforeCollect = wallet.GetCurrencyAmount(CurrencyType::Coin);
  // Whole division drops the rest: 57 gold in 10 coins counts up by 5 each, 50 in all, and
  // UpdateUI makes up the other 7. Below 10 gold the steps are 0 and the counter moves only at the
  // end.
  amountPerParticle = gold / flyingCoins;
  // A named object, so it lives until the method returns and spans the booking below.
  const Qov::GainFor mine(Format("mine {0} {1}", {goldminer->id, PlayerDay::Number()}));
  wallet.AddCurrency(CurrencyType::Coin, gold, "gold_miner", "collect_from_building", true);
  GoldMineSystem::CollectGold(goldminer->id);
  Qov::QovApp::Instance().SyncChangedData();
  Qov::ServerLogIngression::EnqueueLog("Receive", "CollectGoldFromBuilding", "Currency",
                                       {{"ItemCategory", int(ItemCategory::Currency)}, {"Amount", gold}});
  // The gold is booked by now, so only the show is left out.
  if (!CurrencyEffectManager::Exists() || !HomeUI::Exists()) return;
  // The wallet holds the gold already; the counter is put back to the old amount for the coins to
  // raise.
  ShowCoins(amountBeforeCollect);
  CurrencyEffectManager::Instance()->AddCurrencyEffCoin(
      collectBtn->node->Position(), HomeUI::Instance()->GoldPosition(), 0, flyingCoins, goldSprite, coinSize,
      coinSpread, nullptr, {this, &GoldPanel::UpdateUI}, {this, &GoldPanel::UpdateUIPerCollect});
}

void GoldPanel::UpdateUIPerCollect(int) { ShowCoins(amountBeforeCollect += amountPerParticle); }
void GoldPanel::UpdateUI() {
  amountPerParticle = 0;  // the last icon still tells
  ShowCoins(amountBeforeCollect = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin));
}

void GoldPanel::ShowCoins(int amount) {
  EventDispatcher::PostEvent(EventID::UpdateCurrencyText, this, CurrencyTextMsg{CurrencyType::Coin, amount});
}

}  // namespace Varnholt
