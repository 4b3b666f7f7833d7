#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class HolyFlameAttacker;

/// Holy flame: a blast all around her. A card leaves a flame that throws fire balls; the mythic one follows her.
class ArielUltimateSkill : public BaseHeroSkill {
public:
  /// It has no chance to roll.
  bool CanUseSkill() override;
  void UseSkill() override;

private:
  Routine Cast();
  void Explode();
  void SpawnAttacker();
  void CastSkillDone();

  Ref<Node> explodeVfxPrefab;
  Ref<HolyFlameAttacker> holyFlameAttacker;
  FIELDS(ArielUltimateSkill, explodeVfxPrefab, holyFlameAttacker)
  METHODS(ArielUltimateSkill, CastSkillDone)
};

}  // namespace Varnholt
