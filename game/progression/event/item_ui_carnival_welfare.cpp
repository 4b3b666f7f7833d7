/*
 * Shows one pack of the event and sells it for currency. SetData keeps a copy of the pack, since
 * the state, the purchase and the icon all read it later. Buy either offers the way to the shop or
 * hands the pack to the controller, whose callback OnBought redraws the count and the button.
 */
#include "game/progression/event/item_ui_carnival_welfare.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/home/home_ui.h"
#include "game/progression/event/quest_carnival_controller.h"
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

namespace Varnholt {

void ItemUICarnivalWelfare::OnStart() { btnBuy->clicked.Add(this, &ItemUICarnivalWelfare::Buy); }

void ItemUICarnivalWelfare::SetData(const PackInDayCarnivalData& data) {
  packData = data;
  txtDescription->SetText(Localized("EVENT_PACK"));
  txtPrice->SetText(MoneyFormat::FormatMoney(data.price, "F1"));
  PriceText::Follow(*txtPrice, data.currencyType, data.price);
  txtPriceFake->SetText(MoneyFormat::FormatMoney(data.priceFake, "F1"));
  ItemRewardShowUI::ShowList(parentListReward, itemRewardShowUI, data.listResource);
  ShowState();
  ShowCurrency();
}

void ItemUICarnivalWelfare::ShowState() {
  const int bought = QuestCarnivalController::GetTimeBuyPackCarnival(packData.id);
  txtProgress->SetText(MoneyFormat::FormatMoney(bought, "F1") + "/" +
                       MoneyFormat::FormatMoney(packData.limitTimeBuy, "F1"));
  // With a limit of 3, two bought leave the button; the third hides it and shows the claimed mark.
  const bool isLeft = bought < packData.limitTimeBuy;
  btnBuy->node->SetActive(isLeft);
  // Buy switched it off; this is where it comes back.
  btnBuy->SetInteractable(true);
  claimed->SetActive(!isLeft);
}

Task<> ItemUICarnivalWelfare::ShowCurrency() {
  const Ref<Sprite> icon =
      co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(packData.currencyType));
  // The row may be destroyed while the icon loads, and then there is no image to set.
  if (IsAlive()) iconPrice->SetSprite(icon);
}

/// What is sold out stands behind the others.
void ItemUICarnivalWelfare::OnBought() {
  ShowState();
  // The last index is one less than the count, as the row is itself among the children.
  if (claimed->ActiveSelf()) node->SetChildIndex(node->Parent()->ChildCount() - 1);
}

/// A second one can be bought once the player has seen what was in the first.
void ItemUICarnivalWelfare::Buy() {
  if (!CurrencyManager::Instance()->HasEnoughCurrency(packData.currencyType, packData.price))
    return NotificationController::instance->ShowPopupNotEnoughResources({this, &ItemUICarnivalWelfare::GoToShop});
  // Off until OnBought, so that a second tap can't start another purchase in the meantime.
  btnBuy->SetInteractable(false);
  QuestCarnivalController::Instance()->BuyPackCarnival(packData, {this, &ItemUICarnivalWelfare::OnBought},
                                                       &AreaOf(*parentListReward));
}

void ItemUICarnivalWelfare::GoToShop() {
  UIQuest7DayCarnivalManager::Instance()->Close();
  HomeUI::Instance()->ClickShop();
}

}  // namespace Varnholt
