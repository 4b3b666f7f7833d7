#pragma once
#include "engine/events/shared.h"
#include "game/combat/attacks/attack_data.h"
#include "game/data/heroes/skill_data.h"
#include "game/heroes/skills/skill.h"

namespace Varnholt {

class CharacterAttackLogic;

ENUM(TargetingType, TARGET_UNIT, NO_TARGET)

/// One of a hero's three skills, or the ultimate: its cooldown, chance and upgrades, and the hit tests that kits build
/// on. It is locked until a card opens it.
class BaseHeroSkill : public Component, public ISkill {
public:
  using Targets = std::vector<Ref<IDamageable>>;

  bool isActive = false;  // for kits whose skill lasts
  bool isUltimateSkill = false;
  bool isFreeToUse = false;  // crazy mode
  bool isUnlockedMythicLevel = false, hasUnlockSignature = false;
  float cooldown = 0, timeCooldownCounter = 0;  // seconds: in full, and left
  float timeEnableAttackCollider = 0.5f;        // from its use to its hit
  SkillData* skillData = nullptr;               // its row in the hero's `heroSkillConfig`, once it is bound
  Ref<AttackData> attackData;                   // its own copy, once it is bound
  Ref<BaseHeroController> baseHeroOwner;
  std::function<void()> onSkillDone;

  /// Binds it to its hero, and locks it.
  virtual void SetData(SkillData& data, BaseHeroController& hero, AttackType atkType = AttackType::All);
  void Lock();
  /// It is ready at once.
  void Unlock();
  bool IsLocked() const { return !skillData || skillData->isLock; }

  /// Rolls its chance.
  bool CanUseSkill() override;
  bool CanTargetUnit() override;
  /// What every cast begins with.
  void UseSkill() override;
  AttackType GetAttackType() const override { return attackType; }
  virtual float GetRateActiveSkill() const { return skillData->rateActiveSkill * (1 + buffRate); }
  virtual void CancelCast() {}
  LayerMask LayerAttack() const;

  virtual bool IsCooldownReady() const { return timeCooldownCounter <= 0; }
  void ResetCooldown() { timeCooldownCounter = CooldownInForce() * (1 - buffCooldown); }
  void InstanceReady() { timeCooldownCounter = 0; }
  virtual void ForceRefresh() { InstanceReady(); }
  float GetPercentCooldown() const { return CooldownInForce() > 0 ? timeCooldownCounter / CooldownInForce() : 0; }
  int GetTimeCooldown() const { return int(timeCooldownCounter); }
  /// Crazy mode. Its own cooldown counts meanwhile, when it has one, and leaves `cooldown` to the cards.
  void SetFreeToUse(std::optional<float> ownCooldown = {}) { isFreeToUse = true, crazyCooldown = ownCooldown; }
  void SetNormalToUse() { isFreeToUse = false, crazyCooldown.reset(); }
  /// Shares: more chance, and less cooldown.
  void SetBuffRateCooldown(float rate, float cooldownCut) { buffRate = rate, buffCooldown = cooldownCut; }
  void ResetAllBuffs() { SetBuffRateCooldown(0, 0); }
  void UpdateRangeFromHero();

  // Upgrades. Distances are in tiles.
  virtual void AddBonusAttack(float bonusRateAttack) { skillData->rateDamage *= bonusRateAttack; }
  void AddBonusChance(float bonusChance) { skillData->rateActiveSkill += bonusChance; }
  void AddDuration(float rate) { skillData->timeActiveSkill *= rate; }
  void AddCooldownSkill(float rate) { cooldown *= rate; }
  void DecreaseCooldown(float rate) { cooldown *= 1 - rate; }
  void AddExtraRadius(float extraRadius);
  void AddBonusProjectileRange(float bonusRange) { skillData->projectileRange *= bonusRange; }
  void AddNumSpawnUnit(int bonusNum) { skillData->unitSpawnNo += bonusNum; }
  void AddAreaAttack(float timeAttack, float timeInterval, float rateDmg, float range);
  void AddBonusHpToHero(float valueRate);
  void AddAttacker(float speed, float time, float range, float dmg);
  void AddKnockbackEffect(float knockbackDistance, float time);
  void DisableKnockback();
  /// A rate of 0 leaves the damage as it is.
  virtual void UnlockMythic(float additionalCooldown, float customMythicDmgRate);
  void ApplyLimitBreakStas() {}
  void UpgradeAdditional() {}

  // They hit whoever no shield covers, and give those. Without a rate or an effect the skill's own counts.
  Targets SphereCheck(Vec3 center, float radius, bool deadKnockBack = false, std::optional<float> rateDmg = {},
                      AttackData* atkData = nullptr);
  Targets BoxCheck(Vec3 center, Vec3 halfExtents, Quat orientation, bool hasKnockedBack = false,
                   std::optional<float> rateDmg = {}, AttackData* atkData = nullptr);
  Targets HitTargets(std::span<Collider* const> colliders, Vec3 pos, bool deadKnockBack = false,
                     std::optional<float> rateDmg = {}, AttackData* atkData = nullptr);

  virtual void ShowCastVfx();
  void ShowImpactVFX(Vec3 pos);
  /// Where whatever skills make is put; none outside a battle.
  static Node* EnvironmentRoot();
  /// Shows the hero's banner; `onComplete` runs when that has closed, unless the skill is gone by then.
  void CastUltimate(std::function<void()> onComplete);

  void OnFrame() override;

protected:
  virtual bool CheckLookAtCondition();
  CharacterAttackLogic& GetCharacterAttackLogic() const;
  /// A hero who fights alone uses skills more often.
  static float WithLoneHeroBonus(float rate);
  void ShakeCamera() const;
  /// Waits for what is left of its clip, and says that it is done.
  Routine Finish(float secondsLeft);

  TargetingType targetingType = TargetingType::TARGET_UNIT;
  Ref<Node> impactVfxPrefab, castVfxPrefab;
  Ref<Node> castParent;  // where the cast effect shows
  float castVfxDelay = 0;
  Ref<GameEvent> cameraShakeEvent;
  float timeEndSkillAfterFrameAttack = 0;
  bool useCustomConfigCooldown = false;
  float customCooldown = 0;
  FIELDS(BaseHeroSkill, isActive, targetingType, timeEnableAttackCollider, isUltimateSkill, attackData, impactVfxPrefab,
         castVfxPrefab, castParent, castVfxDelay, cameraShakeEvent, timeEndSkillAfterFrameAttack,
         useCustomConfigCooldown, customCooldown)
  METHODS(BaseHeroSkill, ShowCastVfx)

  AttackType attackType = AttackType::All;
  float buffRate = 0, buffCooldown = 0;

private:
  float CooldownInForce() const { return crazyCooldown.value_or(cooldown); }

  std::optional<float> crazyCooldown;
};

}  // namespace Varnholt
