/*
 * Runs the monster in a straight line through the squad, with an attack box switched on for the
 * way. ChargingPhase() fixes heading and end point along with the mark, EnterSkillPhase() arms the
 * box, and OnFrame() moves the monster until the way is used up or it is far enough past the
 * squad.
 */
#include "game/bosses/charge_through_squad.h"

#include "engine/time/clock.h"
#include "game/combat/attacks/attack_box.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float dashGroundWithin = 100;

void ChargeThroughSquad::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

void ChargeThroughSquad::ChargingPhase() {
  // Must come first, since the heading read below is the one the dash keeps, even if the squad
  // moves on.
  FaceSquad();
  Base4PhaseMonsterSkill::ChargingPhase();
  StandFast();
  Announce(AOEIndicatorType::LONG, radius, length);
  dashDirection = node->Forward();
  dashTarget =
      VNUtils::SampleNavMeshPosition(node->Position() + dashDirection * dashSpeed * timeDash, dashGroundWithin);
}

void ChargeThroughSquad::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  Show(dashVFX, true);
  attackBox->SetData(rateDmg, monster.Get(), nullptr);
  attackBox->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  attackBox->node->SetActive(true);
  squadAtHit.reset();
  isDashing = true;
}

void ChargeThroughSquad::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (!isDashing) return;
  // Only the distance along the heading counts, and never less than 0. With 0.1 metres left and a
  // step of 0.32, it moves 0.1 and ends.
  const float wayLeft = std::max(glm::dot(dashTarget - monster->Position(), dashDirection), 0.0f);
  const float step = RunningSpeed() * Time::Frame();
  monster->node->SetPosition(monster->Position() + dashDirection * std::min(step, wayLeft));
  if (step >= wayLeft || IsThroughSquad()) EndDash();
}

bool ChargeThroughSquad::IsThroughSquad() {
  if (!attackBox->hasCastDamage) return false;
  // Fixed once after the box has hit, so the distance is measured from where the squad was then.
  if (!squadAtHit) squadAtHit = SquadPosition();
  return glm::distance(node->Position(), *squadAtHit) > maxDistanceAfterDashThroughPlayer;
}

void ChargeThroughSquad::EndDash() {
  PutAway();
  monster->ReleaseMovement();
}

void ChargeThroughSquad::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  // The dash sets positions directly, so one that is cut short must also find its ground again.
  if (std::exchange(isDashing, false)) monster->StepOntoGround();
  Show(dashVFX, false);
  attackBox->node->SetActive(false);
}

}  // namespace Varnholt
