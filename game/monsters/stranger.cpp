/*
 * Rolls whether the monster has an axe when its stats load, then counts throws through the range
 * attack event until that axe is spent.
 */
#include "game/monsters/stranger.h"

#include "engine/random/random.h"
#include "game/monsters/animation/plain_drivers.h"

namespace Varnholt {

void Stranger::OnCharacterStatsLoaded() {
  DynamicRangeMonster::OnCharacterStatsLoaded();
  rangeAttackTime = engineRandom.Chance(rateThrowAxe) ? 1 : 0;
  cooldownRangeAttack = 0;
  SwitchRangeAttack(rangeAttackTime == 0);
  // Assigned rather than added, so loading the stats again doesn't count a throw twice.
  if (rangeAttackTime > 0) onRangeAttacked.calls = {{this, "OnTriggerRangeAttacked", ""}};
}

void Stranger::OnTriggerRangeAttacked() {
  // With one axe, the first report gives 1 >= 1 and switches at once.
  if (++cooldownRangeAttack >= rangeAttackTime) SwitchRangeAttack(true);
}

void Stranger::PlayRangeAttackAnimation() {
  if (auto* clips = Get<StrangerInstancedAnimationController>()) clips->PlayThownAxeAnimation();
}

}  // namespace Varnholt
