/*
 * Repeats the run through the squad until numAttack is reached. A run goes through the phases of
 * the base class and ends in EndDash, which either starts the next by way of RunAgain or calms the
 * boss down. The block, which DancingBoneBoss::TakeDamage reads, lasts through the pauses between
 * runs.
 */
#include "game/bosses/dancing_bone/dancing_dancing_dancing.h"

#include "game/battle/battle_controller.h"
#include "game/bosses/dancing_bone/dancing_bone_boss.h"
#include "game/bosses/dancing_bone/dancing_bone_boss_animation_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

void DancingDancingDancing::Configure(const Value& params) {
  ChargeThroughSquad::Configure(params);
  numAttack = SkillConfigExtensions::Count(params, "numRun", 2);
}

void DancingDancingDancing::ResetForReuse() {
  ChargeThroughSquad::ResetForReuse();
  isBlockingDamage = false;
  numAttacked = 0;
}

void DancingDancingDancing::ChargingPhase() {
  ChargeThroughSquad::ChargingPhase();
  ShowChargingVFX();
  // Set before the clip, because the speed is applied when a clip is played.
  DancerClipsOf(*monster).SetPlaySpeed(playSpeed);
  DancerClipsOf(*monster).PlayRunAttackCharge();
}

void DancingDancingDancing::EnterSkillPhase() {
  ChargeThroughSquad::EnterSkillPhase();
  isBlockingDamage = true;
  Show(runningVFX, true);
  DancerClipsOf(*monster).PlayRunAttack();
}

void DancingDancingDancing::EndDash() {
  // Names the base class outright: the override would also call Calm, which zeroes the count and
  // lifts the block between runs.
  ChargeThroughSquad::PutAway();
  monster->ReleaseMovement();
  // With numAttack at 2, the first run counts 1 and goes again, and the second counts 2 and ends.
  if (++numAttacked < numAttack && BattleController::IsGamePlaying()) {
    StartRoutine(RunAgain());
    return;
  }
  Calm();
  Show(offRunningVFX, true);
  monster->characterVisual->PlayStun(delayReturnIdleAfterSkill);  // until it has its breath back
  ReturnIdleAfterSkill();
}

Routine DancingDancingDancing::RunAgain() {
  co_await Seconds(intervalBetweenAttack);
  UseSkill();
}

void DancingDancingDancing::Calm() {
  numAttacked = 0;
  isBlockingDamage = false;
  Show(runningVFX, false);
  DancerClipsOf(*monster).SetPlaySpeed(1);
}

void DancingDancingDancing::PutAway() {
  ChargeThroughSquad::PutAway();
  Calm();
}

}  // namespace Varnholt
