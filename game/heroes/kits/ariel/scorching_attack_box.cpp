/*
 * Narrows the ray's hits to those that IsCovered does not rule out, and holds one kind of ray in a
 * fixed direction.
 */
#include "game/heroes/kits/ariel/scorching_attack_box.h"

namespace Varnholt {

bool ScorchingAttackBox::CheckHitCondition(Collider& other, IDamageable*& dmgAble) {
  return RayAttackBox::CheckHitCondition(other, dmgAble) && !IsCovered(dmgAble);
}

void XrayAttackBox::SetDirection(Vec3 direction) {
  dir = direction;
  isRotate = true;
  node->SetForward(dir);
}

void XrayAttackBox::OnLate() {
  if (isRotate) node->SetForward(dir);
  ScorchingAttackBox::OnLate();
}

}  // namespace Varnholt
