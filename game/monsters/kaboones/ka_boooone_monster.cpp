/*
 * Takes a suicide bomber from its first attack frame to its burst. Run speeds it up and lights a
 * long fuse; OnFrame notices the arrival and lets LightLastFuse replace that fuse with a short
 * one. Whichever burns down calls Explore, whose routine hurts those around and then kills the
 * bomber. isChasing and isExploring keep either fuse from being lit twice.
 */
#include "game/monsters/kaboones/ka_boooone_monster.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/animation/kaboone_instanced_animation_controller.h"
#include "game/monsters/kaboones/blast.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float speedOnAttack = 2;                        // times its own
constexpr float sizeOfExplosionVfx = 5;                   // metres
constexpr float lowestMark = 0.01f, highestMark = 0.02f;  // so that those of two bombers don't flicker

void KaBoooneMonster::InitOnSpawn(Vec3 position, Quat rotation) {
  BaseMonster::InitOnSpawn(position, rotation);
  if (!kaboomIndicator) return;
  kaboomIndicator->SetLocalPosition(up * sharedRandom.Float(lowestMark, highestMark));
  kaboomIndicator->SetActive(true);
}

void KaBoooneMonster::Dead(DeathType deathType) {
  if (kaboomIndicator) kaboomIndicator->SetActive(false);
  BaseMonster::Dead(deathType);
}

void KaBoooneMonster::PlayDancingSummonAnim() { characterVisual->PlayAttackAnimation(); }

float KaBoooneMonster::GetAttackRange() { return isChasing ? rangeExplore : BaseMonster::GetAttackRange(); }

void KaBoooneMonster::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  // Once it follows its target or its last fuse burns, a hit no longer stops it.
  if (!isExploring && !IsInFollowTargetState()) BaseMonster::GetStopHit(attacker, applyKnockBack);
}

// ---- its run

void KaBoooneMonster::LogicOnAttackFrame() {
  if (!IsDead() && !IsAttackBrokenOff()) Run();
}

void KaBoooneMonster::ForceFollowTargetImmediately() {
  if (IsDead() || isChasing) return;
  delayExploreWhenReachPlayer *= 0.5f;
  ForceFollowCharacter();
  Run();
}

void KaBoooneMonster::Run() {
  // A second pass would double the speed again and light another fuse.
  if (std::exchange(isChasing, true)) return;
  characterStasController->generalConfig.spd *= speedOnAttack;
  SetIsAttacking(false);
  ChangeState(followTargetState.Get());
  if (auto* driver = Get<KabooneInstancedAnimationController>()) driver->isCharge = true;
  if (movementByNavMesh) movementByNavMesh->priority = AgentPriority::High;
  // Cuts the offset to at most rangeExplore, so that the place it runs to counts as arrival: one 2
  // long becomes 0.75, one of 0.5 stays.
  currTargetDestinationOffset = MoveToward(Vec3(0), currTargetDestinationOffset, rangeExplore);
  After("Explore", timeAutoExploreAfterRunning);
}

void KaBoooneMonster::OnFrame() {
  if (isExploring) return;
  // Being back in the attack state means arrival or an interruption on the way; the distance tells
  // which.
  if (isChasing && IsInAttackState() && HasTarget()) {
    if (characterAttackLogic->DistanceToTarget() < GetAttackRange()) return LightLastFuse();
    ChangeState(followTargetState.Get());  // a stun or a thaw has stopped it on the way
  }
  BaseMonster::OnFrame();
}

void KaBoooneMonster::LightLastFuse() {
  isExploring = true;
  characterVisual->PlayAttackAnimation();
  // Must come before the new call, which it would cancel as well. Arriving after 2.5 seconds, it
  // bursts at 4.5 and not at 3.
  CancelCalls();
  After("Explore", delayExploreWhenReachPlayer);
}

// ---- its end

void KaBoooneMonster::Explore() { StartRoutine(IEExplore()); }

Routine KaBoooneMonster::IEExplore() {
  while (IsFrozen()) co_await NextFrame();
  // It may have been killed while frost held back the burst.
  if (IsDead()) co_return;
  SetIsAttacking(true);
  BlastAround(*this, explosionRange);
  CamShakeManager::ShakeCamera(CamShakePower::LIGHT);
  // The effect is made for a range of 5, so a range of 2.5 shows it at half size.
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explosionVfxPrefab, Position()))
    burst->SetLocalScale(explosionRange / sizeOfExplosionVfx);
  ChangeToDead(DeathType::Normal);
  characterVisual->DisableRenderer();  // nothing of it is left
}

}  // namespace Varnholt
