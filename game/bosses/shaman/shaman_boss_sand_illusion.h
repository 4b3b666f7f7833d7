#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class ShamanBoss;

/// The boss and illusions of him surround his target; one after the other they call the hand of sand. After some time
/// the illusions that are left fall apart.
class ShamanBossSandIllusion : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "illusionDuration", "numIllusion" with himself, "summonRadius", "illusionHP", "illusionRateDmg" and
  /// "illusionSkillChargeTime".
  void Configure(const Value& params) override;
  void UseSkill() override;
  /// Instead of his next shot. Rolls.
  bool ShouldTriggerSandTornado() const;
  void RemoveIllusion(BaseMonster& illusion) { std::erase(bonusBoss, &illusion); }

  void OnFrame() override;

private:
  ShamanBoss& Boss() const;
  Routine MakeIllusions();
  /// False when there is no ground around his target.
  bool Surround();
  Task<> SummonIllusion(Vec3 point);
  void Command(BaseMonster& illusion);
  void FallApart();
  void PutAway() override;

  int summonMonsterId = 48;
  float timeEffect = 10;  // seconds that they last
  float triggerTornadoRate = 0;
  Ref<Node> buffVFX;
  float timeCharging = 1, timeSummonFrame = 0.5f, timeUseHandOfDesert = 0.5f;
  int summonCount = 4;
  float summonRadius = 5;
  float delayIllusionAttackSandHand = 1;  // from one hand to the next
  float timeIllusionSkillCharge = 1;
  bool isIllusionAttack = true;
  float illusionHP = 1000, illusionRateDmg = 1.5f;
  FIELDS(ShamanBossSandIllusion, summonMonsterId, timeEffect, triggerTornadoRate, buffVFX, timeCharging,
         timeSummonFrame, timeUseHandOfDesert, summonCount, summonRadius, delayIllusionAttackSandHand,
         timeIllusionSkillCharge, isIllusionAttack, illusionHP, illusionRateDmg)

  std::vector<Ref<BaseMonster>> bonusBoss;
  bool isUsing = false;  // their time runs
  float cooldownEffect = 0;
};

/// Marks an illusion.
class ShamanBossIllussion : public Component {
  FIELDS(ShamanBossIllussion)
};

}  // namespace Varnholt
