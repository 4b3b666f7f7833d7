/*
 * Gives the dancer's skills a typed way to their owner, a readiness test that ends in a roll, and
 * a fan of directions for throws.
 */
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

namespace Varnholt {

BladeDancerController& BladeDancerSkill::Dancer() const { return dynamic_cast<BladeDancerController&>(*baseHeroOwner); }

// The roll comes last, so a locked, blocked or cooling skill draws no random number.
bool BladeDancerSkill::IsReadyAndLucky(float chance) const {
  return !IsLocked() && !BattleController::IsBlockUsingSkillAfterChooseCard() && timeCooldownCounter <= 0 &&
         engineRandom.Chance(chance);
}

// The middle way is always among them: 3 ways at 30 degrees are -30, 0 and 30, and a count of 1
// gives `direction` alone.
std::vector<Quat> BladeDancerSkill::Fan(Vec3 direction, int count, float degrees) {
  std::vector<Quat> ways;
  for (int i = -(count / 2); i <= count / 2; ++i)
    ways.push_back(LookRotation(direction) * FromDegrees({0, float(i) * degrees, 0}));
  return ways;
}

}  // namespace Varnholt
