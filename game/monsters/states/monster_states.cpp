#include "game/monsters/states/monster_states.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/monster_skill_manager.h"

namespace Varnholt {

constexpr float shortestRest = 0.5f, longestRest = 1.5f;  // seconds
constexpr float walkRandomSpeed = 0.5f, wanderRadius = 3;
constexpr float distanceTolerange = 0.1f;  // it stops this far inside its range, and sets out this far beyond it
constexpr float BONUS_RANGE_TO_CHASE_TARGET = 8;
constexpr float groundWithin = 10;      // of a target that stands beside it
constexpr float secondsUntilStuck = 5;  // of a death that was put off

// ---- standing

void IdleState::Enter() {
  timeChangeNextState = engineRandom.Float(shortestRest, longestRest);
  timeCounter = 0;
  monster->Idle();
  monster->IsStunned = false;
}

void IdleState::Tick() {
  monster->Idle();
  if (!BattleController::IsGamePlaying()) return;
  monster->ChooseTargetAttack();
  if (monster->HasTarget()) return monster->ChangeState(monster->attackState.Get());
  timeCounter += Time::Frame();
  if (timeCounter >= timeChangeNextState) monster->ChangeRandomState();
}

// ---- wandering

void MoveRandomState::Enter() {
  if (monster->isAutoApSat) return monster->ForceFollowHeroes();
  originPos = monster->Position();
  targetMove = GetRandomPosition();
}

Vec3 MoveRandomState::GetRandomPosition() const {
  if (monster->spawner) return monster->spawner->GetRandomMovePosition();
  Vec2 spot = engineRandom.InDisc() * wanderRadius;
  return originPos + Vec3(spot.x, 0, spot.y);
}

void MoveRandomState::Tick() {
  if (monster->HasReachedTarget(targetMove)) targetMove = GetRandomPosition();
  MoveCheckStuck();
  monster->ChooseTargetAttack();
  if (monster->HasTarget()) monster->ChangeState(monster->followTargetState.Get());
}

void MoveRandomState::MoveCheckStuck() {
  Vec3 before = monster->Position();
  monster->Move(targetMove, walkRandomSpeed, true, false);
  if (glm::length(Flat(targetMove - before)) < walkRandomSpeed) {
    targetMove = GetRandomPosition();
  } else if (glm::length(Flat(monster->Position() - before)) > walkRandomSpeed * distanceCheckStuck) {
    stuckTime = 0;
  } else if ((stuckTime += Time::Frame()) > limitStuckTime) {
    stuckTime = 0;
    targetMove = GetRandomPosition();
  }
}

// ---- the chase

void FollowTargetState::Tick() {
  if (!monster->HasTarget()) {
    monster->Idle();  // one that never wanders stays in this state, and would run on the spot
    return monster->ChangeStateWhenNoTarget();
  }
  float distance = monster->characterAttackLogic->DistanceToTarget();
  Vec3 pos = monster->characterAttackLogic->GetTargetAttackPosition();
  if (TryHandleAttackRange(distance) || TryHandleChasing(distance, pos) || TryHandleAnimationPause()) return;
  if (alwaysChase || !monster->movementByNavMesh || monster->movementByNavMesh->CheckTargetMoveFarAway(pos)) RunTo(pos);
}

bool FollowTargetState::TryHandleAttackRange(float distance) {
  if (distance >= monster->GetAttackRange() - distanceTolerange) return false;
  lastDistanceToTarget = distance;
  monster->ClearMovePath();
  monster->ChangeState(monster->attackState.Get());
  return true;
}

bool FollowTargetState::TryHandleChasing(float distance, Vec3 pos) {
  if (distance >= lastDistanceToTarget + BONUS_RANGE_TO_CHASE_TARGET) return false;
  monster->ClearMovePath();
  RunTo(AdjustTargetPosition(pos));
  return true;
}

bool FollowTargetState::TryHandleAnimationPause() {
  if (monster->PlayMoveAnimation()) return false;
  monster->ClearMovePath();
  return true;
}

Vec3 FollowTargetState::AdjustTargetPosition(Vec3 pos) const {
  return alwaysChase ? pos : VNUtils::SampleNavMeshPosition(pos, groundWithin);
}

void FollowTargetState::RunTo(Vec3 pos) { monster->Move(pos, monster->characterStasController->GetMovementSpeed()); }

// ---- the attack

void AttackState::Enter() { monster->Idle(); }

void AttackState::Tick() {
  if (!monster->HasTarget()) monster->ChooseTargetAttack();
  if (!monster->HasTarget()) {
    monster->characterAttackLogic->ClearTargetAttack();
    return monster->ChangeStateWhenNoTarget();
  }
  if (monster->IsAttacking() || !monster->HasSkillReady()) return;
  if (monster->characterAttackLogic->DistanceToTarget() < monster->GetAttackRange() + distanceTolerange)
    Attack();
  else if (monster->HasAttackCooldownEnded())
    monster->ChangeState(monster->followTargetState.Get());
}

void AttackState::Attack() {
  monster->LookAt(monster->characterAttackLogic->GetTargetAttackPosition());
  if (monster->monsterSkillManager->GetSkillReady()) monster->Attack();
}

// ---- death

void DeadState::Enter() {
  timeInState = 0;
  monster->StopAllRoutines();
  monster->CancelCalls();
  monster->Dead(deathType);
}

void DeadState::Tick() {
  if ((timeInState += Time::Frame()) <= secondsUntilStuck) return;
  timeInState = 0;
  monster->Dead(DeathType::Normal);
}

void DeadState::Exit() { monster->isDead = false; }

}  // namespace Varnholt
