#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class ContinuousAttackBox;

/// The air around Tesla gives shocks for a while. At the mythic level lightning jumps out of whoever falls in it.
class ElectricFieldSkill : public BaseHeroSkill {
public:
  /// The field keeps the rate and the length that the skill has now.
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  void UseSkill() override;
  /// At once, or before it has begun. Its cooldown starts then.
  void EndField();
  void UnlockSignature(float sizeMultiplier);
  using BaseHeroSkill::UnlockMythic;
  /// The radius is in metres.
  void UnlockMythic(float rate, float radius, float rateDmg, float dmgReductionPerUnit, int numTarget);

  void OnStart() override;

private:
  Routine Show();
  void PlaySoundLoop();
  void OnTargetDead(Vec3 position);

  Ref<ContinuousAttackBox> attackBox;
  Ref<Node> sfx;  // hums while it is on
  FIELDS(ElectricFieldSkill, attackBox, sfx)
  METHODS(ElectricFieldSkill, PlaySoundLoop)

  float timeOfField = 0;
  RoutineHandle field;
  float rateExplosion = 0, radius = 0, rateDmg = 0, dmgReductionPerUnit = 0;
  int numTarget = 0;
};

}  // namespace Varnholt
