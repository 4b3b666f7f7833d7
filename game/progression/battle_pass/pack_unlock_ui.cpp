/*
 * Sells a fixed number of levels for a currency of the game. SetData has to run before a tap,
 * since Buy charges the price stored there and calls the callback given there. Buy checks,
 * charges, unlocks, redraws and then syncs; if the charge fails, the player is offered the way to
 * the shop instead.
 */
#include "game/progression/battle_pass/pack_unlock_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/home/home_ui.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/battle_pass_ui_manager.h"

namespace Varnholt {

void PackUnlockUI::OnStart() {
  Get<Button>()->clicked.Add(this, &PackUnlockUI::Buy);
  txtNumLevel->SetText("+" + std::to_string(numLevel));
}

void PackUnlockUI::SetData(Callback<> whenBought) {
  onSuccess = std::move(whenBought);
  // A pack has to fit whole: with 3 levels left, one of 5 cannot be bought.
  Get<Button>()->SetInteractable(numLevel <= BattlePassManager::instance->LevelsLeft());
  price = BattlePassManager::instance->GetUnlockMilestoneResource(numLevel);
  txtPrice->SetText(MoneyFormat::FormatMoney(price.amount, "F1"));
  PriceText::Follow(*txtPrice, CurrencyType(price.id), price.amount);
  ShowIcon();
}

Task<> PackUnlockUI::ShowIcon() {
  const Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(price);
  // The icon may arrive after this object is gone.
  if (IsAlive()) imgIconResource->SetSprite(icon);
}

void PackUnlockUI::Buy() {
  BattlePassManager& pass = *BattlePassManager::instance;
  // Asked again at the tap, because the season or the levels left may have changed since SetData.
  if (!pass.AreLevelsOnSale() || numLevel > pass.LevelsLeft()) return;
  const std::string option = "pack_" + std::to_string(numLevel) + (numLevel == 1 ? "_level" : "_levels");
  // Logged before the charge, so it also counts taps that the wallet could not pay for.
  CoreAnalytic::SafeLogEvent(false, EventName::battle_pass_level_unlocked, {{EventParam::option_selected, option}});
  if (!CurrencyManager::Instance()->RemoveCurrency(CurrencyType(price.id), price.amount,
                                                   "battle_pass_unlock_level_popup", "unlock_level"))
    return ShowLack();
  // Only after the charge went through, as UnlockMilestone takes no payment itself.
  pass.UnlockMilestone(numLevel, price);
  BattlePassUIManager::instance->UpdateUIs();
  onSuccess();
  // Comes last, when both the charge and the new levels are in place.
  Qov::QovApp::Instance().SyncChangedData();
}

void PackUnlockUI::ShowLack() {
  NotificationController::instance->ShowLack({this, [this] { GoToShop(); }});
}

Task<> PackUnlockUI::GoToShop() {
  // Close unloads the scene of this screen, so what follows uses no member of this object.
  co_await BattlePassUIManager::instance->Close();
  if (!HomeUI::Exists()) co_return;
  // Set before ClickShop, so that the target is there when the shop opens.
  GameEventManager::Instance()->shopTargetShow = ShopTargetShow::Resource;
  HomeUI::Instance()->ClickShop();
}

}  // namespace Varnholt
