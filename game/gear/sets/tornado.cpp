/*
 * Raises a whirlwind when the hero is hit, whoever did it. The copy grows to its size, takes the
 * owner's place at each step, and destroys itself after timeLive. Contacts go through the owner's
 * shield check, and OnHitTarget pushes monsters away instead of hurting them.
 */
#include "game/gear/sets/tornado.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"
#include "game/gear/sets/gear_sub_effect_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

constexpr float pushDistance = 0.5f, pushTime = 0.12f;  // metres and seconds, again and again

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
  // The string names the method, so the two must be renamed together.
  After("EndTornado", timeLive);
}

void TornadoGearEffectAttacker::OnStep() {
  // If the owner is gone, it stays where it was last until its time is up.
  if (owner) node->SetPosition(owner->Position());
}

void TornadoGearEffectAttacker::OnContactStay(Collider& other) {
  if (owner) owner->characterAttackLogic->CheckCollideShield(other, node->Position(), dictBlockedTargets, false);
}

void TornadoGearEffectAttacker::OnFrame() {
  AttackBox::OnFrame();
  // Scaled by the frame's time, so the pace does not hang on the frame rate: 100 degrees a second
  // make 2 in a frame of 0.02 seconds.
  node->Turn(rotationSpeed * Time::Frame());
}

/// No hit, which many monsters answer.
void TornadoGearEffectAttacker::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool) {
  const auto* monster = dynamic_cast<BaseMonster*>(&dmgAble);
  if (!monster || monster->IsDead() || monster->IsPlaced() || !monster->CanBePushed()) return;
  const Vec3 away = Flat(monster->Position() - node->Position());
  monster->knockbackComponent->ApplyKnockBack(away, pushDistance, pushTime);
  ShowImpactVFX(contactPoint, false);
}

}  // namespace Varnholt
