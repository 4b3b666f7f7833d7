/*
 * Fires numAttack volleys, each a full pass through the charge, swing and cast of the base class.
 * CastAttackPhase shoots along the curves and counts the volley; then IENextAttack waits and calls
 * UseSkill again, or EndSkill finishes. The count in numAttacked therefore outlives a single use,
 * and is cleared by EndSkill or PutAway.
 */
#include "game/monsters/skills/base_4_phase_repeated_skill.h"

#include "game/battle/battle_controller.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/core/motion/curves/bezier_curve.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void Base4PhaseRepeatedSkill::ResetForReuse() {
  Base4PhaseMonsterSkill::ResetForReuse();
  // Clears the count and flags, so a reused monster doesn't begin in the middle of an old series.
  PutAway();
}

void Base4PhaseRepeatedSkill::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  isCharging = isWaitingForNextAttack = false;
  numAttacked = 0;
}

void Base4PhaseRepeatedSkill::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (isCharging) FaceTarget();
}

void Base4PhaseRepeatedSkill::ChargingPhase() {
  FaceTarget();
  Base4PhaseMonsterSkill::ChargingPhase();
  PlayStartSkillAnimation();
  ShowChargingVFX();
  // Stays on through the swing and the pause between volleys, since it is cleared by EndSkill or
  // PutAway and not by the cast. OnFrame keeps turning the monster all that while.
  isCharging = true;
  StandFast();
}

void Base4PhaseRepeatedSkill::PlayStartSkillAnimation() {
  if (auto* clips = AnimatorController())
    clips->PlayStartSkillAnimation(startAnimation, chargeAnimation, customTimeStartAnim);
}

void Base4PhaseRepeatedSkill::PlayEndSkillAnimation() {
  if (auto* clips = AnimatorController()) clips->PlayAnimation(atkAnimation);
}

void Base4PhaseRepeatedSkill::EnterSkillPhase() {
  PlayEndSkillAnimation();
  Base4PhaseMonsterSkill::EnterSkillPhase();
}

// With numAttack 3 the counts 1 and 2 start another wait and 3 ends the skill; with 1 it ends
// after the first volley. Leave isAutoCallEndPhase off, as EndSkill does the ending, and one after
// each cast could free the monster between volleys.
void Base4PhaseRepeatedSkill::CastAttackPhase() {
  for (const Ref<BezierCurve>& curve : curves) Shoot(*curve);
  RemoveIndicator();
  monster->ReleaseMovement();
  if (++numAttacked < numAttack && BattleController::IsGamePlaying())
    StartRoutine(IENextAttack());
  else
    EndSkill();
}

void Base4PhaseRepeatedSkill::Shoot(const BezierCurve& curve) {
  auto* shot = Copy(*projectilePrefab->node, node->Position(), Quat(1, 0, 0, 0))->Get<BezierAttackBox>();
  // Throws when the skill has no data, so SetData or content must have given it some.
  shot->SetData(skillData.value().rateDamage, monster.Get(), nullptr);
  shot->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  // The last point is where the shot lands, so a curve has to yield at least one.
  const std::vector<Vec3> points = curve.ProjectPoints();
  shot->SetTarget(nullptr, points.back(), skillData->timeActiveSkill, {points}, nullptr);
  // The mark gets the same time as the shot. It isn't stored, so the RemoveIndicator that follows
  // in the cast leaves it in place.
  if (landingRadius > 0)
    AOEIndicatorHelper::InstantiateAOEIndicator(Flat(points.back()), Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                landingRadius, 1, skillData->timeActiveSkill);
}

// This wait isn't covered by the phases handle; BreakOff ends it by stopping all routines.
Routine Base4PhaseRepeatedSkill::IENextAttack() {
  isWaitingForNextAttack = true;
  co_await Seconds(intervalBetweenAttack);
  isWaitingForNextAttack = false;
  UseSkill();
}

void Base4PhaseRepeatedSkill::EndSkill() {
  isCharging = false;
  numAttacked = 0;
  ReturnIdleAfterSkill();
}

}  // namespace Varnholt
