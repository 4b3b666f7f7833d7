/*
 * Lets an arrow spawn further arrows from the pool where it ends, turned about the vertical axis
 * from its own rotation. The follow settings decide how many there are and at which angles, and
 * Explore spawns them before the base ends the flight.
 */
#include "game/combat/projectiles/spread_arrow_attack_box.h"

#include "game/combat/pools/prefab_pool_spawner.h"

namespace Varnholt {

void SpreadArrowAttackBox::SetFollow(float rateDmg, int countSpawn, float angle) {
  countSpawnMore = countSpawn;
  rateDmgSpawnMore = rateDmg;
  angleSpawn = angle;
  triggerType = SpreadTriggerType::HitTarget;
}

void SpreadArrowAttackBox::SetFollowByDistance(float rateDmg, int countSpawn, float angle, float distance) {
  SetFollow(rateDmg, countSpawn, angle);
  // Must follow SetFollow, which sets the other trigger. The speed must already be set, because
  // the distance below is counted at the present speed.
  triggerType = SpreadTriggerType::MaxDistance;
  SetMaxDistanceMove(distance);
}

void SpreadArrowAttackBox::Explore() {
  if (!std::exchange(hasExplored, true)) SpawnMoreTime();
  ArrowAttackBox::Explore();
}

void SpreadArrowAttackBox::SpawnMoreTime() {
  if (!PrefabPoolSpawner::instance) return;
  for (const float angle : CalculateSpreadDirections()) {
    const Quat rotation = glm::angleAxis(glm::radians(angle), Vec3(0, 1, 0)) * node->Rotation();
    ArrowAttackBox* arrow = PrefabPoolSpawner::instance->Spawn(arrowSpawnMore, node->Position(), rotation);
    if (!arrow) return;
    arrow->SetData(rateDmgSpawnMore, owner.Get(), nullptr);
    arrow->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
    // Comes before the distance limit, which is reckoned from this speed.
    arrow->SetMove(speed);
    if (maxDistanceMove > 0) arrow->SetMaxDistanceMove(maxDistanceMove);
    arrow->targetSkip = targetSkip;
  }
}

std::vector<float> SpreadArrowAttackBox::CalculateSpreadDirections() const {
  if (countSpawnMore == 1) return {0};
  std::vector<float> angles;
  if (starShape || countSpawnMore % 2 == 0) {
    // Four give 90, 180, 270 and 360 degrees; a count of 0 gives none.
    for (int i = 0; i < countSpawnMore; ++i) angles.push_back(360.f / float(countSpawnMore) * float(i) + 90);
    return angles;
  }
  angles.push_back(0);
  // Five at 15 degrees give 0, 15, -15, 30 and -30.
  for (int i = 1; i <= countSpawnMore / 2; ++i)
    angles.insert(angles.end(), {angleSpawn * float(i), -angleSpawn * float(i)});
  return angles;
}

}  // namespace Varnholt
