/// The states that every monster goes through: it stands, wanders or marches, gives chase, attacks, waits for its boss,
/// and lies dead.
#pragma once
#include "game/combat/character/damageable.h"
#include "game/monsters/states/base_monster_state.h"

namespace Varnholt {

class DefenderGameState;

/// Stands, until a target turns up or it feels like wandering.
class IdleState : public BaseMonsterState {
public:
  /// Locked, it neither attacks nor wanders. With a `delayTime` it rests so many seconds from now.
  void ToggleStateLocked(bool isLocked, float delayTime = 0);

  void Enter() override;
  void Tick() override;
  void Exit() override { timeCounter = 0; }
  void ResetForReuse() override { stateLocked = false; }

private:
  FIELDS(IdleState)

  float timeChangeNextState = 0, timeCounter = 0;
  bool stateLocked = false;
};

/// Walks about until a target turns up.
class MoveRandomState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;

private:
  Vec3 GetRandomPosition() const;
  void MoveCheckStuck();
  void TryAcquireTargetAndAttack();

  float distanceCheckStuck = 0;  // a step shorter than the walk of so many seconds is no progress
  float limitStuckTime = 0;      // seconds without progress until it tries another place
  FIELDS(MoveRandomState, distanceCheckStuck, limitStuckTime)

  Vec3 targetMove{0}, originPos{0};
  float stuckTime = 0;
};

/// Marches on the nearest of the towers that the squad defends.
class ForwardDefenderState : public BaseMonsterState {
public:
  void Tick() override;

private:
  static const DefenderGameState* FindDefence();

  FIELDS(ForwardDefenderState)
};

/// Runs after its target until that is within reach.
class FollowTargetState : public BaseMonsterState {
public:
  bool alwaysChase = false;  // straight at the target, and no hero gets away

  void Tick() override;
  void Exit() override;
  void ResetForReuse() override { alwaysChase = false; }

protected:
  virtual bool TryHandleAttackRange(float distance);

private:
  // Each says whether it has dealt with this frame.
  bool TryHandleCastle();
  bool TryHandleNoTarget();
  bool TryHandleChasing(float distance, Vec3 pos);
  bool TryHandleShutOff(Vec3 pos);
  bool TryHandleAnimationPause();
  bool TryHandleSurvivalMode(Vec3 pos);
  bool TryHandlePvpBridgePath(Vec3 pos);
  bool ShouldStartApSat(float distance, Vec3 targetPos) const;
  Vec3 AdjustTargetPosition(Vec3 pos) const;
  void RunTo(Vec3 pos);

  // These two last from life to life.
  float lastDistanceToTarget = 0;  // at which it last came into range
  bool startedApSat = false;       // it closes in
  FIELDS(FollowTargetState, lastDistanceToTarget, startedApSat)

  Vec3 currTargetDestinationOffset{0};  // from the target to where it runs until it closes in
};

/// That of the slime king, who chases as all do.
class SlimeFollowTargetState : public FollowTargetState {
  FIELDS(SlimeFollowTargetState)
};

/// Uses its skills for as long as its target stays within reach.
class AttackState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;

protected:
  virtual void Attack();

private:
  FIELDS(AttackState)
};

/// Watches the squad until its boss sends it off.
class PendingCommandFromBossState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;

private:
  FIELDS(PendingCommandFromBossState)
};

/// Lasts while the body lies on the ground and in its pool.
class DeadState : public BaseMonsterState {
public:
  DeathType deathType = DeathType::Normal;
  bool isCheckingStuck = true;  // a death that was put off comes after some seconds

  void Enter() override;
  void Tick() override;
  void Exit() override;
  void ResetForReuse() override { isCheckingStuck = true; }

private:
  FIELDS(DeadState)
};

}  // namespace Varnholt
