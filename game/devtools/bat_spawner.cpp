/*
 * Spawns bats in a ring around the squad's leader at a key press, and remembers them so that Reset
 * can destroy them. Bats come one at a time: each is awaited, placed, set up and stored before the
 * next is asked for. The loop ends early once the spawner or the leader is missing.
 */
#include "game/devtools/bat_spawner.h"

#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float angleOffset = 10;  // degrees to either side

static BaseHeroController* Leader() {
  return CharacterGroupController::instance ? CharacterGroupController::instance->Leader() : nullptr;
}

void BatSpawner::OnFrame() {
  if (WasKeyPressed(Key::N)) SpawnBats();
}

Task<> BatSpawner::SpawnBats() {
  for (int i = 0; i < batCount && EnemySpawner::instance && Leader(); ++i) {
    float angle = engineRandom.Float(0, 360);
    angle = (angle + engineRandom.Float(-angleOffset, angleOffset)) * toRadians;
    // Taken before the wait, so the bat lands around where the leader stood then: 90 degrees and a
    // radius of 3 give a place 3 along z.
    Vec3 middle = Leader()->Position();
    Vec3 place = middle + Vec3(std::cos(angle), 0, std::sin(angle)) * engineRandom.Float(minRadius, maxRadius);
    auto* bat = (co_await EnemySpawner::instance->SpawnEnemy(batPrefab.Key(), true))->Get<BaseMonster>();
    // During the wait this component or the leader may have gone; the bat is then handed back
    // instead of staying in the scene half set up.
    if (!IsAlive() || !Leader()) co_return EnemySpawner::instance->DespawnEnemy(batPrefab.Key(), *bat->node);
    bat->InitOnSpawn(place, Quat(1, 0, 0, 0));
    bat->Init(false, 1, nullptr, nullptr, &CharacterGroupController::instance->ListHeroesAll(), true, nullptr);
    bat->characterStasController->SetCustomMoveSpeed(batSpeed);
    bat->LookAt(middle);
    bats.push_back(bat->node);
  }
}

void BatSpawner::Reset() {
  for (; !bats.empty(); bats.pop_back()) Destroy(bats.back());
}

}  // namespace Varnholt
