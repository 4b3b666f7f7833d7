/// How the hero tab raises a hero: paid first, applied then, and given back when that fails.
#include "engine/animation/clip_player.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/gear/gear_data.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/details/hero_tab_ui.h"
#include "game/hero_management/details/hero_upgrade_button.h"
#include "game/hero_management/details/popup_hero_limit_break.h"
#include "game/hero_management/details/skill_slot.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "game/home/home_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

namespace {

constexpr float abilityIconScale = 2;
constexpr const char* location = "character";

using Price = std::vector<GameResource>;

// The currency type travels as the plain id of a resource and Missing casts it back, so a price
// may hold nothing but currencies.
GameResource Cost(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }

// The row belongs to the level to be reached: a hero at level 4 pays row 5. The caller makes sure
// first that he can level up.
Price PriceOfLevel(const HeroData& hero) {
  const HeroUpgradeLevelConfigModel& row = CacheGameConfigs::Get().GetUpgradeLevelConfig(hero.level + 1);
  return {Cost(CurrencyType::Coin, row.gold), Cost(CurrencyType::Soul, row.soul)};
}

// Reads the row one above the current limit break. The hero's own shards must stay first, since
// OnClickLimitBreakButton looks at the front of the missing costs to tell whether shards are
// lacking.
Price PriceOfLimitBreak(const HeroData& hero) {
  const HeroUpgradeLimitBreakConfigModel& row =
      CacheGameConfigs::Get().GetHeroUpgradeLimitBreakConfig(GameLimitBreak(int(hero.limitBreak) + 1));
  return {Cost(CurrencyType(FragmentIdGenerator::GetFragmentId(hero.id)), row.heroShard),
          Cost(CurrencyType::Coin, row.gold), Cost(CurrencyType::Soul, row.soul)};
}

// Keeps the order of the price and leaves out what is covered, so an empty result means that the
// player can pay. Owning exactly the cost is enough: 100 of 100 is not missing, 99 of 100 gives an
// entry with both numbers.
std::vector<CurrencyUsageData> Missing(const Price& price) {
  std::vector<CurrencyUsageData> missing;
  for (const GameResource& cost : price) {
    const CurrencyType type = CurrencyType(cost.id);
    const int owned = CurrencyManager::Instance()->GetCurrencyAmount(type);
    if (owned < cost.amount) missing.push_back({owned, cost.amount, type});
  }
  return missing;
}

HeroDetailUI& Screen() { return *HeroDetailUI::Instance(); }
// Looks up the hero on screen at the time of the call. Steps that finish later carry his id
// instead, so they don't depend on what the screen shows by then.
std::shared_ptr<HeroData> CurHero() { return HeroCollectionManager::Instance()->GetHeroData(Screen().CurHeroId()); }

void ReportLack(const HeroData& hero, bool isLevelUp) {
  CoreAnalytic::SafeLogEvent(false, EventName::character_lack_resource_popup,
                             {{EventParam::hero_name, hero.name}, {EventParam::is_level_up, isLevelUp}});
}

}  // namespace

// ---- the next level

void HeroTabUI::OnClickLevelUpButton() {
  const std::shared_ptr<HeroData> hero = CurHero();
  // A hero who can't level up either needs a limit break first, and the player is told so, or the
  // tap does nothing.
  if (!HeroDataExtensions::IsLevelUpable(*hero)) {
    if (HeroDataExtensions::IsLimitBreakable(*hero)) HomeUI::Inform("HERO_NEEDS_LIMIT_BREAK", "OK");
    return;
  }
  CoreAnalytic::SafeLogEvent(false, EventName::bc_character_level_up,
                             {{EventParam::hero_name, hero->name}, {EventParam::level, hero->level + 1}});
  const Price price = PriceOfLevel(*hero);
  if (const auto missing = Missing(price); !missing.empty()) {
    HeroManagementUI::instance->ShowPopupNavigation(missing);
    ReportLack(*hero, true);
    return SoundManager::instance->PlayLevelUpFail();
  }
  // Both locks come before the payment, so that a second tap can't pay again while this upgrade is
  // under way. OnFail takes them back.
  Screen().BlockRay(true);
  levelUpButton->SetInteractable(false);
  SoundManager::instance->PlayLevelUp();
  // Needs a name: an unnamed object would be gone at the end of this line, before the payment
  // below.
  const Qov::GainFor levels("hero " + std::to_string(hero->id));
  if (!CurrencyManager::Instance()->RemoveListCurrency(price, location, EventName::character_level_up))
    return OnFail("HERO_NETWORK_ERROR", *levelUpButton);
  Screen().PlayLevelUpVfxs();
  // The callbacks hold copies of the id and the price because they may run after this method has
  // returned. On failure the very list that was taken is given back, not one worked out anew from
  // the hero's level.
  HeroCollectionManager::Instance()->LevelUpHero(
      hero->id, [this, id = hero->id] { OnDoneLevelUp(id); },
      [this, price] {
        CurrencyManager::Instance()->AddListCurrency(price, location, EventName::character_level_up);
        OnFail("HERO_NETWORK_ERROR", *levelUpButton);
      });
}

void HeroTabUI::OnDoneLevelUp(int heroId) {
  EventDispatcher::PostEvent(EventID::LevelUpHero, this);
  HeroManagementUI::instance->UpdateCardUI(heroId);
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(heroId);
  Screen().UpdateUIsAfterLevelUp(*hero);
  txtLevelAnim->Play("LevelTextScale");
  CoreAnalytic::SafeLogEvent(false, EventName::character_level_up,
                             {{EventParam::hero_name, hero->name}, {EventParam::level, hero->level}});
  Qov::ServerLogIngression::EnqueueLog("Update", "LevelupHero", "Hero",
                                       {{"CharacterId", heroId}, {"Level", hero->level}});
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  Qov::QovApp::Instance().SyncChangedData();
  // Equality, not at least: the ability is presented on the step from 14 to 15 and not again at
  // 16.
  if (hero->level == levelOfAbility) PresentAbility(heroId);
}

void HeroTabUI::PresentAbility(int heroId) {
  if (const auto* ability = ServiceContainer::instance->cardDb->GetHeroLevelUpAbilities(heroId))
    TutorialCanvas::ShowNewUI(ability->cardIconSprite, abilityIconScale, Localized("HERO_NEW_ABILITY"),
                              Localized(ability->description), skillLevelUpSlot->node,
                              {this, [this] { skillLevelUpSlot->node->SetLocalScale(1); }});
}

// ---- the next limit break

void HeroTabUI::OnClickLimitBreakButton() {
  const std::shared_ptr<HeroData> hero = CurHero();
  if (!HeroDataExtensions::IsLimitBreakable(*hero)) {
    OnFail("HERO_MAX_LIMIT_BREAK", *limitBreakButton);
    // OnFail frees the button and the screen but not the tutorial's block, which this path has to
    // lift by itself.
    return TutorialCanvas::SetRayCastBlock(false);
  }
  CoreAnalytic::SafeLogEvent(false, EventName::bc_character_evolve,
                             {{EventParam::hero_name, hero->name},
                              {EventParam::rarity, EnumToText(TypeOf<GameRarity>(), int64_t(hero->rarity))}});
  std::vector<CurrencyUsageData> missing = Missing(PriceOfLimitBreak(*hero));
  if (missing.empty()) {
    // The limits shown are the multiples of the step around the hero's level, by integer division:
    // with a step of 10, level 20 gives 2 steps and shows 20 and 30. A step of 0 would divide by
    // zero, so it gives 0 and 0.
    const int step = Qov::RemoteConfigSDK::Values().heroLimitBreakStep, steps = step == 0 ? 0 : hero->level / step;
    return HeroManagementUI::instance->GetPopupHeroLimitBreak()->Show(
        *hero, step * steps, step * (steps + 1), {this, [this, id = hero->id] { ConfirmLimitBreak(id); }},
        {this, &HeroTabUI::DeclineLimitBreak});
  }
  // Missing keeps the price's order, so lacking shards are at the front. Then they alone are
  // shown, even if coins or souls are short as well.
  const bool lacksShards = int(missing.front().type) == FragmentIdGenerator::GetFragmentId(hero->id);
  if (lacksShards) missing.resize(1);
  HeroManagementUI::instance->ShowPopupNavigation(missing);
  TutorialCanvas::SetRayCastBlock(false);
  SoundManager::instance->PlayEvolveFail();
}

void HeroTabUI::DeclineLimitBreak() {
  TutorialCanvas::SetRayCastBlock(false);
  limitBreakButton->SetInteractable(true);
  Screen().BlockRay(false);
  SoundManager::instance->PlayEvolveFail();
}

// The popup is answered some time after it was opened, so the hero is fetched and the price
// checked again before anything is taken. The three locks set here are lifted together by
// FailLimitBreak.
void HeroTabUI::ConfirmLimitBreak(int heroId) {
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(heroId);
  limitBreakButton->SetInteractable(false);
  Screen().BlockRay(true);
  TutorialCanvas::SetRayCastBlock(true);
  const Price price = PriceOfLimitBreak(*hero);
  if (!Missing(price).empty()) {
    ReportLack(*hero, false);
    FailLimitBreak("NOTIF_LACKING");
    return SoundManager::instance->PlayEvolveFail();
  }
  SoundManager::instance->PlayEvolve();
  const Qov::GainFor limitBreaks("hero " + std::to_string(heroId));
  if (!CurrencyManager::Instance()->RemoveListCurrency(price, location, "character_limitBreak_up"))
    return FailLimitBreak("HERO_NETWORK_ERROR");
  Screen().PlayEvolveVfxs();
  HeroCollectionManager::Instance()->LimitBreakHero(
      heroId, [this](GameLimitBreak before, auto after) { OnDoneLimitBreakHero(before, *after); },
      [this, price] {
        CurrencyManager::Instance()->AddListCurrency(price, location, "character_limitBreak_up");
        FailLimitBreak("HERO_NETWORK_ERROR");
      });
}

void HeroTabUI::OnDoneLimitBreakHero(GameLimitBreak prevLimitBreak, const HeroData& hero) {
  TutorialCanvas::SetRayCastBlock(false);
  HeroManagementUI::instance->UpdateCardUI(hero.id);
  // The hero passed in is already raised, so a copy with the previous limit break stands for him
  // before. With all else equal, the difference of the two stats is what this limit break alone
  // has won.
  HeroData before = hero;
  before.limitBreak = prevLimitBreak;
  const HeroCollectionDB& heroes = *HeroCollectionDB::instance;
  Screen().UpdateUIsAfterEvolve(*heroes.GetFinalStatsConfig(&hero) - *heroes.GetFinalStatsConfig(&before));
  Qov::ServerLogIngression::EnqueueLog("Update", "LimitBreakHero", "Hero",
                                       {{"CharacterId", hero.id}, {"LimitBreak", int(hero.limitBreak)}});
  CoreAnalytic::SafeLogEvent(
      false, EventName::character_limit_break,
      {{EventParam::hero_name, hero.name},
       {EventParam::limit_break, EnumToText(TypeOf<GameLimitBreak>(), int64_t(hero.limitBreak))}});
  EventDispatcher::PostEvent(EventID::LimitBreakHero, this);
  EventDispatcher::PostEvent(EventID::LoadNotify, this);
  Qov::QovApp::Instance().SyncChangedData();
}

// ---- what doesn't work out

void HeroTabUI::FailLimitBreak(const char* notif) {
  // Lifts the one lock of ConfirmLimitBreak that OnFail doesn't know of.
  TutorialCanvas::SetRayCastBlock(false);
  OnFail(notif, *limitBreakButton);
}

// The common way out of a failed upgrade: it tells the player, offers the shop and takes back the
// locks. A failure after locking that skipped it would leave the screen blocked and the button
// dead.
void HeroTabUI::OnFail(const char* notif, HeroUpgradeButton& button) {
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(Localized(notif))
      .WithWayToShop({this, [] { HeroManagementUI::instance->GoToShop(ShopTargetShow::Resource); }})
      .WithExitButton(nullptr)
      .Show();
  button.SetInteractable(true);
  Screen().BlockRay(false);
}

/// Nobody pays for a hero who waits for nothing.
void HeroTabUI::OnClickUnlockButton() {
  // Looked up while the detail screen is still open, as that screen tells which hero is meant. At
  // 0 the shop's character packs open instead of the adventure log.
  const int level = AdventureLogManager::LevelWithHero(Screen().CurHeroId());
  if (level == 0) return HeroManagementUI::instance->GoToShop(ShopTargetShow::CharacterPack);
  HeroManagementUI::instance->HideHeroDetailUI();
  HomeUI::OpenAdventureLog(level);
}

void HeroTabUI::OnClickStatsButton() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_stats_info_click, {{EventParam::hero_name, CurHero()->name}});
  Screen().ShowPopupHeroStats();
}

}  // namespace Varnholt
