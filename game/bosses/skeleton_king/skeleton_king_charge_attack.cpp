#include "game/bosses/skeleton_king/skeleton_king_charge_attack.h"

#include "engine/time/clock.h"
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/bosses/skeleton_king/skeleton_king_animator_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/combat/attacks/attack_box.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float kingDashFactor = 2, kingDashGroundWithin = 100;

void SkeletonKingChargeAttack::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  TakeChargeTime();
}

void SkeletonKingChargeAttack::ChargingPhase() {
  FaceSquad();
  Base4PhaseMonsterSkill::ChargingPhase();
  KingOf(*this).AnimatorControl().PlayDashChargeStart();
  StandFast();
  Announce(AOEIndicatorType::LONG, radius, length);
  dashDirection = node->Forward();
  dashTarget =
      VNUtils::SampleNavMeshPosition(node->Position() + dashDirection * dashSpeed * timeDash, kingDashGroundWithin);
}

void SkeletonKingChargeAttack::EnterSkillPhase() {
  Base4PhaseMonsterSkill::EnterSkillPhase();
  KingOf(*this).AnimatorControl().PlayDashLoop();
  Show(dashVFX, true);
  attackBox->SetData(rateDmg, monster.Get(), nullptr);
  attackBox->SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  attackBox->node->SetActive(true);
  squadAtHit.reset();
  isDashing = true;
}

void SkeletonKingChargeAttack::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (!isDashing) return;
  const float wayLeft = std::max(glm::dot(dashTarget - monster->Position(), dashDirection), 0.0f);
  const float step = kingDashFactor * dashSpeed * Time::Frame();
  monster->node->SetPosition(monster->Position() + dashDirection * std::min(step, wayLeft));
  if (step >= wayLeft || IsThroughSquad()) EndDash();
}

bool SkeletonKingChargeAttack::IsThroughSquad() {
  if (!attackBox->hasCastDamage) return false;
  if (!squadAtHit) squadAtHit = SquadPosition();
  return glm::distance(node->Position(), *squadAtHit) > maxDistanceAfterDashThroughPlayer;
}

void SkeletonKingChargeAttack::EndDash() {
  PutAway();
  monster->ReleaseMovement();
  KingOf(*this).AnimatorControl().PlayDashEnd();
  if (!isUseWingSlash) return ReturnIdleAfterSkill();
  FaceSquad();
  wingSlashSkill->UseSkill();
}

void SkeletonKingChargeAttack::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  if (std::exchange(isDashing, false)) monster->StepOntoGround();
  Show(dashVFX, false);
  attackBox->node->SetActive(false);
}

}  // namespace Varnholt
