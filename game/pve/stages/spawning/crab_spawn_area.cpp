/*
 * Lays crabs asleep over an area and later wakes them together to leap to the landing area. Begin
 * waits for the fight, places them one by one and then sets initialized. Spawn may come earlier,
 * from a manager or a hero's contact, because WakeCrabs waits for that flag; hasWoken lets only
 * the first call through.
 */
#include "game/pve/stages/spawning/crab_spawn_area.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/physics/collider.h"
#include "game/battle/battle_controller.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/crabs/crab.h"
#include "game/pve/level_design.h"

namespace Varnholt {

constexpr int placesToChooseFrom = 40;

SpawnGroupDto CrabSpawnArea::ToSpawnDto() const {
  SpawnGroupDto record = HazardGroup::ToSpawnDto();
  record.numSpawn = numCrab;
  return record;
}

void CrabSpawnArea::FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids) {
  HazardGroup::FromSpawnDto(record, ids);
  numCrab = record.numSpawn;
}

/// Of a few places the one with most room around it, which is taken from now on.
static Vec3 TakePlace(const auto& area, std::vector<Vec3>& taken) {
  Vec3 best(0);
  // Below any distance, so the first candidate is always accepted.
  float mostRoom = -1;
  for (int i = 0; i < placesToChooseFrom; ++i) {
    const Vec3 point = area.GetRandomPoint();
    // Room is the distance to the nearest taken place: a candidate 1 and 3 m from two others has
    // 1, one at 2 and 2.5 m has 2 and wins. With none taken, the first candidate stays.
    float room = std::numeric_limits<float>::max();
    for (Vec3 other : taken) room = std::min(room, glm::distance(other, point));
    if (room > mostRoom) mostRoom = room, best = point;
  }
  return taken.emplace_back(best);
}

// ---- asleep

Task<> CrabSpawnArea::Begin() {
  co_await InSceneAssetManager::Instance()->LoadAssetHandle(spawnReference);
  // Tells only that the model is loaded; the crabs come after the fight begins, when numCrab may
  // have been changed by the design.
  isDoneInit = true;
  if (!co_await FightBegins()) co_return;
  std::vector<Vec3> beds;
  for (int i = 0; i < numCrab; ++i)
    if (!co_await PlaceCrab(TakePlace(*this, beds))) co_return;
  initialized = true;
  co_await Until([this] { return !IsAlive() || BattleController::instance->endGameByClearMonsters; });
  if (IsAlive()) Spawn();
}

Task<bool> CrabSpawnArea::PlaceCrab(Vec3 bed) {
  auto onRemove = [area = Ref<CrabSpawnArea>(this)](BaseMonster& dead) {
    // Clears away empty references along with the dead crab, so the loops in WakeCrabs meet only
    // crabs that live.
    if (area) std::erase_if(area->crabs, [&](const Ref<Crab>& crab) { return !crab || crab.Get() == &dead; });
  };
  BaseMonster* monster = co_await Bring(bed, onRemove);
  if (!monster) co_return false;
  // Throws if the unit is no Crab, so spawnReference must name one.
  auto& crab = dynamic_cast<Crab&>(*monster);
  crab.characterMovementController->SetEnabledController(false);
  crab.SetIsSleep(true);
  crab.PlaySleepAnimation();
  crabs.emplace_back(&crab);
  co_return true;
}

// ---- awake

void CrabSpawnArea::Spawn() {
  if (!std::exchange(hasWoken, true)) StartRoutine(WakeCrabs());
}

Routine CrabSpawnArea::WakeCrabs() {
  co_await Until([this] { return initialized; });
  for (const Ref<Crab>& crab : crabs) crab->WakeUp();
  co_await Seconds(timeDelayWakeUp);
  // A list of its own, so that the crabs keep apart when they land as they did asleep.
  std::vector<Vec3> landings;
  for (const Ref<Crab>& crab : crabs) {
    crab->SetNoticed(true);
    // The sleep flag falls only in the callback of the jump, which holds its own reference to the
    // crab.
    crab->Jump(TakePlace(*landingArea, landings), false, [crab] { crab->SetIsSleep(false); });
  }
}

/// While a stage loads, the squad isn't yet where it will land.
void CrabSpawnArea::OnContactStay(Collider& other) {
  if (hasWoken || !BattleController::IsGamePlaying()) return;
  const auto* hero = other.Get<BaseHeroController>();
  // A hero outside the battle's list does not wake them.
  if (hero && std::ranges::count(BattleController::ListHeroesAll(), hero, &Ref<BaseHeroController>::Get)) Spawn();
}

void CrabSpawnArea::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::N)) Spawn();
}

}  // namespace Varnholt
