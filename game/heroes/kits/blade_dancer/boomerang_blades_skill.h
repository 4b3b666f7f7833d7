#pragma once
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

namespace Varnholt {

class AttackBox;

/// Throws a blade that comes back; three at the mythic level. Whoever else throws blades for the dancer throws these.
class BoomerangBladesSkill : public BladeDancerSkill {
public:
  bool CanUseSkill() override;
  void UseSkill() override;
  /// They start beside `thrower` as they do beside the dancer, and return there.
  void SpawnBoomerangBlades(Node& thrower, Vec3 direction, float rateDmg,
                            const std::function<void(Vec3)>& onCatch = {});
  void SetBoomerangScale(float scale) { boomerangScale = scale; }

private:
  Routine Show();

  Ref<AttackBox> attackBoxPrefab;
  Ref<Node> catchVfxPrefab;
  float boomerangScale = 1;
  float bonusSkillChance = 0;
  // In crazy mode.
  std::string boomerang100 = "Boomerang100";
  float timeBoomerang100SkillCastAttack = 0;
  int spreadAmount = 3;
  float spreadAngle = 30;
  FIELDS(BoomerangBladesSkill, attackBoxPrefab, catchVfxPrefab, boomerangScale, bonusSkillChance, boomerang100,
         timeBoomerang100SkillCastAttack, spreadAmount, spreadAngle)
};

}  // namespace Varnholt
