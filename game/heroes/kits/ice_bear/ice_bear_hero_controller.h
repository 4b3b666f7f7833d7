#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class FighterSupport;
class IceBearAttackBox;
class IceBearAttackLogic;
class IceBearSnowFlakeAttack;
class IceBearSnowflakeSkillConfig;
class IceBurst;
class IceForceSkill;
class IceMeteorSkill;
class IceMissiles;
class MageSupport;

/// The ice bear fights with his paws, and counts as a fighter and as a mage. His skills are ice force, ice burst, ice
/// meteor, and ice missiles. Whoever hits him may soon step on a snowflake, and freeze.
class IceBearHeroController : public BaseHeroController, public IFighterClass, public IMageClass {
public:
  IceForceSkill& GetIceForceSkill() const;
  IceBurst& IceBurstSkill() const;
  IceMeteorSkill& GetIceMeteorSkill() const;
  IceMissiles& IceMissilesSkill() const;
  IceBearAttackLogic& GetIceBearAttackLogic() const;
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }
  void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                          bool isNpc = false) override;

  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  /// For the clips of his blows. It hides by itself.
  void ShowAttackBox();
  void HideAttackBox();
  float GetBasicDamage() override;
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void MoveForwardInputDirection() override;
  void FollowFormation(float returnSpeed, float formationSpeed, bool isFollowFormationPos) override;

  // Ice force: shares of his damage and of his attack speed.
  bool IsInIceForceState() const { return isInIceForceState; }
  void SetBuffIceForceState(float buffAtkDamage, float buffAtkSpeed);
  void EndBuffIceForce();
  /// What it does to the damage of his other skills.
  float SkillAttackFactor() const { return isInIceForceState ? 1 + skillAttackMultiplier : 1; }

  void SpawnIceBurst(Vec3 position);

  void CheckAndUnlockAbilitySkill() override;

  // ---- ice_bear_hero_controller_cards.cpp
  void UnlockIceForce();
  void ApplyIceForceAdd(float multiplier, AdditionalCardType additionalCardType);
  /// The factor on the pace of monsters near him, the share that his other skills gain, and the size of the aura. Of
  /// each the better one stays.
  void UnlockIceForceSignature(float spdMultiplier, float buffMultiplier, float radiusAura);
  void UnlockIceBurst();
  void UnlockIceBurstSignature(float multiplier);
  void UnlockIceBurstMythic(float additionalCooldown, float customMythicDmgRate);
  void ApplyIceBurstAdd(float rate, AdditionalCardType additionalCardType);
  void ActivateIceAge(float cooldown, float duration);
  void UnlockIceMeteor();
  void UnlockIceMeteorSignature(float bonusWidth, float bonusLength);
  void UnlockIceMeteorMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockIceMeteorAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockIceMissiles();
  void UnlockIceMissilesSignature(Vec3 pileScale, bool isMythicLevel, float additionalCooldown,
                                  float customMythicDmgRate);
  using BaseHeroController::UnlockSignatureAttack;
  /// His blows freeze all around: by that chance, within so many tiles, for so long.
  void UnlockSignatureAttack(float rate, float radius, float duration, float vfxScale);
  void SetMageData(float atk, float radius) override;
  void SetFighterData(float percentHPLoss, float percentSpeedGain) override;

  /// It begins with a full cooldown.
  void UnlockUltimate() override;
  void UnlockDefaultSkillToTestBoss() override;
  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;

  // At once, whether they are ready or not.
  void UseIceForce();
  void UseIceBurst();
  void UseIceMeteor();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void PassHitOn(IDamageable* attacker, bool applyKnockBack, float damage);
  void CheckSnowflake();
  void ThrowSnowflake();
  Vec3 PlaceForSnowflake() const;
  void InterruptCharging();

  Ref<IceBearAttackBox> attackBox;
  Ref<Node> buffImpactVfxPrefab, buffCritImpactVfxPrefab;  // of its hits
  Ref<IceBearSnowflakeSkillConfig> iceBearSnowflakeConfig;
  Ref<IceBearSnowFlakeAttack> prefabsSnowflake;
  FIELDS(IceBearHeroController, attackBox, buffImpactVfxPrefab, buffCritImpactVfxPrefab, iceBearSnowflakeConfig,
         prefabsSnowflake)
  METHODS(IceBearHeroController, ShowAttackBox, HideAttackBox, UseIceMeteor)

  Ref<FighterSupport> fighterSupport;
  Ref<MageSupport> mageSupport;
  bool isInIceForceState = false;
  float buffOfIceForce = 0;         // on his damage, while it lasts
  float skillAttackMultiplier = 0;  // from the signature
  float iceForceSlow = 1, iceForceRadius = 0;

  bool isUnlockSnowflake = false;
  float rateActiveSnowflake = 0;
  int amountSnowflake = 0;
  float oaeRangeSnowflake = 0, aoeStunTimeSnowflake = 0, rangeSpawnSnowflake = 0, speedMoveSnowflake = 0;
  float cooldownSnowflake = 0, timeSnowFlake = 0;  // seconds: in full, and left
};

}  // namespace Varnholt
