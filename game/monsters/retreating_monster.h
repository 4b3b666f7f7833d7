#pragma once
#include "game/monsters/ranged_bone_monster.h"

namespace Varnholt {

/// After each attack it runs a few steps away from its target, and thinks of nothing else meanwhile.
class RetreatingMonster : public RangedBoneMonster {
public:
  /// The farthest ground behind it; where it stands when there is none.
  static Vec3 GetPointBehind(Vec3 currentPos, Vec3 forwardDir, float distance, float radius);
  /// It gives up when it gains no ground, or when something takes hold of it.
  Routine MoveToNewPos(Vec3 point);
  bool IsMovingState() const { return ieMove.IsRunning(); }

  void EndAttackNew() override;
  void OnFrame() override;

private:
  FIELDS(RetreatingMonster)

  RoutineHandle ieMove;
};

}  // namespace Varnholt
