/*
 * Fires either one burst of pellets or, once the mythic level is unlocked, a long series of bullet
 * fans. Show picks the branch, waits for it and then ends the cast. The hero controller spawns the
 * projectiles, while this code decides on timing, direction and damage rate.
 */
#include "game/heroes/kits/gun_master/gun_master_skill1.h"

#include "game/core/helpers/random_helper.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

namespace Varnholt {

void GunMasterSkill1::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  GunMasterSkill::SetData(data, hero, atkType);
  bonusAttack = 1;
}

void GunMasterSkill1::AddBonusAttack(float bonusRateAttack) {
  GunMasterSkill::AddBonusAttack(bonusRateAttack);
  // Factors multiply: 1.2 and then 1.5 leave 1.8. Only the fans read the product.
  bonusAttack *= bonusRateAttack;
}

Routine GunMasterSkill1::Show() {
  // EndCast resets it again; this earlier reset covers a cast that is broken off before it gets
  // there.
  ResetCooldown();
  baseHeroOwner->SetIsAttacking(true);
  if (isUnlockedMythicLevel)
    co_await Fans();
  else
    co_await Burst();
  EndCast();
}

Routine GunMasterSkill1::Burst() {
  baseHeroOwner->PlaySkillAnim(skillData->skillName);
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  co_await Seconds(timeEnableAttackCollider);
  GunMaster().SpawnSkill1Particle(skillData->rateDamage, bonusNumBullet);
  ShakeCamera();
  co_await Seconds(timeEndSkillAfterFrameAttack);
  baseHeroOwner->SetIsAttacking(false);
}

Routine GunMasterSkill1::Fans() {
  baseHeroOwner->PlaySkillAnim("Attack1Mythic");
  co_await Seconds(timeAttackMythic);
  // With the default times the first fan leaves after 0.3 seconds and turn 20, the last, 4 seconds
  // later.
  for (int turn = 0; turn <= numTurnMythic; ++turn) {
    if (turn > 0) co_await Seconds(timePerFrameMythic);
    FireFan(turn);
  }
  baseHeroOwner->SetIsAttacking(false);
  co_await Seconds(baseHeroOwner->PlaySkillAnim("Attack1MythicEnd"));
}

void GunMasterSkill1::FireFan(int turn) {
  if (SoundManager::instance) SoundManager::instance->PlayAvengerShot();
  GunMaster().ShowMuzzleFlash(turn);
  std::vector<Quat> directions;
  const int half = numBulletInTurn / 2;
  for (int i = -half; i < half; ++i) directions.push_back(TurnAbout(up, angle * float(i)));
  // Changes only the order in which the bullets spawn, not the directions of the fan.
  RandomHelper::Shuffle(directions, engineRandom);
  for (const Quat& direction : directions)
    GunMaster().SpawnSkill1ParticleMythic(mythicBulletRateDmg * bonusAttack, attackData, direction, turn);
}

}  // namespace Varnholt
