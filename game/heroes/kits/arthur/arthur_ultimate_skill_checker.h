#pragma once
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

class AreaAttackDmg;
class ArthurHero;

/// Justice sword: leads Arthur into his ultimate state and out of it. Its cooldown stands still meanwhile.
class ArthurUltimateSkillChecker : public BaseHeroSkill {
public:
  bool isUnlockLv4 = false;               // he hits all around him as he grows
  bool isForceDisableBurnEffect = false;  // no burning aura

  /// Throws unless the hero is Arthur.
  void SetData(SkillData& data, BaseHeroController& character, AttackType atkType = AttackType::All) override;
  bool IsCooldownReady() const override;
  /// It has no chance to roll.
  bool CanUseSkill() override;
  bool CanTargetUnit() override;
  void UseSkill() override;
  /// He grows larger, and burns whoever stands near him.
  void UnlockMythic(float additionalCooldown = 0, float customMythicDmgRate = 1) override;
  /// The cast is over, however far it had come: its cooldown begins, once.
  void Close();
  void HideAuraMythic();
  /// The aura still shows, and harms nobody.
  void DisableAuraCollider();

  void OnFrame() override;

private:
  void ActionUtilSkill();
  void ScaleUp();
  void ShowAuraMythic();
  void EndSkill();

  float scaleRate = 1;
  float UltimateSkillStartAnimTime = 0;  // seconds until he begins to grow
  Ref<Node> mythicVFX;                   // of the hit all around him
  float ultimateAtkRange = 0;            // metres
  Ref<Node> auraMythicLevel;
  float delayShowExplosionMythic = 0;
  Ref<AreaAttackDmg> areaAttackDmg;
  float mythicUltimateAtkDmg = 0;  // of each tick, times his damage
  Ref<Node> mythicBurnImpactVFX;
  float burnInterval = 0;
  FIELDS(ArthurUltimateSkillChecker, scaleRate, UltimateSkillStartAnimTime, mythicVFX, ultimateAtkRange,
         auraMythicLevel, delayShowExplosionMythic, areaAttackDmg, mythicUltimateAtkDmg, mythicBurnImpactVFX,
         burnInterval)
  METHODS(ArthurUltimateSkillChecker, ScaleUp, ShowAuraMythic, EndSkill)

  Ref<ArthurHero> hero;
};

}  // namespace Varnholt
