/*
 * Moves a lobbed shell and deals its damage. Init copies what it needs from the tower and starts
 * the flight, OnFrame steps it under its own gravity, and touching the ground calls Burst and then
 * Destroy. Before Init it stays where it is.
 */
#include "game/buildings/towers/ballistic_shell.h"

#include "engine/base/log.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/towers/ballistic_tower.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/skills/vfx_indicators.h"

namespace Varnholt {

void BallisticShell::Init(BallisticTower& owner, Vec3 direction, Vec2 velocity, float gravity, float destroyTime,
                          MortalAOEIndicator* warningVfx) {
  tower = &owner, targetLayerMask = owner.targetLayerMask;
  _radius = owner.GetBuildingConfig().ConvertDamageRadius(), _damage = owner.GetBuildingConfig().attackDamage;
  _velocity = velocity, _gravity = gravity, _warningVfx = warningVfx;
  // A zero direction can't be faced; the shell then keeps the rotation it was copied with.
  if (direction != Vec3(0)) node->SetForward(direction);
  _isMoving = true;
  After("Destroy", destroyTime);
}

void BallisticShell::OnFrame() {
  if (!_isMoving) return;
  if (BattleController::IsNewEndGame()) return BallisticShell::Destroy();  // without what its kind would leave behind
  const float seconds = Time::Frame();
  _velocity.y -= _gravity * seconds;
  Vec3 next = node->Position() + (node->Forward() * _velocity.x + up * _velocity.y) * seconds;
  // Keeps a long frame from carrying it below height 0.
  next.y = std::max(next.y, 0.0f);
  node->SetPosition(next);
}

void BallisticShell::OnContactEnter(Collider& other) {
  static const Tag ground = "Ground";
  Log("Cannon ball trigger with: " + other.node->tag.Name());
  // IsAlive keeps a further contact from bursting it again after Destroy.
  if (other.node->tag != ground || !IsAlive()) return;
  Burst();
  Destroy();
}

void BallisticShell::Destroy() {
  // The mark has been the shell's since Init, so it has to go with it.
  if (_warningVfx) Engine::Destroy(_warningVfx->node);
  Engine::Destroy(node);
}

void BallisticShell::HurtCharacters() const {
  for (Collider* body : PhysicsHelper::SphereCast(node->Position(), _radius, targetLayerMask))
    if (auto* victim = body->Get<BaseCharacterController>()) Hurt(*victim);
}

void BallisticShell::Hurt(IDamageable& victim) const {
  victim.CheckTakeDamage(_damage, true, false, tower.Get());
  // Only hits on heroes are tallied, with the full _damage whatever the victim made of it.
  if (BattleController::instance && dynamic_cast<BaseHeroController*>(&victim))
    BattleController::instance->AddDmgTowerToList(BallisticTower::heavyMotal, _damage);
}

}  // namespace Varnholt
