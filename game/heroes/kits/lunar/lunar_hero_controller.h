#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class ArrowAttackBox;
class LunarAvengerShotSkill;
class LunarNormalAttackBox;
class LunarSproutSkillConfig;
class LunarUltimateSkill;
class RicochetArrowSkill;

/// The archer. Her skills are avenger shot, dead eye, ricochet arrow, and a rain of arrows. After her first dead eye
/// her arrows mark whoever survives them, and each mark makes critical hits on that one likelier.
class LunarHeroController : public BaseHeroController {
public:
  struct DeadEyeTargetData {
    float critRate = 0;  // on top of her own
    Ref<Node> vfx;
  };

  Vec3 BowPosition() const { return bow->Position(); }
  LunarAvengerShotSkill& AvengerSkill() const;
  RicochetArrowSkill& GetRicochetArrowSkill() const;
  LunarUltimateSkill& UltimateSkill() const;
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }

  void LogicOnAttackFrame() override;
  /// From her bow; it ends after that distance. Normal hits set marks.
  ArrowAttackBox* SpawnArrow(const Ref<ArrowAttackBox>& prefab, Quat rotation, float rateDmg, float speed,
                             float distance, const Ref<Node>& impactVfx, const Ref<Node>& critImpactVfx,
                             bool isNormalHit = true);
  float GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable* target = nullptr) override;

  /// A normal attack that looks like more; marks are set from then on.
  virtual void AttackDeadEyeLogic();
  /// One of her arrows has hit somebody who lives on.
  void CheckTargetOnDeadEyeAttack(IDamageable& target);
  void RemoveDeadEyeTarget(IDamageable* target);
  void CallLastHitEffect(Vec3 position, bool isSkillDmg = true) override;

  void CheckAndUnlockAbilitySkill() override;
  void IncreaseRangeAttack(float range) override;

  // ---- lunar_hero_cards.cpp: distances are in tiles, except for the radius of the avenger shot's rain
  void UnlockAvengerShot();
  void ApplyAvengerShotAdd(float multiplier, AdditionalCardType additionalCardType);
  void UnlockAvengerShotSignature();
  void UnlockAvengerShotMythic(int num, float radius, float rateDmg, float additionalCooldown);
  void UnlockDeadEye();
  void ApplyDeadEyeCritRateAdd(float increment);
  void ApplyDeadEyeMaxCritRate(float increment);
  /// Leaves the skill locked.
  void UnlockDeadEyeSignature(float increment, float maxCritDmg);
  void ApplyDeadEyeMaxCritDmg(float increment);
  void UnlockRicochetArrow(float rateDmg);
  void UnlockRicochetArrowSignature(float rateDmg, float radius, float knockBackDistance, float knockBackDuration);
  void UnlockRicochetArrowAdditional(float rate, AdditionalCardType additionalCardType);
  void ApplyRicochetArrowMythic(int num, float rateDmg);
  void UnlockRainOfArrow();
  void UnlockRainOfArrowSignature(float delay, float time, float interval, float dmgMultiplier);
  void UnlockRainOfArrowMythic(float increment);
  using BaseHeroController::UnlockSignatureAttack;
  /// So many arrows at once, each `angle` degrees from the next.
  void UnlockSignatureAttack(int amount, float angle, float rateDmg);

  /// It begins with a full cooldown.
  void UnlockUltimate() override;
  void UnlockDefaultSkillToTestBoss() override;
  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;
  /// At once, whether it is ready or not.
  void UseRicochet();

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void SpawnNormalArrows();
  void RollSprout(LunarNormalAttackBox& arrow);
  void CalculateSpreadRotations();
  float HeightOfMark(const Node& target) const;

  Ref<Node> bow;  // where arrows start
  Ref<LunarNormalAttackBox> prefabNormalArrow;
  Ref<Node> deadEyeVFXPrefab;
  float deadEyeOffsetParameter = 0;  // how high it floats, in sizes of who wears it
  Ref<LunarSproutSkillConfig> lunarSproutSkillConfig;
  FIELDS(LunarHeroController, bow, prefabNormalArrow, deadEyeVFXPrefab, deadEyeOffsetParameter, lunarSproutSkillConfig)
  METHODS(LunarHeroController, UseRicochet)

  int spreadAmount = 1;
  float spreadAngle = 0;
  std::vector<Quat> spreadRotations;
  float rateDmgNormalAtk = 0;  // 0 counts as 1

  bool isActiveDeadEye = false;
  Map<Ref<IDamageable>, DeadEyeTargetData> dictTargets;
  float critIncrement = 0, critDmgExtra = 0, maxCritDmgExtra = 0;  // grows with each kill, up to that

  bool isUnlockSprout = false;
  float rateActiveSprout = 0, cooldownSprout = 0, timeSprout = 0;
};

}  // namespace Varnholt
