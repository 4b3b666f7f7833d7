/*
 * Hurts the targets in a sphere around a bomber. The damage is worked out once before the loop, so
 * all of them are dealt the same; bodies without the bomber's target tag are skipped.
 */
#include "game/monsters/kaboones/blast.h"

#include "engine/physics/physics.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void BlastAround(BaseMonster& bomber, float range) {
  bool isCrit = false;
  const float damage = bomber.GetFinalDamage(1, true, isCrit);
  for (Collider* body : OverlapSphere(bomber.Position(), range, LayerMask{"Player"}))
    if (auto* hero = body->node->tag == bomber.characterAttackLogic->targetTag ? body->Get<IDamageable>() : nullptr)
      hero->CheckTakeDamage(damage, true, false, &bomber);
}

}  // namespace Varnholt
