#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

ENUM(SpreadTriggerType, HitTarget, MaxDistance)

/// Splits where it ends, once a flight.
class SpreadArrowAttackBox : public ArrowAttackBox {
public:
  // Before every flight: what splits from it, and how far apart, in degrees.
  void SetFollow(float rateDmg, int countSpawn, float angle);
  /// It ends after that distance.
  void SetFollowByDistance(float rateDmg, int countSpawn, float angle, float distance);
  void Explore() override;

private:
  void SpawnMoreTime();
  /// An odd count is a fan around the way that it flew; an even one is a ring.
  std::vector<float> CalculateSpreadDirections() const;

  Ref<ArrowAttackBox> arrowSpawnMore;
  int countSpawnMore = 3;
  float rateDmgSpawnMore = 0.33f, angleSpawn = 0;
  SpreadTriggerType triggerType = SpreadTriggerType::HitTarget;
  bool starShape = false;  // a ring in any case
  FIELDS(SpreadArrowAttackBox, arrowSpawnMore, countSpawnMore, rateDmgSpawnMore, angleSpawn, triggerType, starShape)
};

}  // namespace Varnholt
