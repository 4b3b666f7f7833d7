#pragma once
#include "engine/physics/collider.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class MoveMentSkillObstacleDetector;

/// Takes the monster to about `movementRadius` from the squad, often before another skill.
class BaseMovementSkill : public BaseSimpleMonsterSkill {
public:
  /// Runs once in place of its end, and sees to that itself; never when there is nowhere to go.
  void SetOnSkillDone(std::function<void()> action) { OnSkillDone = std::move(action); }
  /// The next move goes there.
  void SetCustomTargetPosition(Vec3 position) { customTargetPos = position; }
  void UseSkill() override;
  void StopMoveWhenTouchBuilding();

  void ResetForReuse() override;
  void OnFrame() override;

protected:
  void PutAway() override;
  void EndMovement();

  bool isUsingMovementSkill = false;

private:
  std::optional<Vec3> ChoosePlace();
  void SetMoving(bool isOn);

  float movementRadius = 6, moveSpeed = 8;
  float moveBackAngle = 30;  // degrees to either side of straight away
  float timeMove = 1;        // seconds at most
  float distanceTolerance = 0.1f;
  Ref<MoveMentSkillObstacleDetector> obstacleDetector;  // may be none
  FIELDS(BaseMovementSkill, movementRadius, moveSpeed, moveBackAngle, timeMove, distanceTolerance, obstacleDetector)

  Vec3 currTargetPos{0}, customTargetPos{0};
  float timeCounter = 0;
  std::function<void()> OnSkillDone;
};

/// A trigger below a movement skill: a building ends the move.
class MoveMentSkillObstacleDetector : public Component {
public:
  void SetColliderState(bool isOn) { Get<Collider>()->SetEnabled(isOn); }

  void OnWake() override { SetColliderState(false); }
  void OnContactEnter(Collider& other) override;

private:
  FIELDS(MoveMentSkillObstacleDetector)
};

}  // namespace Varnholt
