#pragma once
#include "game/heroes/kits/arthur/arthur_skill.h"

namespace Varnholt {

class AttackBox;
class ContinuousAttackBox;

/// Burns a cross into the ground; with its signature the cross stays as lava.
class GrandCrossSkill : public ArthurSkill {
public:
  bool isForceDisableBurnEffect = false;  // no lava

  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  void UseSkill() override;
  /// `rateDmg` is that of one tick.
  void UnlockSignature(float rateDmg, float duration);
  /// Counts at the mythic level.
  void SetCustomScale(float scale) { customScale = scale; }
  void ForceDestroyLavaAttack();

private:
  Routine Show();
  void Strike();
  void SpawnLavaAttackBox(Vec3 pos, Quat dir);
  float Size() const { return isUnlockedMythicLevel ? customScale : 1; }

  Ref<AttackBox> attackBox;
  Ref<ContinuousAttackBox> lavaAttackBoxPrefab;
  float interval = 0;  // seconds between the lava's ticks
  Ref<Node> attackVfxPrefab;
  FIELDS(GrandCrossSkill, attackBox, lavaAttackBoxPrefab, interval, attackVfxPrefab)

  float lavaRateDmg = 0, lavaDuration = 0;
  float customScale = 1;
  std::vector<Ref<ContinuousAttackBox>> listAttackLava;
};

}  // namespace Varnholt
