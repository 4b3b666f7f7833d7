/*
 * Runs the boss forward in a straight line behind an armed attack box. The charging phase fixes
 * the direction and marks the lane, the skill phase arms the box and starts the dash, and OnFrame
 * moves him until the timer fires or the ground ends. Both ways out meet in EndDash, and PutAway
 * undoes the dash. SetData must have run first, because the knockback it builds is handed to the
 * box at the start of the dash.
 */
#include "game/bosses/sand_blader/shield_charge_skill.h"

#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/bosses/sand_blader/sand_blader_boss.h"
#include "game/combat/attacks/attack_box.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"

namespace Varnholt {

// How far from the next position NearestGround may look for ground before the charge counts as
// having reached an edge.
constexpr float chargeStaysOnGround = 0.5f;

void ShieldChargeSkill::SetData(const SkillData& data) {
  Base4PhaseMonsterSkill::SetData(data);
  AttackData* push = NewAsset<AttackData>();
  push->effect = SkillEffect::Knockback;
  push->knockbackDistance = data.ConvertKnockbackDistance();
  push->duration = data.effectDuration;
  skillData->attackData = push;
}

bool ShieldChargeSkill::IsSkillReady() const {
  return !SandBladerBossOf(*this).IsThrowingShield() && Base4PhaseMonsterSkill::IsSkillReady();
}

void ShieldChargeSkill::UseSkill() {
  monster->Idle();
  Base4PhaseMonsterSkill::UseSkill();
}

void ShieldChargeSkill::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  ShowChargingVFX();
  FaceTarget();
  StandFast();
  _attackDir = node->Forward();
  // At a speed of 10 for 0.5 seconds the way is 5; with a radius of 1 the mark becomes 7 long.
  const float way = skillData->movementSpeedExtra * skillData->timeActiveSkill;
  Announce(AOEIndicatorType::LONG, radius, way + 2 * radius);  // the shield runs ahead of him
  SandBladerBossOf(*this).AnimatorControl().PlayShieldChargeStart();
}

void ShieldChargeSkill::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  SandBladerBossOf(*this).AnimatorControl().PlayShieldChargeRun();
  Show(dashVFX, true);
  attackBox->SetData(skillData->rateDamage, monster.Get(), skillData->attackData);
  attackBox->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  attackBox->node->SetActive(true);
  _isDashing = true;
  // The call goes by name, so the string here, the one in CancelCalls and the entry in METHODS
  // must change together.
  After("EndDash", skillData->timeActiveSkill);
}

void ShieldChargeSkill::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (!_isDashing) return;
  // The direction is the one stored while charging, so a target that moves aside isn't followed.
  const Vec3 next = monster->Position() + _attackDir * skillData->movementSpeedExtra * Time::Frame();
  if (!NearestGround(next, chargeStaysOnGround)) return EndDash();
  monster->node->SetPosition(next);
}

void ShieldChargeSkill::EndDash() {
  if (monster->IsDead()) return;
  EndSkill();
  SandBladerBossOf(*this).AnimatorControl().PlayShieldChargeEnd();
}

void ShieldChargeSkill::EndSkill() {
  PutAway();
  monster->ReleaseMovement();
  ReturnIdleAfterSkill();
}

void ShieldChargeSkill::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // When the ground ended the dash early, the timed call is still pending and would end a later
  // dash too soon.
  CancelCalls("EndDash");
  // The dash sets positions without fitting them to the ground, so he is put back on it here, and
  // just once however often this runs.
  if (std::exchange(_isDashing, false)) monster->StepOntoGround();
  attackBox->node->SetActive(false);
  Show(dashVFX, false);
}

}  // namespace Varnholt
