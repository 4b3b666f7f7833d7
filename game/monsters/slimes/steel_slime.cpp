/*
 * Ties the skills of the heavy slime to its life: the charge and the normal attack are ready from
 * the spawn on, the stomp's range follows its size, and the charge is told of its death. Its
 * normal attack hits whatever can be damaged in a sphere around it, not just its target.
 */
#include "game/monsters/slimes/steel_slime.h"

#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/skills/monster_charge_skill.h"
#include "game/monsters/skills/normal_attack_skills.h"
#include "game/monsters/slimes/steel_slime_stomp_skill.h"

namespace Varnholt {

void SteelSlime::InitOnSpawn(Vec3 position, Quat rotation) {
  BaseSlimeController::InitOnSpawn(position, rotation);
  chargeSkill->InstantReady();
  normalAttackSkill->InstantReady();
}

void SteelSlime::InitAttackRange() {
  BaseSlimeController::InitAttackRange();
  if (isScaleAttackRange) tombSkill->ScaleRange(slimeSizeConfig->GetScaleAttackRange(size));
}

// The base class's frame, with its usual behaviour, is skipped during an attack or under manual
// control.
void SteelSlime::OnFrame() { isManualControl || IsAttacking() ? ListenToDeveloper() : BaseSlimeController::OnFrame(); }

void SteelSlime::LogicOnAttackFrame() {
  if (IsAttackBrokenOff()) return;
  if (attackVFX) ShowAnew(*attackVFX);
  PlayAttackSound();
  for (Collider* near : PhysicsHelper::SphereCast(Position(), aoeRadius, characterAttackLogic->targetLayerMask))
    if (near->Get<IDamageable>()) characterAttackLogic->CauseNormalAttack(*near->node, 1);
}

void SteelSlime::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  // During a charge the base is not called, so a hit neither stops the slime nor knocks it back.
  if (!chargeSkill->isActing) BaseSlimeController::GetStopHit(attacker, applyKnockBack);
}

void SteelSlime::Dead(DeathType deathType) {
  BaseSlimeController::Dead(deathType);
  chargeSkill->OnDie();
}

}  // namespace Varnholt
