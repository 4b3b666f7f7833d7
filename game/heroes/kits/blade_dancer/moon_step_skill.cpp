/*
 * Turns an evasion buff on after a short cast and off again after `buffDuration`. The getters in
 * the header grant evasion and thrown blades only while `isActive` is set. A new cast first stops
 * a pending one and ends a running buff, so two never overlap. Every buff ends through
 * EndUsingSkill, which also resets the cooldown.
 */
#include "game/heroes/kits/blade_dancer/moon_step_skill.h"

#include "game/core/motion/follow_target.h"
#include "game/heroes/kits/blade_dancer/blade_dance_moon_step_mythic.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void MoonStepSkill::OnStart() {
  // Once detached, the smoke no longer goes when the dancer's node does, so OnDestroy has to
  // destroy it.
  if (smokeBuffTeamVFX) smokeBuffTeamVFX->node->SetParent(nullptr);
}

void MoonStepSkill::OnDestroy() {
  if (smokeBuffTeamVFX) Destroy(smokeBuffTeamVFX->node);
}

void MoonStepSkill::SetData(float duration, float evasionRate) {
  buffEvasion = evasionRate;
  buffDuration = duration;
}

void MoonStepSkill::EnableBuff(float, float duration) {
  enableBuff = true;
  buffDuration = duration;
}

void MoonStepSkill::UseSkill() {
  // This catches a cast still waiting for its release; the next line catches one whose buff
  // already runs.
  casting.Stop();
  if (isActive) EndUsingSkill();
  BladeDancerSkill::UseSkill();
  casting = StartRoutine(UseSkillCoroutine());
}

Routine MoonStepSkill::UseSkillCoroutine() {
  baseHeroOwner->PlaySkillAnim("Boomerang Blades");
  co_await Seconds(timeEnableAttackCollider);

  isActive = true;
  if (activateVfx) activateVfx->SetActive(true);
  baseHeroOwner->SetIsAttacking(false);
  if (isUnlockedMythicLevel) ShareWithTheTeam();
  // The call is made by name, and EndUsingSkill cancels it with the same string, so the two must
  // stay alike.
  After("EndUsingSkill", buffDuration);
}

void MoonStepSkill::ShareWithTheTeam() {
  if (const auto& squad = CharacterGroupController::instance; squad && smokeBuffTeamVFX) {
    smokeBuffTeamVFX->target = squad->node;
    smokeBuffTeamVFX->node->SetPosition(squad->node->Position());
    smokeBuffTeamVFX->node->SetActive(true);
  }
  zone = Copy(moonStepMythic, node->Position(), Quat(1, 0, 0, 0), EnvironmentRoot());
  zone->SetData(*baseHeroOwner, rangeMythic, buffDuration);
}

void MoonStepSkill::EndUsingSkill() {
  // When a new cast ends the buff early, the timed call is still pending and would cut the next
  // buff short.
  CancelCalls("EndUsingSkill");
  isActive = false;
  if (activateVfx) activateVfx->SetActive(false);
  if (smokeBuffTeamVFX) smokeBuffTeamVFX->node->SetActive(false);
  if (zone) zone->AutoDestroy();
  ResetCooldown();
}

}  // namespace Varnholt
