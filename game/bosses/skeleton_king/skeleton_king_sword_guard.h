#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Raised by hits, never by the chain: they hurt him less, and every `Max_num_Blocked`th guard is answered.
class SkeletonKingSwordGuard : public BaseSimpleMonsterSkill {
public:
  float rateBlock = 0;        // chance
  float decreaseDmgRate = 1;  // factor on what he blocks
  int Max_num_Blocked = 3;
  bool isPlayingDefendAnim = false;

  using BaseSimpleMonsterSkill::Configure;
  /// Unlocks it.
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return !skillData.value().isLock && !isPlayingDefendAnim; }
  /// Rolls.
  bool IsBlockThisTurn() const;
  /// Nothing while he attacks.
  void UseSkill() override;

  void ResetForReuse() override;

private:
  Routine Guard();
  void EndSwordGuard();
  void PutAway() override;

  float timeGuard = 1;                           // seconds
  Ref<BaseSimpleMonsterSkill> heavyStrikeSkill;  // the answer
  Ref<Node> shieldVFX;
  FIELDS(SkeletonKingSwordGuard, rateBlock, decreaseDmgRate, Max_num_Blocked, timeGuard, heavyStrikeSkill, shieldVFX)

  int numBlocked = 0;
};

}  // namespace Varnholt
