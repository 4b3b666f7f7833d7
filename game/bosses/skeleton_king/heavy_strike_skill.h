#pragma once
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"

namespace Varnholt {

/// He raises his sword, and splits the ground ahead. In a combo another skill of his chain follows at once.
class HeavyStrikeSkill : public Base4PhaseSkeletonKingMonsterSkill {
public:
  using Base4PhaseSkeletonKingMonsterSkill::Configure;
  /// Also "rateDmg", "canCombo" and "listSkill".
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  float Scale() const;
  BaseSimpleMonsterSkill* ChooseCombo() const;
  Routine Combo(Ref<BaseSimpleMonsterSkill> next);

  float radius = 1, length = 4, boxIndicatorlength = 4;  // for a King of scale 1; `radius` is half the width
  Ref<Node> heavyStrikeVFX;                              // pooled
  bool canCombo = false;
  std::vector<std::string> listSkillCanCombo;
  FIELDS(HeavyStrikeSkill, radius, length, boxIndicatorlength, heavyStrikeVFX, canCombo, listSkillCanCombo)
};

}  // namespace Varnholt
