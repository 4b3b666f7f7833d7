/*
 * Carries out the normal attack by passing the range check and the blow to the hero.
 */
#include "game/heroes/skills/skill.h"

#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

bool NormalAttackSkill::CanTargetUnit() { return hero.HasTargetWithinAttackRange(hero.GetAttackRange(), attackType); }

void NormalAttackSkill::UseSkill() { hero.NormalAttack(); }

}  // namespace Varnholt
