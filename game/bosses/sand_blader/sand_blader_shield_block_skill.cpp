/*
 * Raises the shield, backs away from the squad behind it, and now and then strikes back. UseSkill
 * counts the times the shield goes up; while the holder blocks, OnFrame moves and turns the boss.
 * The holder's onReflect asks CheckUseHeavyStrike, which starts the strike once the count is high
 * enough.
 */
#include "game/bosses/sand_blader/sand_blader_shield_block_skill.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/bosses/sand_blader/sand_blader_boss.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"

namespace Varnholt {

void SandBladerShieldBlockSkill::OnStart() {
  _shieldHolder->onReflect = [this] { return CheckUseHeavyStrike(); };
}

// Rolled anew at each call: a rate of 0.3 passes about three times in ten.
bool SandBladerShieldBlockSkill::IsRealReady() const { return engineRandom.Float(0, 1) <= skillData->rateActiveSkill; }

void SandBladerShieldBlockSkill::UseSkill() {
  BaseShieldBlockSkill::UseSkill();
  ++_count;
  _shieldHolder->PrepareShowShield(skillData->timeActiveSkill, skillData->hpExtra);
}

// ---- behind the shield

void SandBladerShieldBlockSkill::OnFrame() {
  BaseShieldBlockSkill::OnFrame();
  if (!_shieldHolder->IsBlocking()) return;
  // Points from the boss to the squad, so the retreat below goes along its negative while the boss
  // keeps facing the squad.
  const Vec3 way = Flat(SquadPosition() - node->Position());
  if (glm::length(way) > distanceToFallBack) {
    monster->Idle();
  } else {
    SandBladerBossOf(*this).AnimatorControl().PlayRunAnimation();
    // An extra of 0.4 leaves 60 percent of the speed: 5 becomes 3.
    const float pace = monster->characterStasController->GetMovementSpeed() * (1 - skillData->movementSpeedExtra);
    monster->ForceMove(-way, pace, false);
  }
  // A zero vector has no direction to turn to. At 90 degrees per second, a frame of 0.1 s turns
  // the boss by 9 degrees at most.
  if (way != Vec3(0))
    monster->node->SetRotation(TurnToward(monster->node->Rotation(), LookRotation(way), rotateSpeed * Time::Frame()));
}

// ---- its answer

bool SandBladerShieldBlockSkill::CheckUseHeavyStrike() {
  // With minTarget 3 this refuses until the shield has gone up three times since the last strike.
  if (_count < skillData->minTarget) return false;
  _count = 0;
  monster->SetIsAttacking(true);
  StartRoutine(HeavyStrike());
  return true;
}

Routine SandBladerShieldBlockSkill::HeavyStrike() {
  monster->Idle();
  SandBladerBossOf(*this).AnimatorControl().PlayHeavyStrike();
  ShowHeavyStrikeVFX();
  mark = AOEIndicatorHelper::InstantiateAOEIndicator(*node, AOEIndicatorType::BOX, width / 2, length,
                                                     timeFrameAttackHeavyStrike);
  co_await Seconds(timeFrameAttackHeavyStrike);
  CastAttackPhase();
  if (!monster->IsDead()) EndUseHeavyStrike();
}

void SandBladerShieldBlockSkill::CastAttackPhase() {
  // The centre lies half the length ahead, so the box starts at the boss: length 5 and width 2.4
  // reach from 0 to 5 m ahead and 1.2 m to either side, like the mark.
  BoxCheck(node->Position() + node->Forward() * (length / 2) + up * 0.5f, {width / 2, 1, length / 2});
  if (cameraShakeEvent) cameraShakeEvent->Raise();
  if (SoundManager::instance) SoundManager::instance->PlayHeavyStrike();
}

void SandBladerShieldBlockSkill::ShowImpactVFX(Vec3 position) {
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position);
}

void SandBladerShieldBlockSkill::PutAway() {
  BaseShieldBlockSkill::PutAway();
  // Needed when the strike is cut short, while its mark is still filling.
  if (mark) mark->Destroy();
  Show(heavyStrikeVFX, false);
}

}  // namespace Varnholt
