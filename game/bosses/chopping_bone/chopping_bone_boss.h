#pragma once
#include "game/bosses/melee_boss.h"

namespace Varnholt {

class BoneLeapSkill;
class ChoppingBoneBossInstancedAnimationController;

/// What the boss forgets between two lives.
struct ChoppingBoneBossLife {
protected:
  std::vector<Ref<BaseMonster>> _listSpawn;  // its minions, until they have died for good
};

/// The master of the chopping bones: throws them at the squad and jumps after them, or jumps away and heals behind its
/// shield. Meanwhile it doesn't turn, so that one can walk round it.
class ChoppingBoneBoss : public MeleeBoss, ChoppingBoneBossLife {
public:
  /// Backwards, away from the squad where there is ground, and never far. It lands with the weight of its bone leap,
  /// and goes on with `OnJumpDone` as if attacking.
  void JumpFarFromPlayer(std::function<void()> OnJumpDone);
  /// Out of any jump, onto the ground.
  void BreakOffJump();
  JumpController& GetJumpController() const { return *jumpController; }

  void PlayChoppingSummon();
  /// Gives its length.
  float PlayChoppingSummonEnd();
  ChoppingBoneBossInstancedAnimationController& GetAnimationController() const;

  std::vector<Ref<BaseMonster>>& ListSpawn() { return _listSpawn; }
  /// Without those who lie there as a heap.
  std::vector<Ref<BaseMonster>> LivingMinions() const;

  void ResetForReuse() override { MeleeBoss::ResetForReuse(), ChoppingBoneBossLife::operator=({}); }
  void OnFrame() override;

private:
  Vec3 GetJumpTarget() const;
  static Vec3 RotateDirection(Vec3 direction, float angleDegrees) { return TurnAbout(up, angleDegrees) * direction; }
  bool IsPointOnNavMesh(Vec3 point) const;
  Vec3 GetNearestNavMeshPoint(Vec3 point) const;

  Ref<BoneLeapSkill> boneLeapSkill;
  float jumpDistance = 5, navMeshSampleRadius = 1;
  float maxRandomAngle = 30;  // degrees to either side
  FIELDS(ChoppingBoneBoss, boneLeapSkill, jumpDistance, navMeshSampleRadius, maxRandomAngle)

  Vec3 currTargetPos{0};
};

ChoppingBoneBoss& ChoppingBoneBossOf(const BaseSimpleMonsterSkill& skill);

}  // namespace Varnholt
