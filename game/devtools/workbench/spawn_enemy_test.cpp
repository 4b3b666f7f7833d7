/*
 * Copies two templates to random places and has itself called again by name, until the count is
 * too high. It goes up by pairs and 16 still passes, so from 0 it ends at 18.
 */
#include "game/devtools/workbench/spawn_enemy_test.h"

#include "engine/random/random.h"

namespace Varnholt {

constexpr int fullCrowd = 16;
constexpr float secondsBetween = 3;
constexpr float reach = 10.5f, reachOfRanged = 20.5f;  // metres from the middle

static void Send(const Ref<Node>& model, float mostX) {
  const float x = engineRandom.Float(-reach, mostX), z = engineRandom.Float(-reach, reach);
  Copy(*model, {x, 0, z}, Quat(1, 0, 0, 0));
}

void SpawnEnemyTest::SpawnEnemy() {
  if (count > fullCrowd) return;
  Send(melee, reach);
  Send(ranged, reachOfRanged);
  count += 2;
  After("SpawnEnemy", secondsBetween);
}

}  // namespace Varnholt
