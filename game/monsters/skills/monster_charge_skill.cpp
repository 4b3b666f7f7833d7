/*
 * Runs a charge in two stages: a wind-up that fixes the direction and may mark the way, then a
 * dash that moves the monster on each frame. The dash ends by whichever comes first, damage dealt
 * by the attack box or the delayed EndDash call. PutAway then clears the flags, the box and the
 * effect, and brings the monster back onto the ground.
 */
#include "game/monsters/skills/monster_charge_skill.h"

#include "engine/time/clock.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/ground_within_reach.h"

namespace Varnholt {

bool MonsterChargeSkill::IsSkillReady() const {
  return Base4PhaseMonsterSkill::IsSkillReady() && monster->HasTarget() &&
         monster->characterAttackLogic->DistanceToTarget() > meeleDistance;
}

void MonsterChargeSkill::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  isActing = true;
  ShowChargingVFX();
  FaceTarget();
  // The direction is taken once, here, so the dash doesn't follow a target that steps aside. A
  // mark is as long as the dash can get: speed times time, 10 * 1 = 10 units by default.
  attackDir = node->Forward();
  if (radius > 0) Announce(AOEIndicatorType::LONG, radius, dashSpeed * timeDash);
  if (AnimatorController()) StartRoutine(LoopWindUp());
}

Routine MonsterChargeSkill::LoopWindUp() {
  AnimatorController()->PlayStartCharge();
  co_await Seconds(timeStartChargeAnim);
  // During the wait the dash may have begun or the skill been put away, and the loop must not
  // replace the clip that plays by then.
  if (isActing && !isDashing) AnimatorController()->PlayStartChargeLoop();
}

void MonsterChargeSkill::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  if (auto* clips = AnimatorController()) clips->PlayDashLoop();
  Show(dashVFX, true);
  isDashing = true;
  dashFrom = monster->Position();
  attackBox->SetData(rateDmg, monster.Get(), customAttackData);
  attackBox->node->SetActive(true);
  After("EndDash", timeDash);
}

void MonsterChargeSkill::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (!isDashing) return;
  if (!attackBox->hasCastDamage)
    return monster->node->SetPosition(monster->Position() + attackDir * dashSpeed * Time::Frame());
  if (impactVfxPrefab && impactVfxPrefab->GetInParents<BaseMonster>())
    ShowAnew(*impactVfxPrefab);
  else
    VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, attackBox->node->Position());
  EndDash();
}

void MonsterChargeSkill::EndDash() {
  if (monster->IsDead()) return;
  PutAway();
  if (auto* clips = AnimatorController()) clips->PlayDashEnd();
  ReturnIdleDelay(delayReturnIdleAfterSkill);
}

void MonsterChargeSkill::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  CancelCalls("EndDash");
  // PutAway also runs when no dash was under way, and then the monster must stay where it is. This
  // has to be asked before the flags are cleared.
  if (isDashing) ReturnToGround();
  isActing = isDashing = false;
  attackBox->node->SetActive(false);
  Show(dashVFX, false);
  if (monster->IsDead()) InstantReady();
}

/// It stays beyond a barrier only where the squad can reach it: its land would never be cleared.
void MonsterChargeSkill::ReturnToGround() {
  monster->StepOntoGround();
  const Vec3 place = monster->Position();
  // If the ground within the squad's reach is further than besideGround from this place, the
  // monster is set on ground within reach of where its dash began.
  if (glm::distance(GroundWithinReach(SquadPosition(), place), place) > besideGround)
    monster->node->SetPosition(GroundWithinReach(dashFrom, place));
}

void MonsterChargeSkill::OnDie() {
  PutAway();
  InstantReady();
}

void MonsterChargeSkill::ResetForReuse() {
  Base4PhaseMonsterSkill::ResetForReuse();
  isActing = isDashing = false;
}

}  // namespace Varnholt
