/*
 * Takes the monster to a chosen point on the ground, a step in each frame. UseSkill picks the
 * point and switches the move on; OnFrame pushes the monster until it is near enough, its time is
 * up or a building is touched. EndMovement then runs the follow-up in OnSkillDone, or ends the
 * skill in the usual way.
 */
#include "game/monsters/skills/base_movement_skill.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr float moveGroundWithin = 5;

void BaseMovementSkill::UseSkill() {
  BaseSimpleMonsterSkill::UseSkill();
  const std::optional<Vec3> place = ChoosePlace();
  if (!place) {
    Log("Can't find pos to move!!!");
    // Dropped here, or it would run after some later move that it wasn't meant for.
    OnSkillDone = nullptr;
    return ReturnIdleAfterSkill();
  }
  currTargetPos = *place;
  timeCounter = 0;
  FaceSquad();
  SetMoving(true);
}

/// Away from the squad, or else to one of the other three sides.
std::optional<Vec3> BaseMovementSkill::ChoosePlace() {
  const Vec3 away = Flat(monster->Position() - SquadPosition());
  // With a radius of 6, a monster 4 from the squad moves 2 outwards. At 9 the distance is -3,
  // which turns the first direction back towards the squad.
  const float distance = movementRadius - glm::length(away);
  for (float side : {0.0f, 90.0f, 180.0f, 270.0f}) {
    const Vec3 direction = Normalized(TurnAbout(up, side + engineRandom.Float(-moveBackAngle, moveBackAngle)) * away);
    // Taken on the first pass and cleared, so if no ground is near it the remaining sides are
    // tried from the squad's position. A zero vector means that no place was set.
    const Vec3 custom = std::exchange(customTargetPos, Vec3(0));
    const Vec3 candidate = custom != Vec3(0) ? custom : node->Position() + direction * distance;
    if (std::optional<Vec3> ground = NearestGround(candidate, moveGroundWithin)) return ground;
  }
  return {};
}

void BaseMovementSkill::SetMoving(bool isOn) {
  isUsingMovementSkill = isOn;
  if (obstacleDetector) obstacleDetector->SetColliderState(isOn);
}

void BaseMovementSkill::OnFrame() {
  BaseSimpleMonsterSkill::OnFrame();
  if (!isUsingMovementSkill) return;
  monster->ForceMove(Flat(currTargetPos - node->Position()), moveSpeed, true);
  timeCounter += Time::Frame();
  // The time limit ends a move that can't get within the tolerance.
  if (timeCounter >= timeMove || glm::length(Flat(currTargetPos - monster->Position())) <= distanceTolerance)
    EndMovement();
}

void BaseMovementSkill::StopMoveWhenTouchBuilding() {
  if (isUsingMovementSkill) EndMovement();
}

void BaseMovementSkill::EndMovement() {
  SetMoving(false);
  monster->ReleaseMovement();
  // Taken out before it runs, so the follow-up can set a new action without losing it. The monster
  // is still held at that point; the follow-up must end the skill or begin another.
  const std::function<void()> next = std::exchange(OnSkillDone, nullptr);
  if (!next) return ReturnIdleAfterSkill();
  FaceTarget();
  next();
}

void BaseMovementSkill::PutAway() {
  SetMoving(false);
  OnSkillDone = nullptr;
  // A place set for a move that was broken off must not steer the next one.
  customTargetPos = Vec3(0);
}

void BaseMovementSkill::ResetForReuse() {
  BaseSimpleMonsterSkill::ResetForReuse();
  PutAway();
}

void MoveMentSkillObstacleDetector::OnContactEnter(Collider& other) {
  static const Layer building = "Building";
  if (other.node->GetLayer() == building) node->GetInParents<BaseMovementSkill>()->StopMoveWhenTouchBuilding();
}

}  // namespace Varnholt
