#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class ArthurHeroHealthComponent;
class ArthurHolyAuraSkillConfig;
class ArthurUltimateSkillChecker;
struct ArthurHolyAuraSkillLevel;
class AttackBox;
class GrandCrossSkill;

/// The knight. His skills are power strike, wing slash, grand cross, and justice sword, which makes him a giant with a
/// second layer of health. The holy aura saves him from one death.
class ArthurHero : public BaseHeroController {
public:
  GrandCrossSkill& GetGrandCrossSkill() const;
  ArthurUltimateSkillChecker& UltimateSkillChecker() const;
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }
  void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                          bool isNpc = false) override;

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  void HideAttackBox();

  void CheckAndUnlockAbilitySkill() override;
  /// Anew, when it was used.
  void LearnHolyAura(const ArthurHolyAuraSkillLevel& row);
  bool CheckCharacterCanDie() override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  // The ultimate state lasts from the cast until he has shrunk again.
  bool IsInUltimateState() const { return isInUltimateState; }
  void UseUltimateSkill();
  /// Grown, he gets the extra layer.
  void ScaleUp(float scaleRate);
  /// He shrinks, and nothing comes of what the cast had still to do.
  void EndUltimate();
  /// The same at once, at whatever size he has: for a new cast, and for his death.
  void BreakOffUltimate();
  void ForceRefreshUltimate() override;
  void UnloadStuffWhenChangeStage() override;

  // ---- arthur_hero_cards.cpp
  void UnlockPowerStrike();
  /// The distance is in tiles.
  void UnlockPowerStrike2(float knockbackDistance, float time);
  void UnlockPowerStrike3(float parameter, AdditionalCardType additionalCardType);
  void UnlockPowerStrikeMythic(float additionalCooldown, float customMythicDmgRate);
  void ActiveFreeStrike(float cooldown, float seconds) { ActiveCrazyMode(*skill1, cooldown, seconds); }
  void UnlockWingSlash();
  void UnlockWingSlash2(float extraRadius);
  void UnlockWingSlash3(float rate, AdditionalCardType additionalCardType);
  void UnlockWingSlashMythic(float additionalCooldown, float customMythicDmgRate);
  void ActiveMegaSlash(float cooldown, float seconds) { ActiveCrazyMode(*skill2, cooldown, seconds); }
  void UnlockGrandCross();
  void UnlockGrandCrossSignature(float rateDmg, float seconds);
  void UnlockGrandCrossAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockGrandCrossMythic(float additionalCooldown, float customMythicDmgRate, float customMythicScale);
  void UnlockJusticeSword();
  void UnlockUltimateLv4();
  using BaseHeroController::UnlockUltimateMythic;
  void UnlockUltimateMythic(float additionalCooldown);
  void UnlockJusticeSwordSignature(float extraHP, float reflectRate);
  void UpgradeSignatureAttack(float amount);

  /// It begins with a full cooldown.
  void UnlockUltimate() override;
  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;
  void UnlockDefaultSkillToTestBoss() override;

  // At once, whether they are ready or not.
  void UsePowerStrike();
  void UseWingSlash();
  void UseGrandCross();
  void ManualUseUltiamte();

  // For the first battle's script.
  /// He keeps his size until the ultimate's time is over.
  void ForceEndUltimate();
  void ForceDisableBurnEffect();
  void DisableMythicColliderInFTUE();
  void DisableKnockBackInTut();
  void DisableGrandCrossSignature();
  void AllSkillReady();
  void SetPrioritySkillForTut() { SetPrioritySkill(*skill1); }

  void OnWake() override;
  void OnFrame() override;

private:
  AttackBox& GetCurrentAttackBox() const;
  void CastAttack();
  void SetDoneAttack();
  void EndStuckAttack();
  void EndImmortal();
  void Resize(float targetScale, void (ArthurHero::*onComplete)());
  Routine ScaleUpRoutine(float targetScale, float seconds, void (ArthurHero::*onComplete)());
  void SetSize(Vec3 size);
  void OnGrown();
  void LowerSword();

  float duration = 0.5f;                   // of growing, and of shrinking
  std::vector<Ref<AttackBox>> attackBoxs;  // of the normal attack, and of the signature attack
  Ref<Node> signatureAttackVFX;
  Ref<Node> transScale;  // what grows
  Ref<Node> utilSkillVFX;
  Ref<Node> attack1VFX, attack2VFX;
  Ref<ArthurHolyAuraSkillConfig> holyAuraSkillConfig;
  Ref<Node> holyAuraVFX;
  FIELDS(ArthurHero, duration, attackBoxs, signatureAttackVFX, transScale, utilSkillVFX, attack1VFX, attack2VFX,
         holyAuraSkillConfig, holyAuraVFX)
  METHODS(ArthurHero, SetDoneAttack, EndImmortal, UseGrandCross)

  Ref<ArthurHeroHealthComponent> heathHero;
  bool isInUltimateState = false;
  bool isSwordRaised = false;  // from the cast until he has grown
  RoutineHandle resizing;
  Vec3 placeOfBar{0};              // at his own size
  float counterInIsAttacking = 0;  // seconds

  bool isUnlockHolyAura = false;
  bool isActiveHolyAura = false;  // it has been used
  float timeActiveHolyAura = 0, rateHealingHp = 0;
};

}  // namespace Varnholt
