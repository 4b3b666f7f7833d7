/*
 * Ends a bubble with an effect, then damages and stuns what it finds on its own layers; once the
 * stage is ending, only the effect remains.
 */
#include "game/monsters/crabs/crab_captain_bubble_attack.h"

#include "engine/physics/physics.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"

namespace Varnholt {

void CrabCaptainBubbleAttack::Explore() {
  ArrowAttackBox::Explore();
  if (!explosionVFX) return;
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
  if (owner && !BattleController::IsNewEndGame()) SphereCheck(node->Position(), rangeExplosion);
}

void CrabCaptainBubbleAttack::SphereCheck(Vec3 center, float radius) {
  HitTargets(OverlapSphere(center, radius, layerAttack));
}

// Relies on an existing `owner`, which `Explore` has checked; a new caller must do so too.
void CrabCaptainBubbleAttack::HitTargets(std::span<Collider* const> colliders) {
  for (Collider* body : colliders) {
    auto* target = body->Get<IDamageable>();
    if (!target) continue;
    bool isCrit = false;
    const float damage = owner->GetFinalDamage(rateDmg, true, isCrit);
    target->CheckTakeDamage(damage, true, isCrit, owner.Get());
    // Only a body with a character controller is stunned; other targets just take the damage.
    if (auto* character = body->Get<BaseCharacterController>()) character->Stun(stunTime);
    ShowImpactVFX(target->Position(), isCrit);
    CamShakeManager::ShakeCamera(CamShakePower::MEDIUM);
  }
}

}  // namespace Varnholt
