/// The two skills of the Slime King.
#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class ContinuousAttackBox;
class SlimeKing;

/// He melts, and flows after the heroes. It ends when he takes his shape again.
class LiquidSkill : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// "duration", "speed", "rateDmg" and "interval".
  void Configure(const Value& params) override;
  void UseSkill() override;
  /// Gives him back his own speed and range.
  void SetOriginStas();

private:
  bool LetsMonsterAct() const override { return true; }
  SlimeKing& King() const;

  float time = 3;
  float speed = 0;                     // 0 is his own
  float rateDmg = 0, interval = 0;     // of the area's ticks
  Ref<ContinuousAttackBox> attackBox;  // shows with the form
  float atkRange = 0;                  // in tiles
  FIELDS(LiquidSkill, time, speed, rateDmg, interval, attackBox, atkRange)

  float originSpeed = 0, originAtkRange = 0;
};

/// He comes down three times on a marked circle, and each time mini slimes splash off him.
class SlimeHop : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  void Configure(const Value& params) override;
  void CastAttack();
  void SpreadWaterProjectiles(int count);
  void ShowHopVFX() { slimeHopVFX->SetActive(true); }
  void HideHopVFX() { slimeHopVFX->SetActive(false); }

protected:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override { StartRoutine(HopThrice()); }
  void PutAway() override;

private:
  SlimeKing& King() const;
  /// The circle is full when he comes down.
  void Mark(float seconds);
  Routine HopThrice();

  float rateDmg = 0;
  int numWaterPuddleToSpread = 5;  // at each blow
  float radius = 3, length = 1;
  Ref<Node> slimeHopVFX;         // a child, played at each blow
  float delay1 = 1, delay2 = 1;  // seconds between the blows
  std::vector<float> spreadWaterPuddleRadius{1, 2, 3, 4, 5};
  FIELDS(SlimeHop, rateDmg, numWaterPuddleToSpread, radius, length, slimeHopVFX, delay1, delay2,
         spreadWaterPuddleRadius)
  METHODS(SlimeHop, HideHopVFX)
};

class SlimeLiquidSkill : public BaseSimpleMonsterSkill {
  FIELDS(SlimeLiquidSkill)
};

}  // namespace Varnholt
