/*
 * Runs an offer window from appearing to closing. OnEnable calls ShowPack, where a subclass loads
 * its pack; a tap on the buy button hands a copy of that pack to the shop, which calls back with
 * success or failure. Success grants the pack and then shows what was bought; failure closes the
 * window or frees the button again.
 */
#include "game/home/offers/home_iap_pack_handler.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/economy/shop/shop_texts.h"
#include "game/home/offers/home_popup_showing_manager.h"

namespace Varnholt {

void HomeIAPPackHandler::OnWake() {
  closeButton->clicked.Add(this, &HomeIAPPackHandler::Close);
  buyButton->clicked.Add(this, &HomeIAPPackHandler::BuyClick);
}

void HomeIAPPackHandler::OnEnable() {
  LoadingFX::ToggleIfThere(false);
  ShowPack();
}

void HomeIAPPackHandler::ReportAppearance(const std::string& source, Map<std::string, Value> details) {
  details[EventParam::source] = source;
  details[EventParam::ui_name] = "home";
  CoreAnalytic::SafeLogEvent(false, EventName::iap_appear, details);
}

// ---- what is in it

void HomeIAPPackHandler::LoadData(const std::string& packId) {
  // Set even for a pack the shop doesn't know, as BuyClick looks the pack up again by this id.
  packID = packId;
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(packId);
  // An unknown pack is shown like one that is sold out, with the button locked.
  const bool isOnSale = pack && !ShopDataManager::Instance()->IsSoldOut(*pack);
  txtPriceIap->SetText(isOnSale ? ShopDataManager::PriceText(packId) : Localized("SOLD_OUT"));
  buyButton->SetInteractable(isOnSale);
  if (!pack) return;
  txtName->SetText(ShopTexts::PackName(pack->name));
  LoadListReward(pack->listReward);
}

/// The rarest first.
void HomeIAPPackHandler::LoadListReward(std::vector<GameResource> rewards) {
  // The rarity is negated so that it sorts downwards while ids sort upwards: rarities 3, 1, 3 with
  // ids 7, 2, 5 come out as ids 5, 7, 2.
  std::ranges::sort(rewards, {}, [](const GameResource& reward) {
    return std::pair(-int(SpriteDataManager::Instance()->GetRarityGamResource(reward)), reward.id);
  });
  // Has to come before the copying, or the new rows would be hidden too.
  for (Node* old : parentListReward->Children()) old->SetActive(false);
  for (const GameResource& reward : rewards) Copy(itemReward, parentListReward.Get())->SetData(reward, false);
}

// ---- buying

void HomeIAPPackHandler::BuyClick() {
  const ShopPackData* pack = ShopDataManager::Instance()->GetPackData(packID);
  if (!pack) return;
  // Locked until the shop answers, so that a second tap can't start a second purchase.
  buyButton->SetInteractable(false);
  // A copy, because the flag is set for this window's offer only and the shop's own data is const
  // here.
  ShopPackData offer = *pack;
  offer.endsStarterOffer = EndsStarterOffer();
  ShopDataManager::Instance()->BuyPack(offer, {this, &HomeIAPPackHandler::OnPurchaseSuccess},
                                       {this, &HomeIAPPackHandler::OnBuyFailed});
}

/// Whoever didn't want to pay in the end isn't asked again. What was never ready can be tried once more.
void HomeIAPPackHandler::OnBuyFailed() {
  if (ShopDataManager::Instance()->HasAskedToPay()) return Close();
  buyButton->SetInteractable(true);
}

void HomeIAPPackHandler::OnPurchaseSuccess(const ShopPackData& pack) {
  // Granted before it is shown, so the goods don't wait for the player to look at them.
  ShopDataManager::Instance()->GrantPack(pack, pack.name);
  ShopDataManager::Instance()->ShowBoughtPack(pack, parentListReward->Position(),
                                              {this, &HomeIAPPackHandler::OnBuySuccess},
                                              {this, &HomeIAPPackHandler::Close});
}

void HomeIAPPackHandler::Close() {
  // The exchange returns the old value: the first call gets false and leaves, later ones get true
  // and do nothing.
  if (!std::exchange(isClosing, true)) HomePopupShowingManager::Leave(window);
}

}  // namespace Varnholt
