/*
 * Shows one thing that a level pays: a hero in person, a picture with an amount, or a feature when
 * there is no reward. SetData keeps what it is given and fills the matching parts, and Show then
 * sets greys and tags from the two flags. ShowBlock, ShowTut and ClaimedIt call Show again with
 * other flags, without filling anything anew.
 */
#include "game/progression/adventure/item_reward_adventure_log.h"

#include "engine/figures/flat_figure.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/money_format.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_sprite_manager.h"
#include "game/progression/adventure/ui_adventure_log_manager.h"

namespace Varnholt {

constexpr float gearSize = 1.5f;  // of its picture, which is drawn smaller than others

void ItemRewardAdventureLog::SetData(const std::string& feature, const std::optional<GameResource>& rw, bool isPassed,
                                     bool isClaimed) {
  canClaim = isPassed, hasClaim = isClaimed;
  cacheFt = feature, cacheRw = rw;
  node->SetActive(true);
  bgRw->SetLook(UIAdventureLogManager::instance->BgGem());
  if (!rw)
    ShowFeature();
  else if (rw->itemCategory == ItemCategory::Character)
    ShowHero();
  else
    ShowReward();
  Show(canClaim, hasClaim);
}

void ItemRewardAdventureLog::ShowFeature() {
  iconRw->SetSprite(SpriteDataManager::Instance()->GetIconFeature(cacheFt));
  txtAmountRw->SetText(Localized("FEATURE_" + cacheFt));
}

void ItemRewardAdventureLog::ShowHero() {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(cacheRw->id);
  txtHeroName->SetText(character ? Localized(character->slug) : "");
  heroCard->node->SetActive(true);
  imgHero->SetModel(UIAdventureLogManager::instance->FigureOf(cacheRw->id));
}

void ItemRewardAdventureLog::ShowReward() {
  txtAmountRw->SetText("+" + MoneyFormat::FormatMoney(cacheRw->amount, "F1"));
  bgRw->SetLook(ShopSpriteManager::Instance()->GetIconBgReward(cacheRw->itemCategory, cacheRw->id));
  iconRw->node->SetLocalScale(cacheRw->itemCategory == ItemCategory::Gear ? gearSize : 1);
  // The picture comes later than the rest, so the amount and background show without waiting for
  // it.
  LoadIcon().Forget();
}

Task<> ItemRewardAdventureLog::LoadIcon() {
  const Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(*cacheRw);
  // The row may have been destroyed during the wait.
  if (IsAlive()) iconRw->SetSprite(icon);
}

void ItemRewardAdventureLog::Show(bool isOpen, bool isClaimed) {
  // This goes for ShowBlock, too: a feature stays open there once the island is.
  isOpen |= !cacheRw && ServiceContainer::instance->IsFeatureUnlock("Base");  // all features here open with the island
  iconRw->SetGrey(!isOpen);
  for (const Ref<Panel>& panel : {bgRw, heroCard}) panel->SetGrey(!isOpen);
  imgHero->SetColor(isOpen ? Color() : colorOfLocked);
  tagLock->SetActive(!isOpen);
  tagClaimed->SetActive(isOpen && isClaimed);
  tagNew->SetActive(isOpen && !isClaimed && cacheRw);
}

void ItemRewardAdventureLog::ShowTut() {
  if (canClaim) Show(true, hasClaim);
}

void ItemRewardAdventureLog::ShowBlock() {
  // What is passed and claimed stays as it is, as nothing about it is new. An unclaimed reward of
  // a passed level locks until ShowTut.
  if (!canClaim || !hasClaim) Show(false, false);
}

void ItemRewardAdventureLog::ClaimedIt() { Show(true, true); }

}  // namespace Varnholt
