/*
 * Attack runs a cycle over three flags: off target, it plays the start clip, then wheels a little
 * per call until it faces the target, plays the end clip and strikes. Perform starts a clip and
 * IEWait clears the way once its time is up, so the next call of Attack goes on from there.
 */
#include "game/monsters/states/rhino_attack_state.h"

#include "engine/time/clock.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_visual.h"
#include "game/monsters/animation/rhino_instanced_animation_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

IRhinoAnimation* RhinoAttackState::RhinoAnim() const {
  return dynamic_cast<IRhinoAnimation*>(monster->characterVisual->animatorControl.Get());
}

void RhinoAttackState::Attack() {
  const Vec3 toTarget = Flat(monster->characterAttackLogic->GetTargetAttackPosition() - monster->Position());
  const auto facesIt = [&] { return DegreesBetween(monster->node->Forward(), toTarget) < minAngleRotate; };
  if (isRotating) {
    Wheel(toTarget);
    if (!facesIt()) return;
    isRotating = false;
    isEndingRotate = true;
    return Perform(&IRhinoAnimation::PlayRotateEnd, false);
  }
  if (isPerformingAction) return;
  // After the end clip the angle is not measured again, so a target that keeps moving can't hold
  // off the blow with turn after turn.
  if (!std::exchange(isEndingRotate, false) && !facesIt()) return Perform(&IRhinoAnimation::PlayRotateStart, true);
  monster->Attack();
}

void RhinoAttackState::Wheel(Vec3 toTarget) {
  Node& body = *monster->node;
  const Node& pivot = rotatePoint ? *rotatePoint : body;
  const Vec3 facing = Flat(pivot.Forward()), center = pivot.Position();
  // Capped by the angle that is left, so it can't turn past the target: at 2 radians per second, a
  // frame of 0.02 s allows about 2.3 degrees.
  const float degrees = std::min(DegreesBetween(facing, toTarget), rotateSpeed * Time::Frame() * toDegrees);
  // Facing +z with the target at -x, this is 0 * 0 - (-1) * 1 = 1: to the left, hence a negative
  // turn.
  const bool isToTheLeft = toTarget.z * facing.x - toTarget.x * facing.z > 0;
  const Quat turn = TurnAbout(up, isToTheLeft ? -degrees : degrees);
  body.SetPlace(center + turn * (body.Position() - center), turn * body.Rotation());
}

// Without an animation the wait is 0 seconds, but the flags still pass through IEWait.
void RhinoAttackState::Perform(float (IRhinoAnimation::*play)(), bool rotatesAfterwards) {
  isPerformingAction = true;
  IRhinoAnimation* animation = RhinoAnim();
  monster->StartRoutine(IEWait(animation ? (animation->*play)() : 0, rotatesAfterwards));
}

Routine RhinoAttackState::IEWait(float time, bool rotatesAfterwards) {
  co_await Seconds(time);
  isPerformingAction = false;
  isRotating = rotatesAfterwards;
}

}  // namespace Varnholt
