/*
 * Lets a series of arrow rains fall on the squad. Each rain is a full use of the skill, with its
 * own charge and mark: the cast counts it and, while more are due, starts a routine that waits,
 * aims and calls `UseSkill` again. `numSpawned` links these uses, picks the data for each, and
 * returns to zero after the last.
 */
#include "game/bosses/cross_bone/cross_bone_rain_arrow.h"

#include "game/bosses/cross_bone/cross_bone_boss_animator_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/phases/base_skill_config_new.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

constexpr float glowAfterRain = 1;  // seconds

void CrossBoneRainArrow::Configure(const Value& params) {
  Base4PhaseMonsterSkill::Configure(params);
  rateDmg = SkillConfigExtensions::RateDmg(params);
  if (jsonChargeTime != 0) timeCharging = jsonChargeTime;
}

void CrossBoneRainArrow::Configure(const BaseSkillConfig_New& config) {
  Base4PhaseMonsterSkill::Configure(config);
  rateDmg = config.rateDmg;
}

CrossBoneBossAnimatorController& CrossBoneRainArrow::Animator() const {
  return static_cast<CrossBoneBossAnimatorController&>(*AnimatorController());
}

const ArrowTurnData& CrossBoneRainArrow::Turn() const {
  // Rains beyond the list repeat its last entry: with two entries, the third rain uses index 1.
  // The list must not be empty, or `at` throws.
  return arrowTurnDatas.at(std::min(size_t(numSpawned), arrowTurnDatas.size() - 1));
}

void CrossBoneRainArrow::OnFrame() {
  Base4PhaseMonsterSkill::OnFrame();
  if (isAimming) FaceTarget();
}

void CrossBoneRainArrow::ChargingPhase() {
  Base4PhaseMonsterSkill::ChargingPhase();
  FaceSquad();
  ShowChargingVFX();
  // Fixed for this rain: the mark and the arrows share the place, wherever the squad goes
  // meanwhile.
  currTargetPos = SquadPosition();
  const float radius = Turn().aoeRadius;
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(currTargetPos, Quat(1, 0, 0, 0), AOEIndicatorType::CIRCLE,
                                                             radius, radius, timeCharging);
  Animator().PlayChargeShootUpStart();
}

void CrossBoneRainArrow::EnterSkillPhase() { Animator().PlayChargeShootUpEnd(); }

void CrossBoneRainArrow::CastAttackPhase() {
  rain = Copy(prefabRainArrow, currTargetPos, Quat(1, 0, 0, 0));
  rain->SetOwner(monster.Get(), damageRadius, rateDmg, timeDestroyRainArrow);
  // Before the count goes up, or this rain would get the data of the next.
  rain->SetArrowData(Turn());
  isAimming = false;
  RemoveIndicator();
  // With `numRainArrow` at 3, the first two casts go on to another rain and the third ends the
  // series.
  if (++numSpawned < numRainArrow) return void(StartRoutine(NextRain()));
  numSpawned = 0;
  After("HideChargeVFX", glowAfterRain);
  ReturnIdleAfterSkill();
}

Routine CrossBoneRainArrow::NextRain() {
  co_await Seconds(delayReturnIdleAfterSkill);
  isAimming = true;
  co_await Seconds(intervalBetweenAttack);
  HideChargeVFX();
  isAimming = false;
  UseSkill();
}

/// Without him nothing falls any more.
void CrossBoneRainArrow::PutAway() {
  Base4PhaseMonsterSkill::PutAway();
  Forget();
  if (rain) Destroy(rain->node);
}

}  // namespace Varnholt
