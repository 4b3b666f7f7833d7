/*
 * Spends the player's coins on the team through the hero screens, the hero with the lowest level
 * first. A free place in the team is filled before the coins are divided, then each hero is
 * levelled, dressed and has the worn gear raised. Limits are given as coins that must remain, not
 * as coins to spend, so whatever one hero leaves over is open to the next.
 */
#include "tests/drivers/life/squad_care.h"

#include "engine/ui/rectangle.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/details/hero_dresser.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/hero_readiness.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/life/curious_hand.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr double flightOfGear = 1.2;  // seconds
constexpr int quickLevels = 5;        // of gear, at one tap
constexpr int mostSteps = 300;        // of growth, one after the other

struct Slot {
  GearType type;
  const char* name;
};
constexpr Slot slots[] = {{GearType::Weapon, "WeaponSlot"},
                          {GearType::Helmet, "HelmetSlot"},
                          {GearType::Armor, "ArmorSlot"},
                          {GearType::Boot, "BootSlot"}};

IHeroCollectionDataManagementService& Heroes() {
  return *ServiceContainer::instance->heroCollectionDataManagementService;
}
int Coins() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin); }

/// Both leave so many coins for the others.
void RaiseHero(Testbed& game, int id, int coinsLeft) {
  for (int steps = 0; Coins() > coinsLeft; ++steps) {
    if (steps == mostSteps) throw Problem("a hero grows without end");
    // Read anew in each round, since the last tap may have changed what is possible. When both are
    // possible, breaking the limit goes before levelling.
    const HeroReadiness ready = HeroReadiness::Of(*Heroes().GetHeroData(id));
    if (!ready.canLevelUp && !ready.canBreakLimit) return;
    const bool isBreaking = ready.canBreakLimit;
    TapIfOpen(game, isBreaking ? "ToBreaks" : "ToLevels");
    TapSoon(game, isBreaking ? "LimitBreak" : "LevelUp");
    if (isBreaking) TapSoon(game, "Confirm");
    AnswerAll(game);
  }
}

void RaiseGear(Testbed& game, int id, int coinsLeft) {
  const GearManager& all = *GearManager::Instance();
  for (const Slot& slot : slots) {
    const std::shared_ptr<GearData> gear = all.GetGearInSlot(slot.type, id);
    // Asks the live state at every call: coins above the floor, and gear ready for that many
    // levels. The floor is checked before a tap, so the last tap may still go below it.
    auto canRaise = [&](int levels) {
      return Coins() > coinsLeft && all.CheckLevelUpAbleGear(gear->uniqueID, levels).IsReady();
    };
    // An empty slot, or gear that can't rise by even one level, is never opened.
    if (!gear || !canRaise(1)) continue;
    TapSoon(game, slot.name);
    for (int steps = 0; canRaise(1); ++steps) {
      if (steps == mostSteps) throw Problem("gear grows without end");
      // Five levels at once while they can be had, then single ones for the rest.
      TapSoon(game, canRaise(quickLevels) ? "Quick" : "LevelUp");
    }
    TapSoon(game, "Close");
  }
}

Vec2 MiddleOf(const Node& element) { return Vec2(element.ToWorld({AreaOf(element).Box().Center(), 0})); }

/// A hero who came after the others takes the place that a chapter has opened since.
void FillTeam(Testbed& game) {
  const HeroManagementUI& screen = *HeroManagementUI::instance;
  const HeroList team = Heroes().GetTeamDataNotNull();
  if (team.size() > BattleSlotUI::lockedIndex || !ServiceContainer::instance->IsFeatureUnlock("NewTeamSlot")) return;
  for (const HeroDetailCardUI* card : FindAll<HeroDetailCardUI>()) {
    if (!HeroCollectionManager::Instance()->IsUnlockedHero(card->Id()) || screen.IsInTeam(card->Id())) continue;
    TapSoon(game, "EditTeam");
    Hand::Tap(game, MiddleOf(*card->node));
    // The team's size doubles as the index of the slot to fill: with two heroes, it is slot 2,
    // counted from 0. One newcomer at most is added, as the loop returns here.
    Hand::Tap(game, MiddleOf(*screen.Slot(int(team.size()))->node));
    return TapSoon(game, "SaveTeam");
  }
}

}  // namespace

void CareForSquad(Testbed& game) {
  TapSoon(game, "Heroes");
  AnswerAll(game);
  FillTeam(game);
  // Fetched after FillTeam, so that a newcomer gets a share too.
  HeroList team = Heroes().GetTeamDataNotNull();
  std::ranges::stable_sort(team, {}, &HeroData::level);  // whoever is weakest comes first: souls are scarce
  const int part = Coins() / int(team.size());
  int left = Coins();
  for (const auto& hero : team) {
    TapSoon(game, hero->name);
    AnswerAll(game);
    // With 900 coins and three heroes, a part is 300: the first hero's levels stop at 750 and the
    // gear at 600, the second's at 450 and 300, the third's at 150 and 0.
    RaiseHero(game, hero->id, left - part / 2);
    TapSoon(game, "ToGear");
    // Dressing comes before RaiseGear, so that the coins go into the gear that stays on.
    if (HeroDresser::IsBetterGearFree(hero->id)) TapSoon(game, "EquipBest"), game.RunFor(flightOfGear);
    RaiseGear(game, hero->id, left -= part);
    TapSoon(game, "ToHero");
    TapSoon(game, "Back");
  }
  TapSoon(game, "Battle");
}

}  // namespace Varnholt
