#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class ArrowAttackBox;
class GunMasterRedButtonSkillConfig;
class GunMasterSkill;
class GunMasterSkill1;
class GunMasterSkill1Particle;
class GunMasterSkill2;
class GunMasterUavAttacker;
class GunsMasterAttackLogic;
struct GunMasterRedButtonSkillLevel;
class WildFireSkill;

/// The gun master, with a pistol in each hand. His skills are shotgun barrage, piercing shot, wild fire and the bombs
/// of it's show time. Once he is experienced enough, his shots call drones.
class GunMasterHeroController : public BaseHeroController {
public:
  GunsMasterAttackLogic& GetGunsMasterAttackLogic() const;
  WildFireSkill& GetWildFireSkill() const;
  Vec3 GunSkill2Position() const { return gunSkill2->Position(); }
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }

  void ProcessLogicNormalAttack() override;

  /// A burst of pellets; `bonusNumBullet` come on top of what it has.
  void SpawnSkill1Particle(float skillDataRateDamage, int bonusNumBullet);
  /// One bullet, `offset` from the way he faces. The barrels take turns: `pos` counts.
  void SpawnSkill1ParticleMythic(float skillDataRateDamage, const Ref<AttackData>& data, Quat offset, int pos);
  /// On the barrel whose turn it is.
  void ShowMuzzleFlash(int pos) const;

  void CheckAndUnlockAbilitySkill() override;
  void LearnRedButton(const GunMasterRedButtonSkillLevel& row);
  void SpawnUavRedButtonSkill();

  void Dead(DeathType deathType = DeathType::Normal) override;
  void Victory() override;
  void Lose() override;
  void UnloadStuffWhenChangeStage() override;

  // ---- gun_master_hero_cards.cpp
  using BaseHeroController::UnlockSignatureAttack;
  /// `level` bullets more, from 1 to 3.
  void UnlockSignatureAttack(float rateDmg, int level);
  void UnlockShotgunBarrage();
  void UnlockShotgunBarrageMythic(float additionalCooldown, float customMythicDmgRate);
  /// Instead of what an earlier card gave.
  void UnlockShotgunBarrageSignature(int bonusNumBullet);
  void UnlockShotgunBarrageAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockPiercingShot();
  void UnlockPiercingShotSignature(float bonusRange);
  void UnlockPiercingShotAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockPiercingShotMythic(float scale, float additionalCooldown, float customMythicDmgRate);
  void UnlockWildFire();
  void UnlockWildFireSignature(int bonusMinTarget, int bonusMaxTarget);
  void UnlockWildFireAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockWildFireMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockItsShowTime();
  void UnlockItsShowTimeMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockItsShowTimeSignature(int bonusNumBomb);
  void ActivateMiniGun(float cooldown, float duration);
  void ActivatePiercingAll(float cooldown, float duration);

  /// It begins with a full cooldown.
  void UnlockUltimate() override;
  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;
  void UnlockDefaultSkillToTestBoss() override;

  // At once, whether they are ready or not.
  void UseWildFireSkill();
  void ManualUseUltimate();

  void OnStart() override;
  void OnFrame() override;

private:
  GunMasterSkill1& ShotgunBarrage() const;
  GunMasterSkill2& PiercingShot() const;
  void LearnMythicQuietly(BaseHeroSkill& skill, float additionalCooldown, float customMythicDmgRate);

  const Node& Barrel(int pos) const;
  Routine SoundShot(float time);
  void Shoot(float time, int indexAttackAnim, float rateDmg, bool isLast = true);
  Routine IESpawnNormalBullet(float time, int indexAttackAnim, float rateDmg, bool isLast);
  void Fire(const Ref<ArrowAttackBox>& bullet, const Node& gun, Quat rotation, float rateDmg,
            const Ref<AttackData>& data);
  void CheckRedButtonSkill();
  void EndCasts(void (GunMasterSkill::*end)());

  Ref<ArrowAttackBox> normalBullet;
  Ref<Node> gunLeft, gunRight;
  Ref<Node> gunSkill2;
  Ref<Node> gunSkill1Transform, gunSkill1Transform2, gunSkill1Transform3;  // of the burst, and of the two barrels
  Ref<GunMasterSkill1Particle> skill1VFXPrefab;
  Ref<ArrowAttackBox> skill1PrefabMythic;
  Ref<Node> muzzleNormalAttack;
  // Seconds from the start of an upgraded normal attack to each of its bullets.
  float timeUpgradeAttackFrame1 = 0, timeUpgradeAttackFrame2 = 0;
  float timeUpgradeAttackFrame3 = 0.6f, timeUpgradeAttackFrame4 = 0.7f;
  Ref<GunMasterRedButtonSkillConfig> gunMasterRedButtonSkillConfig;
  Ref<GunMasterUavAttacker> uavAttacker;
  FIELDS(GunMasterHeroController, normalBullet, gunLeft, gunRight, gunSkill2, gunSkill1Transform, gunSkill1Transform2,
         gunSkill1Transform3, skill1VFXPrefab, skill1PrefabMythic, muzzleNormalAttack, timeUpgradeAttackFrame1,
         timeUpgradeAttackFrame2, timeUpgradeAttackFrame3, timeUpgradeAttackFrame4, gunMasterRedButtonSkillConfig,
         uavAttacker)
  METHODS(GunMasterHeroController, UseWildFireSkill, ManualUseUltimate)

  float extraAttackRateDmg = 0;  // of every bullet after the first

  // His drones
  bool isUnlockRedButtonSkill = false;
  int amountUav = 0;
  float cooldownRedButtonSkill = 0, currentCooldownRedButtonSkill = 0;
  float rateActiveRedButtonSkill = 0, timeAliveRedButtonSkill = 0;
  float aspRedButtonSkill = 0, rateDmgRedButtonSkill = 0;
  float speedMoveRedButtonSkill = 0, speedFollowRedButtonSkill = 0, distanceToFollow = 0;
  float rangeAoeExploreRedButtonSkill = 0, rateDmgExploreRedButtonSkill = 0;
};

}  // namespace Varnholt
