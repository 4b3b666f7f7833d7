/*
 * Implements the everyday states of a monster and the ways between them. Standing and wandering
 * look for a target, following runs until it is within range, and attacking uses a ready skill or
 * goes back to following when the target is too far off. The march heads for the nearest tower
 * until there is someone to fight, the wait for a boss only faces the squad, and death hands over
 * to the monster's own Dead. The states act on the monster they belong to and pass control on
 * through its ChangeState.
 */
#include "game/monsters/states/monster_states.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/movement/character_movement_by_nav_mesh_controller.h"
#include "game/core/helpers/vn_utils.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/map/pvp_map_manager.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/pve_manager.h"
#include "game/pve/stages/defender_game_state.h"

namespace Varnholt {

constexpr float shortestRest = 0.5f, longestRest = 1.5f;  // seconds
constexpr float walkRandomSpeed = 0.5f, wanderRadius = 3;
constexpr float noticesObstacleAfter = 0.2f;  // seconds; then it stands until it tries another place
// With a range of 2 the chase stops below 1.9 and the attack sets out again only from 2.1, so a
// target at the very edge doesn't make it switch back and forth.
constexpr float distanceTolerange = 0.1f;     // it stops this far inside its range, and sets out this far beyond it
constexpr float BONUS_RANGE_TO_CHASE_TARGET = 8;
constexpr float closesInWithin = 1;
constexpr float groundWithin = 10;      // of a target that stands beside it
constexpr float secondsUntilStuck = 5;  // of a death that was put off

// ---- standing

void IdleState::ToggleStateLocked(bool isLocked, float delayTime) {
  stateLocked = isLocked;
  // Counted from now on the state's own clock: 2 seconds asked for at 0.5 put the next change at
  // 2.5. A delay of 0 or less touches only the lock.
  if (delayTime > 0) timeChangeNextState = timeCounter + delayTime;
}

void IdleState::Enter() {
  if (monster->IsInCastle()) return;
  timeChangeNextState = engineRandom.Float(shortestRest, longestRest);
  timeCounter = 0;
  monster->Idle();
  monster->IsStunned = false;
}

void IdleState::Tick() {
  monster->Idle();
  // Outside of play it neither looks for a target nor uses up its rest.
  if (!BattleController::IsGamePlaying()) return;
  monster->ChooseTargetAttack();
  // Under a lock it still chooses targets but doesn't act on them, so it can attack in the first
  // Tick after the lock is lifted.
  if (!stateLocked && monster->HasTarget()) return monster->ChangeState(monster->attackState.Get());
  // In a castle it never wanders off; only a target takes it out of this state here.
  if (monster->IsInCastle()) return;
  // The clock runs on under a lock, so the rest may already be over when the lock ends.
  timeCounter += Time::Frame();
  if (!stateLocked && timeCounter >= timeChangeNextState) monster->ChangeRandomState();
}

// ---- wandering

void MoveRandomState::Enter() {
  if (monster->isAutoApSat) return monster->ForceFollowHeroes();
  if (BattleController::instance && BattleController::instance->isInDefender)
    return monster->ChangeState(monster->forwardDefenderState.Get());
  // Stays fixed while it wanders, so without a spawner the places lie around this spot and it
  // doesn't drift away step by step.
  originPos = monster->Position();
  targetMove = GetRandomPosition();
}

Vec3 MoveRandomState::GetRandomPosition() const {
  // A spawner decides the place itself, and the circle around originPos isn't used.
  if (monster->spawner) return monster->spawner->GetRandomMovePosition();
  Vec2 spot = engineRandom.InDisc() * wanderRadius;
  const Vec3 place = originPos + Vec3(spot.x, 0, spot.y);
  return NearestGround(place, wanderRadius).value_or(place);  // on a shore, half of them lie in the sea
}

void MoveRandomState::Tick() {
  if (monster->HasReachedTarget(targetMove)) targetMove = GetRandomPosition();
  MoveCheckStuck();
  TryAcquireTargetAndAttack();
}

void MoveRandomState::TryAcquireTargetAndAttack() {
  monster->ChooseTargetAttack();
  if (monster->HasTarget()) monster->ChangeState(monster->followTargetState.Get());
}

// Compares the position before and after the step. After 0.2 seconds without headway the monster
// stands, and as standing is no headway either, stuckTime grows on to limitStuckTime, when another
// place is drawn and it walks again.
void MoveRandomState::MoveCheckStuck() {
  Vec3 before = monster->Position();
  if (stuckTime < noticesObstacleAfter)
    monster->Move(targetMove, walkRandomSpeed, true, false);
  else
    monster->Idle();
  // The speed also serves as the distance of arrival: less than 0.5 from the goal, a new one is
  // drawn.
  if (glm::length(Flat(targetMove - before)) < walkRandomSpeed) {
    targetMove = GetRandomPosition();
  } else if (glm::length(Flat(monster->Position() - before)) > walkRandomSpeed * distanceCheckStuck) {
    stuckTime = 0;
  } else if ((stuckTime += Time::Frame()) > limitStuckTime) {
    stuckTime = 0;
    targetMove = GetRandomPosition();
  }
}

// ---- the march

const DefenderGameState* ForwardDefenderState::FindDefence() {
  if (BattleController::IsMode(BattleMode::Defender))
    return DefenderModeManager::Exists() ? DefenderModeManager::Instance()->State() : nullptr;
  // A campaign counts only on a defender map, and the cast gives null while its current state is
  // of another kind.
  if (BattleController::IsMode(BattleMode::Campaign) && PVEManager::IsMapType(CampaignMapType::Defender))
    return dynamic_cast<DefenderGameState*>(PVEManager::Instance()->CurState());
  return nullptr;
}

void ForwardDefenderState::Tick() {
  monster->ChooseTargetAttack();
  // Null for a monster with a target as well, so both finding someone and having no defence lead
  // to the chase below.
  const DefenderGameState* defence = monster->HasTarget() ? nullptr : FindDefence();
  if (!defence) return monster->ChangeState(monster->followTargetState.Get());
  const BaseBuilding* tower = defence->FindNearestTower(monster->Position());
  // Without a tower it stands but stays in this state, and looks again in the next Tick.
  if (!tower) return monster->Idle();
  monster->LookAt(tower->Position());
  monster->ClearMovePath();
  monster->Move(tower->Position(), monster->characterStasController->GetMovementSpeed());
}

// ---- the chase

void FollowTargetState::Tick() {
  // The first step that returns true has settled the frame, so their order matters: there must be
  // a target before its distance is measured, and the range is checked before anything runs.
  if (TryHandleCastle() || TryHandleNoTarget()) return;
  float distance = monster->characterAttackLogic->DistanceToTarget();
  Vec3 pos = monster->characterAttackLogic->GetTargetAttackPosition();
  if (TryHandleAttackRange(distance) || TryHandleShutOff(pos) || TryHandleChasing(distance, pos)) return;
  if (TryHandleAnimationPause()) return;
  if (!TryHandleSurvivalMode(pos) && !TryHandlePvpBridgePath(pos)) RunTo(pos);
}

void FollowTargetState::Exit() { monster->ClearMovePath(); }

bool FollowTargetState::TryHandleCastle() {
  if (!monster->IsInCastle()) return false;
  monster->ChangeState(monster->idleState.Get());
  return true;
}

bool FollowTargetState::TryHandleNoTarget() {
  if (monster->HasTarget()) return false;
  monster->ChooseTargetAttack();
  // One that always chases asks for the heroes when its own choice came up empty; if that gives a
  // target, the same frame goes on with the chase.
  if (alwaysChase && !monster->HasTarget()) monster->ForceFollowHeroes();
  if (monster->HasTarget()) return false;
  monster->Idle();  // one that never wanders stays in this state, and would run on the spot
  monster->ChangeStateWhenNoTarget();
  return true;
}

bool FollowTargetState::TryHandleAttackRange(float distance) {
  if (distance >= monster->GetAttackRange() - distanceTolerange) return false;
  // Kept as the measure for the next chase, which compares the target's distance with it.
  lastDistanceToTarget = distance;
  monster->ChangeState(monster->attackState.Get());
  return true;
}

/// Behind a barrier or across water it waits where it is until there is a way, or somebody nearer.
bool FollowTargetState::TryHandleShutOff(Vec3 pos) {
  CharacterMovementByNavMeshController* movement = monster->movementByNavMesh.Get();
  // A monster without this kind of movement is never held here.
  if (!movement || !movement->IsShutOffFrom(pos, monster->GetAttackRange())) return false;
  monster->Idle();
  monster->LookAt(pos);
  monster->ChooseTargetAttack();
  return true;
}

bool FollowTargetState::TryHandleChasing(float distance, Vec3 pos) {
  // With an attack last begun at 1.8, this direct chase holds while the target is nearer than 9.8.
  // Beyond that the later steps choose how to run.
  if (distance >= lastDistanceToTarget + BONUS_RANGE_TO_CHASE_TARGET) return false;
  // Once true it isn't worked out again here, and from then on the monster runs at the target
  // itself, without the offset.
  if (!startedApSat) startedApSat = ShouldStartApSat(distance, pos);
  // A path through bridges may be left over from when the target was farther away.
  monster->ClearMovePath();
  RunTo(AdjustTargetPosition(pos));
  return true;
}

bool FollowTargetState::ShouldStartApSat(float distance, Vec3 targetPos) const {
  // Apart from isAutoApSat, a target with the greater z is run at directly from any distance: at 5
  // against the monster's 3 at once, at 2 only when within 1.
  return monster->isAutoApSat || distance <= closesInWithin || targetPos.z > monster->Position().z;
}

bool FollowTargetState::TryHandleAnimationPause() {
  // Without the move clip it must not run, so the path is dropped as well and the frame ends.
  if (monster->PlayMoveAnimation()) return false;
  monster->ClearMovePath();
  return true;
}

bool FollowTargetState::TryHandleSurvivalMode(Vec3 pos) {
  if (alwaysChase) RunTo(pos);
  return alwaysChase;
}

/// Its movement walks the way by itself, until the target has gone too far from the end of it.
bool FollowTargetState::TryHandlePvpBridgePath(Vec3 pos) {
  CharacterMovementByNavMeshController* movement = monster->movementByNavMesh.Get();
  if (!movement || !BattleController::IsMode(BattleMode::Pvp) || !PvPMapManager::Exists()) return false;
  const CharacterStasController& stats = *monster->characterStasController;
  const float speed = stats.GetMovementSpeed() * stats.GetSlowVal();
  if (movement->CheckTargetMoveFarAway(pos))
    movement->SetMovePath(PvPMapManager::Instance()->GetPathThroughBridges(monster->Position(), pos), speed);
  // Set in each frame, even when the path stays the same, so that a slow or its end takes effect
  // on the way.
  movement->SetSpeed(speed);
  return true;
}

Vec3 FollowTargetState::AdjustTargetPosition(Vec3 pos) const {
  if (!startedApSat) pos += currTargetDestinationOffset;
  // One that always chases takes the point as it is; for the others it is fitted to the ground.
  return alwaysChase ? pos : VNUtils::SampleNavMeshPosition(pos, groundWithin);
}

void FollowTargetState::RunTo(Vec3 pos) { monster->Move(pos, monster->characterStasController->GetMovementSpeed()); }

// ---- the attack

void AttackState::Enter() { monster->Idle(); }

void AttackState::Tick() {
  if (!monster->HasTarget()) monster->ChooseTargetAttack();
  // Asked again because the choice above may have found nobody.
  if (!monster->HasTarget()) {
    if (monster->IsInCastle()) return monster->ChangeState(monster->idleState.Get());
    monster->characterAttackLogic->ClearTargetAttack();
    return monster->ChangeStateWhenNoTarget();
  }
  // With no skill ready it waits here even if the target walks out of range, as the distance is
  // checked only afterwards.
  if (monster->IsAttacking() || !monster->HasSkillReady()) return;
  if (monster->characterAttackLogic->DistanceToTarget() < monster->GetAttackRange() + distanceTolerange)
    return Attack();
  // The target is too far, but it sets out only when the cooldown is over and stands until then.
  if (!monster->HasAttackCooldownEnded()) return;
  if (monster->IsInCastle())
    monster->Idle();
  else
    monster->ChangeState(monster->followTargetState.Get());
}

void AttackState::Attack() {
  monster->LookAt(monster->characterAttackLogic->GetTargetAttackPosition());
  // If the skill manager offers nothing, only the turn towards the target remains.
  if (monster->monsterSkillManager->GetSkillReady()) monster->Attack();
}

// ---- waiting for its boss

void PendingCommandFromBossState::Enter() {
  monster->Idle();
  // Turns it to the squad on entering, not one frame later.
  Tick();
}

void PendingCommandFromBossState::Tick() {
  if (CharacterGroupController::instance) monster->LookAt(CharacterGroupController::instance->node->Position());
}

// ---- death

void DeadState::Enter() {
  timeInState = 0;
  // Routines and delayed calls are stopped before Dead, so that those which Dead itself starts are
  // not lost.
  monster->StopAllRoutines();
  monster->CancelCalls();
  monster->Dead(deathType);
}

void DeadState::Tick() {
  // Applies only where isCheckingStuck is set. A monster still in this state after more than 5
  // seconds gets a normal death, and as the count restarts, again after each further 5.
  if (!isCheckingStuck || (timeInState += Time::Frame()) <= secondsUntilStuck) return;
  timeInState = 0;
  Log("Monster dead stuck!!!, clean up");
  monster->Dead(DeathType::Normal);
}

// A monster that leaves this state counts as living again, which one that is used anew depends on.
void DeadState::Exit() { monster->isDead = false; }

}  // namespace Varnholt
