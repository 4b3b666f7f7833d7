/*
 * A damage area that takes only characters, marks its damage as damage over time and sets a speed
 * factor on those inside, again in every frame.
 */
#include "game/combat/attacks/poison_puddle.h"

#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

void PoisonPuddle::SetData(float rate, BaseCharacterController* character, float tickInterval) {
  ContinuousAttackBox::SetData(rate, character, tickInterval);
  damageData.isDamageOverTime = true;
}

bool PoisonPuddle::CheckHitCondition(Collider& other, IDamageable*& dmgAble) {
  // Interact counts on the controller being there, so whatever lacks one is refused here.
  return ContinuousAttackBox::CheckHitCondition(other, dmgAble) && other.Get<BaseCharacterController>();
}

void PoisonPuddle::Interact(IDamageable& dmgAble) {
  ContinuousAttackBox::Interact(dmgAble);
  if (Node* body = dmgAble.Transform()) body->Get<BaseCharacterController>()->SetMoveEffectMultiplier(slowDownSpeed);
}

}  // namespace Varnholt
