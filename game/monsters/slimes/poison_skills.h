/// What a poison slime does unasked. Neither skill is in its chain, holds it, or cools down after a use.
#pragma once
#include "game/combat/attacks/poison_puddle.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Poisons as a puddle does, and slows as much as its template says.
class SlimePoisonCloud : public PoisonPuddle {
public:
  void SetData(float rateDmg, BaseCharacterController* character, float interval) override;

private:
  float _slowDownSpeed = 1;  // factor on speed
  FIELDS(SlimePoisonCloud, _slowDownSpeed)
};

/// Leaves the cloud.
class PoisonCloudSkill : public BaseSimpleMonsterSkill {
public:
  void UseSkill() override;

private:
  Ref<SlimePoisonCloud> cloudPrefab;
  FIELDS(PoisonCloudSkill, cloudPrefab)
};

/// A burst around the slime.
class PoisonSlimeRetaliationSkill : public BaseSimpleMonsterSkill {
public:
  /// Rolls.
  bool IsSkillReady() const override;
  void UseSkill() override;

protected:
  Node* GetImpactVfxPrefab() const override { return burnVFX.Get(); }

private:
  Ref<Node> vfxPrefab, burnVFX;
  FIELDS(PoisonSlimeRetaliationSkill, vfxPrefab, burnVFX)
};

}  // namespace Varnholt
