#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// While it dances, wave after wave of large dancers joins it, and leaps into a ring around the squad.
class DancingBuff : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "numSummon", in each wave.
  void Configure(const Value& params) override;
  void UseSkill() override;
  void ResetForReuse() override;

  bool isDancing = false;

private:
  using Dancers = std::vector<Ref<BaseMonster>>;

  void PutAway() override;
  Routine Dance();
  Routine Call(Dancers& wave);
  Vec3 PlaceInWave(int number) const;
  void LeapAroundSquad(const Dancers& wave);
  void Leap(BaseMonster& dancer, Vec3 place) const;

  Ref<Node> buffVFX;
  // Shares of the damage, and of the speed.
  float buffShield = 0.3f, minionBuffShield = 0, buffSpeed = 0.2f;
  float buffatkAmount = 1;  // added to the rate of the dancers' blows
  float dancingTime = 10;   // seconds that its own shield and speed last
  int numMonsterEachWave = 6, waveSummon = 3;
  float delayStartSummon = 1, delayToJump = 1, waveInterval = 3;  // seconds
  float summonRadius = 3;
  float jumpAroundTargetRadius = 3, minDistanceToJump = 3;  // who is nearer to its place walks
  int minionId = 4;
  Vec3 customMinionScale{2};
  FIELDS(DancingBuff, buffVFX, buffShield, minionBuffShield, buffSpeed, buffatkAmount, dancingTime, numMonsterEachWave,
         waveSummon, delayStartSummon, delayToJump, waveInterval, summonRadius, jumpAroundTargetRadius,
         minDistanceToJump, minionId, customMinionScale)
};

}  // namespace Varnholt
