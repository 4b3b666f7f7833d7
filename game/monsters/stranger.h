#pragma once
#include "game/monsters/dynamic_range_monster.h"

namespace Varnholt {

/// May open with one thrown axe; after that it fights hand to hand for the rest of its life.
class Stranger : public DynamicRangeMonster {
public:
  void OnTriggerRangeAttacked();

protected:
  void OnCharacterStatsLoaded() override;
  void PlayRangeAttackAnimation() override;

private:
  float rateThrowAxe = 0.3f;
  FIELDS(Stranger, rateThrowAxe)
  METHODS(Stranger, OnTriggerRangeAttacked)

  int rangeAttackTime = 0;      // axes that it may throw
  int cooldownRangeAttack = 0;  // and has thrown
};

}  // namespace Varnholt
