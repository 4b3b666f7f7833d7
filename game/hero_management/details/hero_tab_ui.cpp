/*
 * Fills the hero tab with level, stats, skills and the prices of the next upgrade. UpdateUIs picks
 * the page for levels or limit breaks by the hero's state and then calls Refresh; OnLate calls
 * Refresh alone when isOld is set, so the open page stays. Icons load in the background, and
 * timesLoaded keeps one that belongs to an earlier refresh from landing in a slot. The hero comes
 * from HeroDetailUI, whose id is 0 until somebody is shown.
 */
#include "game/hero_management/details/hero_tab_ui.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/particles/particles.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/helpers/extensions.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/buttons/btn_on_off_status.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/money_format.h"
#include "game/data/service_container.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/hero_upgrade_button.h"
#include "game/hero_management/details/limit_break_reward.h"
#include "game/hero_management/details/skill_slot.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "game/home/home_ui.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

constexpr int levelsOfLimitBreak = 20;  // in the text, whatever the remote step

// Without a detail screen this gives 0, which the callers take as nobody to show.
static int CurHeroId() { return HeroDetailUI::Exists() ? HeroDetailUI::Instance()->CurHeroId() : 0; }
static HeroCollectionManager& Heroes() { return *HeroCollectionManager::Instance(); }
static UpgradeCost CostOf(CurrencyType type, int required) {
  return {CurrencyManager::Instance()->GetCurrencyAmount(type), required};
}

void HeroTabUI::OnStart() {
  statsButton->clicked.Add(this, &HeroTabUI::OnClickStatsButton);
  unlockButton->clicked.Add(this, &HeroTabUI::OnClickUnlockButton);
  trainingButton->clicked.Add(this, &HomeUI::OnTrainingHeroBtnClick);
  awakeningButton->clicked.Add(this, [] { HomeUI::Inform("HOME_IN_DEVELOPMENT", "CONFIRM"); });
  levelUpTabButton->button->clicked.Add(this, &HeroTabUI::OnClickLevelUpTabButton);
  limitBreakTabButton->button->clicked.Add(this, &HeroTabUI::OnClickLimitBreakTabButton);
  levelUpButton->GetButton()->clicked.Add(this, &HeroTabUI::OnClickLevelUpButton);
  limitBreakButton->GetButton()->clicked.Add(this, &HeroTabUI::OnClickLimitBreakButton);
  for (EventID change : {EventID::ChangeGear, EventID::UpdateGear, EventID::UpdateCurrencyText})
    EventDispatcher::RegisterListener(change, this, &HeroTabUI::OnSomethingChanged);
}

void HeroTabUI::OnLate() {
  // While nobody is shown, isOld stays set and the refresh waits. The false has the stats set
  // directly instead of counted.
  if (isOld && CurHeroId() > 0) Refresh(*Heroes().GetHeroData(CurHeroId()), false);
}

void HeroTabUI::UpdateUIs(bool isUpgrade) {
  if (CurHeroId() <= 0) return;
  const std::shared_ptr<HeroData> hero = Heroes().GetHeroData(CurHeroId());
  // The limit break page opens for an owned hero whose limit break is due; otherwise it is the
  // level page, also for a hero still locked.
  ShowPage(!Heroes().IsUnlockedHero(hero->id) || !HeroDataExtensions::IsLimitBreakable(*hero));
  Refresh(*hero, isUpgrade);
}

void HeroTabUI::Refresh(const HeroData& hero, bool isUpgrade) {
  isOld = false;
  // Raised before the loads below start, because each of them notes the number and gives up if it
  // has changed by the time its icon is there.
  ++timesLoaded;
  UpdateLevelText(hero);
  UpdateStatsUI(hero, isUpgrade);
  UpdateSkillsUI(hero);
  UpdateLimitBreakSkillsUI(hero);
  UpdateEvolveButton(hero);
  UpdateLevelUpButton(hero);
  Heroes().IsUnlockedHero(hero.id) ? ShowUpgradeButtons(hero) : ShowUnlockButton();
}

// ---- level and stats

void HeroTabUI::UpdateLevelText(const HeroData& hero) {
  // With a limitBreak of 0 the cap reads 20, with 2 it reads 20 * 3 = 60.
  const int cap = levelsOfLimitBreak * (int(hero.limitBreak) + 1);
  const char* key = HeroDataExtensions::IsLimitBreakable(hero) ? "HERO_LEVEL_LIMIT_BREAK" : "HERO_LEVEL";
  levelText->SetText(Localized(key, {hero.level, cap}));
}

static void ShowStat(NumberCounter& counter, Label& bonusText, float base, float bonus, bool isUpgrade) {
  // Both parts are cut to whole numbers before they are added, so the total fits the bonus shown
  // beside it: 100.6 and 20.6 give 100 + 20 = 120, not 121.
  const int value = int(base) + int(bonus);
  if (isUpgrade)
    counter.Value(value);
  else if (counter.Value() != value)  // else it may still be on its way there
    counter.SetValue(value);
  // A bonus below 1 would read as +0, so its text is hidden.
  bonusText.node->SetActive(int(bonus) >= 1);
  bonusText.SetText("(+" + MoneyFormat::FormatMoney(int(bonus)) + ")");
}

void HeroTabUI::UpdateStatsUI(const HeroData& hero, bool isUpgrade) {
  const std::optional<CharacterStasConfig> own = Heroes().GetFinalStats(hero.id);
  // Without final stats the texts stay as they are.
  if (!own) return;
  // The gear bonus is worked out on the hero's own stats, so these have to be fetched first.
  const BonusStasData gear = GearManager::Instance()->LoadBonusStats(hero.id).Visit(*own);
  ShowStat(*attackText, *attackBonusText, own->dmg, gear.dmg, isUpgrade);
  ShowStat(*healthText, *healthBonusText, own->hp, gear.hp, isUpgrade);
}

// ---- what can be done

bool HeroTabUI::IsAtLevelUpTab() const { return levelUpTab->IsActive(); }

void HeroTabUI::ShowPage(bool isLevelUp) {
  levelUpTab->SetActive(isLevelUp);
  limitBreakTab->SetActive(!isLevelUp);
  levelUpTabButton->OnUpdateStatus(isLevelUp);
  limitBreakTabButton->OnUpdateStatus(!isLevelUp);
}

void HeroTabUI::OnClickLevelUpTabButton() {
  ShowPage(true);
  transformParticleSystem->Play();
  // Takes back the preview that the limit break page puts on the figure.
  HeroDetailUI::Instance()->RefreshCurrentHeroVisual();
}

void HeroTabUI::OnClickLimitBreakTabButton() {
  // A tap while the page is already open does nothing, so the particles and the preview don't
  // start over.
  if (!IsAtLevelUpTab()) return;
  ShowPage(false);
  transformParticleSystem->Play();
  HeroDetailUI::Instance()->PreviewLimitBreakCurrentHero();
}

void HeroTabUI::ShowUpgradeButtons(const HeroData& hero) {
  // Training takes the place of the upgrade groups: while it runs, its button is on and the five
  // groups are off. Otherwise type turns on at most one of the first three, and the last two
  // depend on whether a limit break is left. Groups of both pages are set, so changing the page
  // needs no refresh.
  const bool isTraining = TrainingHeroManager::Exists() && TrainingHeroManager::Instance()->IsInTrainingHero(hero.id);
  const UpgradeBtnType type = HeroDataExtensions::ShouldShowUpgradeType(hero);
  const bool isBroken = !HeroDataExtensions::NextLimitBreak(hero);
  unlockButton->node->SetActive(false);
  trainingButton->node->SetActive(isTraining);
  levelUpGroup->SetActive(!isTraining && type == UpgradeBtnType::LevelUp);
  awakeningGroup->SetActive(!isTraining && type == UpgradeBtnType::Awakening);
  levelmaxGroup->SetActive(!isTraining && type == UpgradeBtnType::LevelMax);
  limitBreakGroup->SetActive(!isTraining && !isBroken);
  limitBreakmaxGroup->SetActive(!isTraining && isBroken);
}

void HeroTabUI::ShowUnlockButton() {
  // The reverse of ShowUpgradeButtons, which hides the unlock button; between them they set the
  // same nodes, so nothing stays on from the hero before.
  for (const Ref<Node>& group : {levelUpGroup, limitBreakGroup, awakeningGroup, levelmaxGroup, limitBreakmaxGroup,
                                 Ref<Node>(trainingButton->node)})
    group->SetActive(false);
  unlockButton->node->SetActive(true);
}

void HeroTabUI::UpdateLevelUpButton(const HeroData& hero) {
  // The price is listed under the level to be reached: a hero at level 12 pays what stands under
  // 13.
  const HeroUpgradeLevelConfigModel& price = CacheGameConfigs::Get().GetUpgradeLevelConfig(hero.level + 1);
  const UpgradeCost coins = CostOf(CurrencyType::Coin, price.gold), souls = CostOf(CurrencyType::Soul, price.soul);
  const bool canLevelUp = HeroDataExtensions::IsLevelUpable(hero);
  canLevelUp ? levelUpButton->UpdateCurrency(coins, souls) : levelUpButton->SetDisable(coins, souls);
  // A tap tells of the limit break that is due.
  levelUpButton->SetInteractable(canLevelUp || HeroDataExtensions::IsLimitBreakable(hero));
}

void HeroTabUI::UpdateEvolveButton(const HeroData& hero) {
  // As with levels, the price stands under the step to be reached: from a limitBreak of 1, the one
  // for 2.
  const HeroUpgradeLimitBreakConfigModel& price =
      CacheGameConfigs::Get().GetHeroUpgradeLimitBreakConfig(GameLimitBreak(int(hero.limitBreak) + 1));
  const UpgradeCost coins = CostOf(CurrencyType::Coin, price.gold), souls = CostOf(CurrencyType::Soul, price.soul),
                    shards = CostOf(CurrencyType(FragmentIdGenerator::GetFragmentId(hero.id)), price.heroShard);
  const bool canBreak = HeroDataExtensions::IsLimitBreakable(hero);
  limitBreakButton->SetInteractable(canBreak);
  limitBreakButton->SetCurrency3Sprite(SpriteDataManager::Instance()->GetIconShardHero(hero.id));
  canBreak ? limitBreakButton->UpdateCurrency(coins, souls, shards)
           : limitBreakButton->SetDisable(coins, souls, shards);
}

// ---- skills

void HeroTabUI::UpdateSkillsUI(const HeroData& hero) {
  // A slot's place in the list is also the skill's id. The loads run side by side, and none of
  // them holds up the rest of the refresh.
  for (int i = 0; i < int(skillSlots.size()); ++i) LoadSkill(hero.id, i, hero.level).Forget();
  LoadLevelUpAbility(hero.id, hero.level).Forget();
}

Task<> HeroTabUI::LoadSkill(int heroId, int skillId, int heroLevel) {
  // Noted before the wait and compared after it. If the player has moved on to another hero
  // meanwhile, the late icon is dropped and doesn't overwrite his slot.
  const int load = timesLoaded;
  const Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconSkill(heroId, skillId);
  if (!IsAlive() || load != timesLoaded) co_return;
  auto tell = [heroId, skillId] {
    HeroDetailUI::Instance()->ShowPopupSkillDetail(heroId, skillId);
    const std::string name =
        Heroes().GetHeroData(heroId)->name;  // of one who has yet to join nobody else holds the data
    // Skills are counted from 0 here and from 1 in the event, so skillId 0 is logged as the name
    // followed by _skill_1.
    CoreAnalytic::SafeLogEvent(
        false, EventName::bc_skill_info_click,
        {{EventParam::hero_name, name}, {EventParam::skill_name, Format("{0}_skill_{1}", {name, skillId + 1})}});
  };
  skillSlots[skillId]->SetUI(Heroes().GetHeroLevelUnlockSkill(skillId), Heroes().GetSkillLevel(skillId, heroLevel),
                             icon, tell);
}

Task<> HeroTabUI::LoadLevelUpAbility(int heroId, int heroLevel) {
  const BaseHeroLevelUpAbility* ability = ServiceContainer::instance->cardDb->GetHeroLevelUpAbilities(heroId);
  // A hero without such an ability has no icon to load, and the slot isn't touched.
  if (!ability) co_return;
  const int load = timesLoaded;
  const Ref<Sprite> icon = co_await Extensions::LoadIcon(ability->cardIconSprite);
  if (!IsAlive() || load != timesLoaded) co_return;
  skillLevelUpSlot->SetHeroLevelUpUI(levelOfAbility, heroLevel, icon,
                                     [heroId] { HeroDetailUI::Instance()->ShowPopupLevelUpSkillDetail(heroId); });
}

void HeroTabUI::UpdateLimitBreakSkillsUI(const HeroData& hero) {
  const bool hasReward = HeroDataExtensions::NextLimitBreak(hero).has_value();
  limitBreakSkillSlot->node->SetActive(hasReward);
  txtNewStatKind->node->SetActive(hasReward);
  const Ref<BaseCard> card = LimitBreakReward::CardOf(hero);
  // The cast gives null both for no card and for a card of another kind; either way the two bonus
  // texts are hidden.
  const auto* stats = dynamic_cast<const BaseNeutralCard*>(card.Get());
  limitBreakAttackBonusText->SetActive(stats && stats->neutralCardType == NeutralCardType::ATTACK);
  limitBreakHealthBonusText->SetActive(stats && stats->neutralCardType == NeutralCardType::HP);
  txtNewStatKind->SetText(LimitBreakReward::Describe(hero));
  LoadLimitBreakSkill(hero.id, card).Forget();
}

// The card is taken by value, so the coroutine holds its own reference during the wait, after the
// caller's is gone.
Task<> HeroTabUI::LoadLimitBreakSkill(int heroId, Ref<BaseCard> card) {
  if (!card) co_return;
  const int load = timesLoaded;
  const Ref<Sprite> icon = co_await Extensions::LoadIcon(card->cardIconSprite);
  if (!IsAlive() || load != timesLoaded) co_return;
  // The slot takes the unlocking level and the skill level, as in LoadSkill; a card passes 1 for
  // both. The slug is copied into the handler, which may run long after this coroutine has ended.
  limitBreakSkillSlot->SetUI(1, 1, icon, [heroId, slug = card->slug] {
    HeroDetailUI::Instance()->ShowPopupCardDetail(slug);
    CoreAnalytic::SafeLogEvent(
        false, EventName::bc_limit_break_skill_info_click,
        {{EventParam::hero_name, Heroes().GetHeroData(heroId)->name}, {EventParam::skill_name, slug}});
  });
}

}  // namespace Varnholt
