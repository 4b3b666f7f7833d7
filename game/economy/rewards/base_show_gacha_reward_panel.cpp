/*
 * Runs the buttons that offer another draw after a chest has opened. SetInfo stores the chest and
 * its gem price, and UpdatePrice turns them and the player's keys into visible buttons and prices.
 * A tap leads to Draw, which hides the offer, prefers keys to gems and hands the work to
 * GachaDraw::Run. Unless the chest opens, BringBack restores the panel, so SetInfo has to come
 * before UpdatePrice.
 */
#include "game/economy/rewards/base_show_gacha_reward_panel.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/shop/ui_shop_manager.h"

namespace Varnholt {

constexpr double pauseBeforeOffer = 0.5;  // seconds; a tap that hurried the last card isn't meant for the next draw

static void ShowPrice(const Ref<Label>& price, int amount) {
  // The parent goes too, so no icon is left beside an empty price.
  price->node->Parent()->SetActive(amount > 0);
  price->SetText("x" + std::to_string(amount));
}

void BaseShowGachaRewardPanel::Init() {
  btnDraw->clicked.Add(this, &BaseShowGachaRewardPanel::OnDraw);
  btnDrawX10->clicked.Add(this, &BaseShowGachaRewardPanel::OnDrawX10);
}

// ---- what the next one costs

void BaseShowGachaRewardPanel::SetInfo(ChestType chestType, const GameResource& price) {
  _curChestType = chestType;
  gemPrice = price;
  for (const Ref<Node>& part : setupSilverChestObjs) part->SetActive(chestType != ChestType::Obsidian);
  for (const Ref<Node>& part : setupObsidianChestObjs) part->SetActive(chestType == ChestType::Obsidian);
  ShowKeys().Forget();
}

Task<> BaseShowGachaRewardPanel::ShowKeys() {
  const CurrencyType key = GachaDraw::KeyOf(_curChestType);
  const Ref<Sprite> picture =
      co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(key));
  // The chest may have changed while the picture loaded. Keys are compared and not chests, since
  // chests that share a key share its picture.
  if (!IsAlive() || key != GachaDraw::KeyOf(_curChestType)) co_return;
  for (const Ref<ImageView>& icon : imgKey) icon->SetSprite(picture);
}

void BaseShowGachaRewardPanel::InitReward() {
  HideButtons();
  node->SetActive(true);
}

void BaseShowGachaRewardPanel::HideButtons() {
  for (const Ref<Button>& button : {btnDraw, btnDrawX10, btnClose}) button->node->SetActive(false);
}

void BaseShowGachaRewardPanel::UpdatePrice() {
  // Each new offer restarts the pause that Draw checks.
  offeredAt = Time::Unscaled();
  const int keys = GachaDraw::KeysFor(_curChestType);
  const auto isInWallet = [&](int draws) {
    const GameResource price = gemPrice * draws;
    // An amount of zero means there is no gem price, not that the draw is free.
    return price.amount > 0 && CurrencyManager::Instance()->HasEnoughCurrency(CurrencyType(price.id), price.amount);
  };
  btnDraw->node->SetActive(keys > 0 || isInWallet(1));
  ShowPrice(txtNumKey, std::min(keys, 1));
  // One key is enough to hide the gem price, as Draw would pay with the key.
  ShowPrice(txtPriceGem, keys > 0 ? 0 : gemPrice.amount);

  // The big button uses keys only from two upwards: 7 keys offer 7 draws, 23 offer 10, and a
  // single key offers 10 draws for gems. OnDrawX10 must follow the same rule, or the button would
  // promise something else.
  const int keysForMany = keys > 1 ? std::min(keys, GachaDraw::mostDraws) : 0;
  btnDrawX10->node->SetActive(keysForMany > 0 || isInWallet(GachaDraw::mostDraws));
  txtTitleKeyX10->SetText(Localized("DRAW", {keysForMany > 0 ? keysForMany : GachaDraw::mostDraws}));
  ShowPrice(txtNumKeyX10, keysForMany);
  ShowPrice(txtPriceGemX10, keysForMany > 0 ? 0 : (gemPrice * GachaDraw::mostDraws).amount);
}

// ---- the next one

void BaseShowGachaRewardPanel::OnDraw() { Draw(1).Forget(); }

void BaseShowGachaRewardPanel::OnDrawX10() {
  const int keys = GachaDraw::KeysFor(_curChestType);
  Draw(keys > 1 ? std::min(keys, GachaDraw::mostDraws) : GachaDraw::mostDraws).Forget();
}

Task<> BaseShowGachaRewardPanel::Draw(int count) {
  if (GachaDraw::IsUnderWay() || IsClosing() || Time::Unscaled() - offeredAt < pauseBeforeOffer) co_return;
  HideButtons();
  PutAway();
  // The order is the preference, as FirstAffordable takes the first that can be paid. With one key
  // and a count of 10 the keys fall short, so gems are tried.
  GachaDraw byKeys{_curChestType, count, ChestOpenType::Key, true, initPrice}, byGems = byKeys;
  byGems.openType = ChestOpenType::Gem;
  const std::optional<GachaDraw> draw = GachaDraw::FirstAffordable({byKeys, byGems});
  // Stays NotPaid when neither can be paid, which leads to ShowLack below.
  GachaDraw::End end = GachaDraw::End::NotPaid;
  try {
    if (draw) end = co_await GachaDraw::Run(*draw, this);
  } catch (...) {
    if (IsAlive()) BringBack();
    throw;
  }
  // Once opened, the panel belongs to the new draw and must not be brought back. After NoAnswer
  // the player has already been told, so only NotPaid shows the lack.
  if (!IsAlive() || end == GachaDraw::End::Opened) co_return;
  if (end == GachaDraw::End::NotPaid) ShowLack();
  BringBack();
}

void BaseShowGachaRewardPanel::BringBack() {
  node->SetActive(true);
  // HideButtons took the close button away too, and UpdatePrice sees only to the draw buttons.
  btnClose->node->SetActive(true);
  UpdatePrice();
}

void BaseShowGachaRewardPanel::ShowLack() {
  NotificationController::instance->ShowLack({this, &BaseShowGachaRewardPanel::GoToShop});
  if (SoundManager::instance) SoundManager::instance->PlayUpgradeFail();
}

void BaseShowGachaRewardPanel::GoToShop() {
  // Goes through the button, so whatever listens to its click runs as if the player had tapped it.
  btnClose->Click();
  if (UIShopManager::Exists()) UIShopManager::Instance()->ScrollToGemPacks();
}

}  // namespace Varnholt
