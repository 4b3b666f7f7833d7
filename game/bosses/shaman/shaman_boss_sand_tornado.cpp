/*
 * Sends out volleys along curves that hang on the indicator, and keeps the indicator's rotation in
 * heading, apart from the boss's own. The first charge takes heading from the boss, OnFrame turns
 * it on while the next volley is awaited, and later charges go on from there. EndSkill and PutAway
 * both hide the indicator.
 */
#include "game/bosses/shaman/shaman_boss_sand_tornado.h"

#include "engine/time/clock.h"
#include "game/bosses/shaman/shaman_animator_controller.h"
#include "game/bosses/shaman/shaman_boss.h"
#include "game/core/motion/curves/bezier_curve.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float turnBetweenVolleys = 20;  // degrees

static ShamanAnimatorController& ClipsOf(const BaseSimpleMonsterSkill& skill) {
  return static_cast<ShamanBoss&>(*skill.monster).AnimatorControl();
}

void ShamanBossSandTornado::Configure(const Value& params) {
  Base4PhaseRepeatedSkill::Configure(params);
  skillData.value().rateDamage = SkillConfigExtensions::RateDmg(params);
  numAttack = SkillConfigExtensions::Count(params, "numAttack", 4);
  TakeChargeTime();
}

void ShamanBossSandTornado::OnFrame() {
  Base4PhaseRepeatedSkill::OnFrame();
  if (!isCharging) return;
  // Spreads the turn over the wait: if that is 2 seconds, a frame of 0.1 turns by 0.1 / 2 * 20 = 1
  // degree, and the whole wait by about 20.
  if (isWaitingForNextAttack)
    heading = TurnAbout(up, Time::Frame() / intervalBetweenAttack * turnBetweenVolleys) * heading;
  indicator->SetRotation(heading);
}

void ShamanBossSandTornado::ChargingPhase() {
  // Has to be read before the base class's ChargingPhase, which may change the flag.
  const bool isFirst = !isCharging;
  Base4PhaseRepeatedSkill::ChargingPhase();
  if (isFirst) heading = monster->node->Rotation();
  indicator->SetActive(true);
  // Comes before MarkLanes, which reads the lanes from the curves that turn with the indicator.
  indicator->SetRotation(heading);
  MarkLanes();
}

void ShamanBossSandTornado::MarkLanes() {
  for (const Ref<BezierCurve>& curve : curves) {
    // From the boss to the curve's far end, flattened, so that a curve's height neither tilts nor
    // lengthens its lane.
    const Vec3 way = Flat(curve->GetPoint(1) - node->Position());
    Mark(node->Position(), LookRotation(way), AOEIndicatorType::LONG, laneRadius, glm::length(way),
         timeCharging + timeFrameAttack);
  }
}

void ShamanBossSandTornado::PlayStartSkillAnimation() { ClipsOf(*this).PlaySandTornadoStart(); }
void ShamanBossSandTornado::PlayEndSkillAnimation() { ClipsOf(*this).PlaySandTornadoEnd(); }

void ShamanBossSandTornado::EndSkill() {
  indicator->SetActive(false);
  Base4PhaseRepeatedSkill::EndSkill();
}

void ShamanBossSandTornado::PutAway() {
  Base4PhaseRepeatedSkill::PutAway();
  indicator->SetActive(false);
}

}  // namespace Varnholt
