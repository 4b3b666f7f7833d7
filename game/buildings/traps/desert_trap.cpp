/*
 * Drags heroes to the middle of the trap and lets a worm out when one comes close. Two trigger
 * circles drive it: one fills and empties the list of pulled heroes, the other spawns the worm.
 * Pull works through that list each frame, and every removal goes through Release, which also
 * clears the hero's pulling flag. When the worm is destroyed, so is the trap.
 */
#include "game/buildings/traps/desert_trap.h"

#include "engine/base/log.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/traps/trap.h"
#include "game/buildings/traps/trap_config.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/core/helpers/extensions.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/desert/base_sandworm.h"
#include "game/pve/stages/campaign_custom_data_monster.h"

namespace Varnholt {

static BaseHeroController* HeroOf(const Collider& body) {
  static const Tag player = "Player";
  return body.node->tag == player ? body.Get<BaseHeroController>() : nullptr;
}

void DesertTrap::OnWake() {
  BaseBuilding::OnWake();
  if (SoundManager::instance) SoundManager::instance->LoadBattleSound(pullSound);
  LoadWorm();
}

// SpawnWorm turns heroes away while there is no prefab, so an entry during the load would be lost
// without the switching off and on at the end.
Task<> DesertTrap::LoadWorm() {
  _wormPrefab = co_await Extensions::LoadObject(wormAsset);
  // The trap may have been destroyed during the load.
  if (!IsAlive()) co_return;
  spawnChecker->node->SetActive(false);  // whoever stands there already enters anew
  spawnChecker->node->SetActive(true);
}

void DesertTrap::OnStart() {
  BaseBuilding::OnStart();
  // Outside a battle the trap is only shown, and nobody listens to its circles.
  if (!BattleController::instance) return;
  pullChecker->onTriggerEnter.Add(this, &DesertTrap::OnEnterPullRange);
  pullChecker->onTriggerExit.Add(this, &DesertTrap::OnExitPullRange);
  spawnChecker->onTriggerEnter.Add(this, &DesertTrap::SpawnWorm);
}

void DesertTrap::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  pullChecker->Get<SphereCollider>()->SetRadius(trapConfig->radius);
  spawnChecker->Get<SphereCollider>()->SetRadius(trapConfig->atkRange);
  // The disc has a radius of 1, so its scale is the pull radius in metres: 4 makes it 4 metres
  // from middle to edge.
  attackRange->SetLocalScale(trapConfig->radius);
  if (!BattleController::instance) return ShowAttackRange();
  BattleController::instance->AddTowerToList(Trap::reportName);
  HideAttackRange();
  if (renderer) renderer->SetActive(false);
}

// ---- the pull

void DesertTrap::OnEnterPullRange(Collider& other) {
  BaseHeroController* hero = HeroOf(other);
  if (!hero || BattleController::IsNewEndGame()) return;
  // Asked before the hero joins the list, so the sound plays for the first one only and not for
  // those who follow.
  if (!IsPulling() && SoundManager::instance) SoundManager::instance->PlaySingleSound(pullSound);
  ShowAttackRange();
  // Keeps a hero who enters twice from being listed, and so moved, twice.
  std::erase(_pulledHeros, Ref(hero));
  _pulledHeros.push_back(hero);
}

void DesertTrap::OnExitPullRange(Collider& other) {
  if (BaseHeroController* hero = HeroOf(other)) Release(hero);
}

/// Nobody is heard leaving who dies or is swallowed inside.
void DesertTrap::Pull() {
  // Loops over a copy, because Release erases from the list itself.
  for (const auto& hero : std::vector(_pulledHeros)) {
    if (!hero || hero->IsDead() || hero->IsSwallowed() || BattleController::IsNewEndGame()) {
      Release(hero);
      continue;
    }
    hero->SetIsPulling(true);  // each frame, as a trap beside this one may have let go of it
    const Vec3 way = Flat(node->Position() - hero->Position());
    // With a reach of 2, a hero 5 metres away is drawn in until 2 metres are left.
    if (glm::length(way) > ReachOfWorm()) hero->ForceMove(way, pullSpeed, false);  // not into the worm
  }
}

// Takes an empty reference too, which clears out heroes who no longer exist. The argument must not
// be an element of _pulledHeros, as erasing would shift the list beneath it; callers pass one from
// a copy or a temporary.
void DesertTrap::Release(const Ref<BaseHeroController>& hero) {
  if (hero) hero->SetIsPulling(false);
  std::erase(_pulledHeros, hero);
  if (_pulledHeros.empty()) HideAttackRange();
}

void DesertTrap::OnDisable() {
  // Heroes still inside would otherwise keep their pulling flag after the trap is gone.
  for (const auto& hero : std::vector(_pulledHeros)) Release(hero);
}

// ---- the worm

float DesertTrap::ReachOfWorm() const { return trapConfig->atkRange; }

void DesertTrap::SpawnWorm(Collider& other) {
  // There is one worm for each trap: the reference is set here and not cleared.
  if (!_spawnedWorm.IsNone() || !_wormPrefab || !HeroOf(other) || BattleController::IsNewEndGame()) return;
  Log("SpawnWorm");
  const Quat facing = LookRotation(Flat(other.node->Position() - node->Position()));
  _spawnedWorm = Copy(_wormPrefab, node->Position(), facing, node->Parent())->Get<BaseSandworm>();
  // Raised to at least 1 before the stats are looked up with it.
  level = std::max(level, 1);
  const auto stats = CampaignCustomDataMonster::StatsToSpawnWith(_spawnedWorm->id, level);
  _spawnedWorm->InitOnSpawn(node->Position(), facing);
  // The stats live in this function, so the pointer is valid only during the call; it is null when
  // there are none for this worm and level.
  _spawnedWorm->Init(false, buildingConfig.level, nullptr, {}, &BattleController::ListHeroesAll(), true,
                     stats ? &*stats : nullptr);
  _spawnedWorm->AddDestroyListener(this, &DesertTrap::OnWormDestroy);
}

}  // namespace Varnholt
