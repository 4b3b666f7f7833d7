// The team, and who fights in the running battle.
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/results/popup_revive.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/core/helpers/random_helper.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/devtools/overlays/battle_debug.h"
#include "game/devtools/panel/cheat_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

// ---- the team

constexpr int bookLevel = 40, bookChapter = 10, bookLimitBreaks = 3;
// Counts places in the team, not heroes: places 0 and 1 qualify, and if place 0 is empty only one
// hero does.
constexpr size_t heroesWithLimitBreaks = 2;

// Stops after three breaks, or earlier once the hero's rarity is above Rare. The rarity is fetched
// anew before each break because a break can change it.
static void BreakLimits(int heroId) {
  HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  for (int broken = 0; broken < bookLimitBreaks && heroes.GetHeroData(heroId)->rarity <= GameRarity::Rare; ++broken)
    heroes.LimitBreakHero(heroId, nullptr, nullptr);
}

// Brings the team to a fixed state: levels first, then limit breaks for the front places, and last
// the chapter in the profile.
void CheatManager::PlayBook2() {
  const HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamData();
  for (size_t place = 0; place < team.size(); ++place) {
    // Places without a hero are skipped but still counted, so the heroes behind them keep their
    // place.
    if (!team[place]) continue;
    // Counts on its own from the level at the start, one call for each missing level: a hero at 37
    // gets three calls, and one at 40 or above gets none.
    for (int level = team[place]->level; level < bookLevel; ++level)
      HeroCollectionManager::Instance()->LevelUpHero(team[place]->id, nullptr, nullptr);
    if (place < heroesWithLimitBreaks) BreakLimits(team[place]->id);
  }
  Qov::QovApp::Instance().profile->rpgLevel = bookChapter;
  Close();
}

// ---- in battle

constexpr float moreDamage = 1000;

void CheatManager::KillHeroes() {
  for (const Ref<BaseHeroController>& hero : LivingHeroes())
    if (hero) hero->SetTo10HP();
  Close();
}

void CheatManager::ClearAllHero() {
  // Deals 5 more than the hero has, so one with 100 health takes 105. No attacker is named.
  for (const Ref<BaseHeroController>& hero : LivingHeroes())
    if (hero) hero->CheckTakeDamage(hero->GetCurrentHp() + 5, false, false, nullptr);
  Close();
}

void CheatManager::AllTower1Hp() {
  const std::vector<Ref<BaseHeroController>> heroes = LivingHeroes();
  // The buildings' damage is put down to the first living hero, or to nobody when none lives.
  BaseHeroController* attacker = heroes.empty() ? nullptr : heroes.front().Get();
  for (BaseBuilding* building : FindAll<BaseBuilding>())
    building->CheckTakeDamage(building->CurrentHealth() - 1, false, false, attacker);
  Close();
}

// Wakes one dead hero, picked at random. When nobody is dead it returns early and the panel stays
// open.
void CheatManager::Revival() {
  std::vector<Ref<BaseHeroController>> dead = BattleController::ListHeroesAll();
  // Empty references go as well as the living, so the random pick below can be used without a
  // check.
  std::erase_if(dead, [](const Ref<BaseHeroController>& hero) { return !hero || !hero->IsDead(); });
  if (dead.empty()) return;
  RandomHelper::SelectRandom(dead)->Revival(1);
  PopupRevive* question = Find<PopupRevive>(true);
  // The battle may be waiting for the player's answer about a revival. That question has to be
  // settled too, or the battle would go on waiting with a hero already revived.
  if (question && BattleController::instance->battleState == BattleState::WAIT_REVIVAL) question->FightOn();
  Close();
}

// Helps only while the battle is undecided and the whole team is dead; a single living hero is
// enough to skip it. Revival closes the panel, and the callers close it again after ending the
// battle.
void CheatManager::GetUp() {
  if (!BattleController::IsDecided() && BattleController::IsAllHeroDie()) Revival();
}

void CheatManager::SpeedUp() {
  if (CharacterGroupController::instance) CharacterGroupController::instance->CheatMaxSpeed();
  Close();
}

void CheatManager::Add10KHp() {
  for (const Ref<BaseHeroController>& hero : LivingHeroes()) Strengthen(*hero);
  Close();
}

void CheatManager::Add10KDmg() {
  for (const Ref<BaseHeroController>& hero : LivingHeroes()) hero->characterStasController->IncreaseAtkDmg(moreDamage);
  Close();
}

// ---- cards

void CheatManager::UnlockCards(int count) {
  if (!RoguelikeRandomRule::Exists()) return;
  RoguelikeRandomRule::Instance()->GetAllHeroCards(count);
  if (count != 1) Close();
}

void CheatManager::ApplyLastDebugCard() {
  if (RoguelikeRandomRule::Exists()) RoguelikeRandomRule::Instance()->ApplyLastDebugCard();
}

}  // namespace Varnholt
