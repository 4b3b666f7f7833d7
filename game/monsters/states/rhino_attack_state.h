#pragma once
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

class IRhinoAnimation;

/// The attack of a monster with a long body, which has to wheel about before it can strike.
class RhinoAttackState : public AttackState {
public:
  /// What it wheels about; without one that is its own place.
  void SetRotatePoint(Node* pivot) { rotatePoint = pivot; }
  void Reset() { isPerformingAction = false; }

  void ResetForReuse() override { isRotating = isEndingRotate = isPerformingAction = false; }

protected:
  void Attack() override;

private:
  IRhinoAnimation* RhinoAnim() const;
  void Wheel(Vec3 toTarget);
  /// Does nothing else until the clip is over.
  void Perform(float (IRhinoAnimation::*play)(), bool rotatesAfterwards);
  Routine IEWait(float time, bool rotatesAfterwards);

  float rotateSpeed = 0;     // radians per second
  float minAngleRotate = 0;  // degrees that the target may be off
  FIELDS(RhinoAttackState, rotateSpeed, minAngleRotate)

  Ref<Node> rotatePoint;
  bool isRotating = false, isEndingRotate = false, isPerformingAction = false;
};

}  // namespace Varnholt
