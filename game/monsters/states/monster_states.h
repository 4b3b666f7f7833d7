/// The states that every monster goes through: it stands, wanders, gives chase, attacks, and lies dead.
#pragma once
#include "game/combat/character/damageable.h"
#include "game/monsters/states/base_monster_state.h"

namespace Varnholt {

class IdleState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;
  void Exit() override { timeCounter = 0; }

private:
  FIELDS(IdleState)

  float timeChangeNextState = 0, timeCounter = 0;
};

/// Walks about until a target turns up.
class MoveRandomState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;
  void ResetForReuse() override { stuckTime = 0; }

private:
  Vec3 GetRandomPosition() const;
  void MoveCheckStuck();

  float distanceCheckStuck = 0;  // a step shorter than the walk of so many seconds is no progress
  float limitStuckTime = 0;      // seconds without progress until it tries another place
  FIELDS(MoveRandomState, distanceCheckStuck, limitStuckTime)

  Vec3 targetMove{0}, originPos{0};
  float stuckTime = 0;
};

class FollowTargetState : public BaseMonsterState {
public:
  bool alwaysChase = false;  // straight at the target, wherever that stands

  void Tick() override;
  void ResetForReuse() override { alwaysChase = false, lastDistanceToTarget = 0; }

protected:
  virtual bool TryHandleAttackRange(float distance);

private:
  bool TryHandleChasing(float distance, Vec3 pos);
  bool TryHandleAnimationPause();
  Vec3 AdjustTargetPosition(Vec3 pos) const;
  void RunTo(Vec3 pos);

  FIELDS(FollowTargetState)

  float lastDistanceToTarget = 0;  // at which it last came into range
};

class AttackState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;

protected:
  virtual void Attack();

private:
  FIELDS(AttackState)
};

/// Lasts while the body lies on the ground and in its pool.
class DeadState : public BaseMonsterState {
public:
  DeathType deathType = DeathType::Normal;

  void Enter() override;
  void Tick() override;
  void Exit() override;

private:
  FIELDS(DeadState)
};

}  // namespace Varnholt
