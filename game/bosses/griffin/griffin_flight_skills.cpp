/*
 * Drives the griffin's three moves between ground and air by passing each phase of a skill on to
 * its controller, which does the actual moving. In the swoop and the waking, charging starts the
 * controller's part, the enter phase picks the spot to rush to, and the cast phase lands the
 * griffin before checking for hits around the node.
 */
#include "game/bosses/griffin/griffin_flight_skills.h"

#include "game/bosses/griffin/griffin_controller.h"

namespace Varnholt {

// ---- up

void WingsOfFreedomSkill::UseSkill() {
  BaseGriffinSkill::UseSkill();
  Griffin().UseWingsOfFreedom(skillData.value().rateBonusHp, timeFrameAttack, timeCharging);
}

// ---- down

bool AirAttackSkill::IsSkillReady() const {
  return BaseGriffinSkill::IsSkillReady() && Griffin().IsInFlyMode() && Griffin().IsFlying();
}

void AirAttackSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  Griffin().AirAttack();
}

void AirAttackSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  // The target is read only now, after the charge, so walking away during the warning moves the
  // landing place too.
  RushDown(monster->HasTarget() ? monster->TargetAttack()->Position() : SquadPosition());
}

void AirAttackSkill::CastAttackPhase() {
  const SkillData& data = skillData.value();
  Griffin().LandingAfterAirAttack(data.timeActiveSkill);
  SphereCheck(node->Position(), data.ConvertDamageRadius());
}

// ---- out of the house

bool GriffinAppearSkill::IsSkillReady() const { return Griffin().isSleeping; }

void GriffinAppearSkill::ChargingPhase() {
  BaseGriffinSkill::ChargingPhase();
  Griffin().Appear();
}

void GriffinAppearSkill::EnterSkillPhase() {
  BaseGriffinSkill::EnterSkillPhase();
  RushDown(HeroesCenter());
}

void GriffinAppearSkill::CastAttackPhase() {
  Griffin().LandingAfterAppear();
  SphereCheck(node->Position(), skillData.value().ConvertDamageRadius());
}

}  // namespace Varnholt
