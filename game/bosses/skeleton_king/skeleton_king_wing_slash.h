#pragma once
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class BaseMovementSkill;

/// A blade of ghostly light flies along its mark.
class SkeletonKingWingSlash : public Base4PhaseSkeletonKingMonsterSkill {
public:
  using Base4PhaseSkeletonKingMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;
  void UseSkill() override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  Routine ShowSlash();

  float rateDmg = 1;
  float radius = 1, length = 10;  // of the mark
  Ref<ArrowAttackBox> slashPrefab;
  Ref<Node> slashTransform;  // where it leaves
  float projectileSpeed = 10, maxProjectileDistance = 10;
  Ref<Node> wingSlashVFX;
  float delayShowWingSlashVFX = 0;
  Ref<BaseMovementSkill> skeletonKingMovementSkill;  // comes first; may be none
  FIELDS(SkeletonKingWingSlash, rateDmg, radius, length, slashPrefab, slashTransform, projectileSpeed,
         maxProjectileDistance, wingSlashVFX, delayShowWingSlashVFX, skeletonKingMovementSkill)
};

}  // namespace Varnholt
