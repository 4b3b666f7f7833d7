/*
 * Runs an announced attack as one timed routine: charge, wait, swing, wait, cast. UseSkill first
 * claims the monster through the base class, then StartPhases launches the routine and keeps its
 * handle in phases, so that a new use or PutAway can stop it. The virtual phase methods are the
 * places where a kind adds its own behaviour. Warning marks are held in aoeIndicator and
 * furtherMarks and are taken away together.
 */
#include "game/monsters/skills/base_4_phase_monster_skill.h"

#include "engine/base/log.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/instanced_animation_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void Base4PhaseMonsterSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  StartPhases();
}

void Base4PhaseMonsterSkill::StartPhases() {
  // A use that begins while an earlier one still runs replaces it, so two routines never cast side
  // by side.
  phases.Stop();
  phases = StartRoutine(IESkillCoroutine());
}

// With timeCharging 1.5 and timeFrameAttack 0.5 the cast comes about 2 seconds after the start.
// Without isAutoCallEndPhase a kind has to call ReturnIdleAfterSkill itself, or the monster stays
// held with its cooldowns paused.
Routine Base4PhaseMonsterSkill::IESkillCoroutine() {
  ChargingPhase();
  co_await Seconds(timeCharging);
  // The monster can die during either wait, so its death is checked again after each.
  if (monster->IsDead()) co_return;
  EnterSkillPhase();
  co_await Seconds(timeFrameAttack);
  if (monster->IsDead()) co_return;
  CastAttackPhase();
  if (isAutoCallEndPhase) ReturnIdleAfterSkill();
}

void Base4PhaseMonsterSkill::ChargingPhase() { monster->SetIsAttacking(true); }

// BreakOff also calls this on skills that aren't in use, so it must work with no mark or effect
// present.
void Base4PhaseMonsterSkill::PutAway() {
  phases.Stop();
  RemoveIndicator();
  HideChargeVFX();
}

void Base4PhaseMonsterSkill::TakeChargeTime() {
  // A charge time of 0 means that none was configured, and timeCharging keeps its value.
  if (jsonChargeTime > 0) timeCharging = jsonChargeTime;
}

// ---- what the phases show

AOEIndicator* Base4PhaseMonsterSkill::InstantiateAOEIndicator(AOEIndicatorType type, Vec3 size, float time,
                                                              std::function<void()> onComplete) {
  return InstantiateAOEIndicator(node->Position(), node->Rotation(), type, size, time, std::move(onComplete));
}

void Base4PhaseMonsterSkill::Announce(AOEIndicatorType type, float radius, float length) {
  RemoveIndicator();
  // The mark gets timeCharging as its duration, so that value has to be final before this call.
  aoeIndicator = AOEIndicatorHelper::InstantiateAOEIndicator(*node, type, radius, length, timeCharging);
}

void Base4PhaseMonsterSkill::Mark(Vec3 position, Quat rotation, AOEIndicatorType type, float radius, float length,
                                  float time) {
  furtherMarks.emplace_back(
      AOEIndicatorHelper::InstantiateAOEIndicator(position, rotation, type, radius, length, time));
}

void Base4PhaseMonsterSkill::RemoveIndicator() {
  if (aoeIndicator) aoeIndicator->Destroy();
  // The list is emptied before its marks are destroyed, so a second call finds none of them.
  for (const Ref<AOEIndicator>& mark : std::exchange(furtherMarks, {}))
    if (mark) mark->Destroy();
}

void Base4PhaseMonsterSkill::ShowImpactVFX(Vec3 position) {
  if (!impactVfxPrefab) return LogError("Missing impact vfx");
  VFXPoolManager::SpawnVFXSafe(impactVfxPrefab, position);
}

void Base4PhaseMonsterSkill::ShakeCamera() const {
  if (cameraShakeEvent) cameraShakeEvent->Raise();
}

InstancedAnimationController* Base4PhaseMonsterSkill::AnimatorController() const {
  // The cast gives null for another kind of animator control, so callers have to check the result.
  return dynamic_cast<InstancedAnimationController*>(monster->characterVisual->animatorControl.Get());
}

void Base4PhaseMonsterSkill::StandFast() { monster->characterMovementController->SetEnabledController(false); }

}  // namespace Varnholt
