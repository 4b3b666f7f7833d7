/*
 * Breaks off the inherited charge as soon as a frame finds the monster frozen.
 */
#include "game/bosses/rhino/rhino_normal_attack_skill.h"

#include "game/monsters/base_monster.h"

namespace Varnholt {

void RhinoNormalAttackSkill::OnFrame() {
  RhinoChargeAttack::OnFrame();
  if (IsCharging() && monster->IsFrozen()) BreakOff();
}

}  // namespace Varnholt
