#pragma once
#include "game/heroes/kits/gun_master/gun_master_skill.h"

namespace Varnholt {

/// Shotgun barrage: a burst of pellets that hurt where they strike; at the mythic level fan upon fan of bullets.
class GunMasterSkill1 : public GunMasterSkill {
public:
  void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All) override;
  /// More pellets in each burst.
  void SetBonusNumBullet(int number) { bonusNumBullet = number; }
  void AddBonusAttack(float bonusRateAttack) override;

private:
  Routine Show() override;
  Routine Burst();
  Routine Fans();
  void FireFan(int turn);

  int numBulletInTurn = 9, numTurnMythic = 20;
  float timePerFrameMythic = 0.2f, timeAttackMythic = 0.3f;  // seconds from fan to fan, and until the first
  float angle = 5;                                           // degrees between two bullets
  float mythicBulletRateDmg = 0.5f;
  FIELDS(GunMasterSkill1, numBulletInTurn, numTurnMythic, timePerFrameMythic, timeAttackMythic, angle,
         mythicBulletRateDmg)

  int bonusNumBullet = 0;
  float bonusAttack = 1;  // of cards, for the bullets, whose damage is not that of the table
};

}  // namespace Varnholt
