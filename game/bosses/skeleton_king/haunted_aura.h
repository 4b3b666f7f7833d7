#pragma once
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"

namespace Varnholt {

/// He roars: for a while he and the monsters around him are tougher and faster. It cools down only afterwards.
class HauntedAura : public Base4PhaseSkeletonKingMonsterSkill {
public:
  using Base4PhaseSkeletonKingMonsterSkill::Configure;
  /// Also "reduceDmgAmount", "buffSpeedAmount" and "timeBuff"; what is missing stays.
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return !isBuffing && Base4PhaseSkeletonKingMonsterSkill::IsSkillReady(); }

  void ResetForReuse() override { Base4PhaseSkeletonKingMonsterSkill::ResetForReuse(), isBuffing = false; }

private:
  bool CoolsDown() const override { return !isBuffing && Base4PhaseSkeletonKingMonsterSkill::CoolsDown(); }
  void EnterSkillPhase() override;
  void PutAway() override;
  void BuffAllNearByBone() const;
  void EndBuff();

  float buffHealthAmount = 0, buffSpeedAmount = 0;  // shares: less damage taken, faster
  float timeHauntedAura = 0, radius = 0;
  LayerMask enemyLayer{"Enemy"};
  Ref<Node> buffVFX, buffLoopVFX;
  FIELDS(HauntedAura, buffHealthAmount, buffSpeedAmount, timeHauntedAura, radius, enemyLayer, buffVFX, buffLoopVFX)
  METHODS(HauntedAura, EndBuff)

  bool isBuffing = false;
};

}  // namespace Varnholt
