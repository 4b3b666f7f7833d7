/*
 * Fills a hero's card in two stages: SetData decides whom it shows and starts loading the
 * portrait, and UpdateAllUIs brings the rest up to date from the hero's data. While enabled, the
 * card also listens for currency changes and refreshes its shards and upgrade marks by itself. The
 * id is what ties this together: 0 means that there is nobody to refresh, and a portrait that
 * arrives late is kept only if its id is still the card's. Many parts are optional, so they are
 * checked before use.
 */
#include "game/hero_management/hero_card_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/hero_readiness.h"
#include "game/hero_management/training/training_hero_manager.h"

namespace Varnholt {

constexpr Color lockedText = Color::Hex(0xc3cff2);

static bool IsOwned(int id) {
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  // A fake hero doesn't count as owned, even if he is marked as unlocked.
  return heroes.IsUnlockedHero(id) && !heroes.IsFakeHero(id);
}

static bool IsInTraining(int id) {
  // Without a training manager, nobody counts as in training.
  return TrainingHeroManager::Exists() && TrainingHeroManager::Instance()->IsInTrainingHero(id);
}

static void Show(const Ref<Node>& part, bool isShown) {
  if (part) part->SetActive(isShown);
}

static void Write(const Ref<Label>& label, std::string text) {
  if (label) label->SetText(std::move(text));
}

void HeroCardUI::OnEnable() {
  if (GameEventManager::Exists())
    GameEventManager::Instance()->onCurrencyChangeEvent->AddListener(this, &HeroCardUI::OnCurrencyChange);
  // Changes made while the card was disabled didn't reach it, so it catches up at once.
  OnCurrencyChange();
}

void HeroCardUI::OnDisable() {
  // The manager may be gone before the card when a scene is torn down.
  if (GameEventManager::Exists())
    GameEventManager::Instance()->onCurrencyChangeEvent->RemoveListener(this, &HeroCardUI::OnCurrencyChange);
}

void HeroCardUI::OnCurrencyChange() {
  // The card can be enabled before SetData has given it a hero. The call is virtual, so a derived
  // card's version runs on currency changes too.
  if (_id > 0) UpdateUpgradeUI(*HeroCollectionManager::Instance()->GetHeroData(_id));
}

// ---- who it is

void HeroCardUI::SetData(int id, bool isUnlocked) {
  // The id has to be set before the load starts, since LoadPortrait compares against it.
  SetId(id);
  Show(lockObj, !isUnlocked);
  if (id > 0) LoadPortrait(id);
}

void HeroCardUI::SetData(int id, const Ref<Sprite>& iconSpr) {
  SetId(id);
  Show(lockObj, true);
  if (icon) icon->SetSprite(iconSpr);
}

void HeroCardUI::SetData(int id, GameRarity rarity, Color textColor) {
  SetId(id);
  Show(lockObj, false);
  imgFrame->SetLook(SpriteDataManager::Instance()->listGearBg.Get(rarity));
  ShowWords(*HeroCollectionManager::Instance()->GetHeroData(id));
  // Comes after ShowWords, which sets the level's text but not its colour.
  txtLevel->SetColor(textColor);
  LoadPortrait(id);
}

void HeroCardUI::SetId(int id) {
  // Only another hero clears the picture, so filling the card again with the same one doesn't make
  // it blink.
  if (icon && id != _id) icon->SetSprite(nullptr);
  _id = id;
}

Task<> HeroCardUI::LoadPortrait(int id) {
  if (!icon) co_return;
  Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetUnlockIconHero(id);
  // During the load the card may have been destroyed or given to another hero, whose portrait must
  // not be overwritten.
  if (IsAlive() && id == _id) icon->SetSprite(portrait);
}

// ---- how far he is

void HeroCardUI::UpdateAllUIs() {
  if (_id <= 0) return;
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(_id);
  const bool isOwned = IsOwned(_id);
  UpdateUpgradeUI(*hero);
  ShowWords(*hero);
  imgFrame->SetLook(isOwned ? SpriteDataManager::Instance()->listGearBg.Get(hero->rarity) : lockFrameSprite);
  if (icon) icon->SetGrey(!isOwned);
  // Replaces the level that ShowWords has just written, so it must come after it.
  if (!isOwned) txtLevel->SetText(Localized("LOCKED"));
  txtLevel->SetColor(isOwned ? HeroManagementUI::GetRarityColor(hero->rarity) : lockedText);
  Show(lockObj, !isOwned);
  Show(trainingTag, isOwned && IsInTraining(_id));
}

void HeroCardUI::ShowWords(const HeroData& hero) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero.id);
  // The name in the tables comes first; the one in the hero's data is only for heroes whom the
  // tables don't know.
  Write(txtName, character ? Localized(character->slug) : hero.name);
  txtLevel->SetText(Localized("LEVEL", {hero.level}));
  if (txtPower) txtPower->SetText(std::to_string(HeroCollectionDB::instance->GetHeroPower(&hero)));
}

void HeroCardUI::UpdateUpgradeUI(const HeroData& hero) {
  const CacheGameConfigs& tables = CacheGameConfigs::Get();
  const CurrencyManager& wallet = *CurrencyManager::Instance();
  const std::optional<GameLimitBreak> next = HeroDataExtensions::NextLimitBreak(hero);
  // A hero's shards are a currency of their own, whose number is derived from his id. With no
  // limit break left, 0 are needed, which ShowShards takes as complete.
  ShowShards(wallet.GetCurrencyAmount(CurrencyType(FragmentIdGenerator::GetFragmentId(hero.id))),
             next ? tables.GetHeroUpgradeLimitBreakConfig(*next).heroShard : 0);
  const HeroReadiness ready = HeroReadiness::Of(hero);
  Show(levelUpgradeIcon, ready.canLevelUp);
  Show(limitBreakUpgradeIcon, ready.canBreakLimit);
  if (const GameCharacterConfig* character = tables.FindCharacter(hero.id)) ShowClass(character->GetCharacterClass());
}

void HeroCardUI::ShowShards(int owned, int needed) {
  if (!sliderAmountCardUpdate) return;
  // 15 of 60 shards give 0.25, and 80 of 60 are capped at 1. When none are needed, the bar is full
  // and nothing is divided by 0.
  const float part = needed > 0 ? std::min(float(owned) / float(needed), 1.0f) : 1;
  sliderAmountCardUpdate->SetValue(part);
  imgSliderProgress->SetLook(part < 1 ? progressNotFullSprite : progressFullSprite);
  // With nothing needed, only the number owned is shown, without a slash.
  txtAmountCard->SetText(MoneyFormat::FormatMoney(owned) + (needed > 0 ? "/" + MoneyFormat::FormatMoney(needed) : ""));
}

void HeroCardUI::ShowClass(CharacterClass kind) {
  if (imgCharacterClassIcon) imgCharacterClassIcon->SetLook(SpriteDataManager::Instance()->GetBgHeroClass(kind));
  Write(txtLabelCharacterClass, Localized("CLASS_" + EnumToText(TypeOf<CharacterClass>(), int64_t(kind))));
}

// Reads the answer from the icon itself, so it is as recent as the last UpdateUpgradeUI, and false
// where the template has no such icon.
bool HeroCardUI::CheckLevelUpAvailable() const { return levelUpgradeIcon && levelUpgradeIcon->ActiveSelf(); }
bool HeroCardUI::CheckEvolveAvailable() const { return limitBreakUpgradeIcon && limitBreakUpgradeIcon->ActiveSelf(); }

}  // namespace Varnholt
