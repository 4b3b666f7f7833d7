#include "game/gear/sets/tornado.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void Tornado::SetData(const Value& parameters) {
  GetHitEffect::SetData(parameters);
  Read(parameters, {"timeScale", "maxScale", "timeLive"});
}

bool Tornado::ActionOnGetHit(IDamageable*) {
  auto* tornado = Copy(manager->tornadoGearEffectAttacker, owner->Position(), Quat(1, 0, 0, 0),
                       manager->parentListObjectAttacker.Get());
  tornado->SetData(rateDmg, owner.Get(), nullptr);
  tornado->SetDataTornado(timeScale, maxScale, timeLive);
  return true;
}

// ---- the whirlwind

void TornadoGearEffectAttacker::SetDataTornado(float timeScale, float maxScale, float timeLive) {
  Tween::Scale(node, maxScale, timeScale);
  After("EndTornado", timeLive);
}

void TornadoGearEffectAttacker::OnStep() {
  if (owner) node->SetPosition(owner->Position());
}

void TornadoGearEffectAttacker::OnContactStay(Collider& other) {
  if (owner) owner->characterAttackLogic->CheckCollideShield(other, node->Position(), dictBlockedTargets, false);
}

void TornadoGearEffectAttacker::OnFrame() {
  AttackBox::OnFrame();
  node->Turn(rotationSpeed * Time::Frame());
}

void TornadoGearEffectAttacker::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  if (!owner) return;
  dmgAble.CheckTakeDamage(0, isSkill, false, owner.Get(), true, true);
  ShowImpactVFX(contactPoint, false);
  owner->characterAttackLogic->OnAttackOtherCharacter();
}

}  // namespace Varnholt
