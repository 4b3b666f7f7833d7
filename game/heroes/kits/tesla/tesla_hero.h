#pragma once
#include "game/data/heroes/skill_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/hero_ability_configs.h"

namespace Varnholt {

class ElectricFieldSkill;
class FighterSupport;
class MageSupport;
class OverchargeSkill;
class StaticStormSkill;
class TitanFallSkill;

/// The inventor. Her lightning jumps from one to the next, and her ultimate puts her into a robot for a while. Hits
/// give those around her a shock.
class TeslaHero : public BaseHeroController, public IMageClass, public IFighterClass {
public:
  ElectricFieldSkill& GetElectricFieldSkill() const;
  OverchargeSkill& GetOverchargeSkill() const;
  StaticStormSkill& GetStaticStormSkill() const;
  TitanFallSkill& GetTitanFallSkill() const;
  Skills GetListSkill() override { return {skill1, skill2, skill3, ultimateSkill}; }
  void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                          bool isNpc = false) override;

  bool IsInRobot() const { return isInRobot; }
  /// With its landing; the body comes a little later.
  void ChangeToRobotForm(float timeShowRobot);
  void ChangeToHumanForm();

  void ProcessLogicNormalAttack() override;
  void LogicOnAttackFrame() override;
  void CheckAndUnlockAbilitySkill() override;
  /// Anew, when she has it already.
  void LearnStaticElectricity(const TeslaStaticElectricitySkillLevel& row);
  void Victory() override;
  void Lose() override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  // ---- tesla_hero_cards.cpp
  using BaseHeroController::UnlockSignatureAttack;
  void UnlockSignatureAttack(int numTarget);
  void UnlockNormalAttackAdditional(int numBonusTarget);
  void UnlockElectricField();
  void UnlockElectricFieldSignature(float sizeMultiplier);
  void UnlockElectricFieldMythic(float rate, float radius, float rateDmg, float dmgReductionPerUnit, int numTarget);
  void UnlockElectricFieldAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockOvercharge();
  void UnlockOverchargeSignature(float asMultiplier, float msMultiplier);
  void UnlockOverchargeMythic(float shieldRate);
  void UnlockOverchargeAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockStaticStorm();
  void UnlockStaticStormSignature(float attackTimeMultiplier);
  void UnlockStaticStormMythic();
  void UnlockStaticStormAdditional(float rate, AdditionalCardType additionalCardType);
  void UnlockTitanFall();
  void UnlockTitanFallSignature(float electricFieldBuffRate, float electricFieldBuffCd, float overchargeBuffRate,
                                float overchargeBuffCd, float staticStormBuffRate, float staticStormBuffCd);
  void UnlockTitanFallMythic(float rateDmg, float stunDuration, float radius);
  void SetMageData(float atk, float radius) override;
  void SetFighterData(float percentHPLoss, float percentSpeedGain) override;

  void OnStart() override;
  void OnFrame() override;

private:
  void ShowRobotRenderer();
  void LiftBar(float metres);
  void StopSkills();
  void OnHurt(IDamageable* attacker, bool applyKnockBack, float damage);
  void UseStaticElectricity(float rateActive, float radius, float rateDmg, float cooldown);
  void LearnTitanFall();

  float timeAttackInRobotForm = 0;  // seconds from the start of a normal attack to its hit
  Ref<Node> robotRenderer;
  float heightOfRobot = 0;                                           // metres by which her bar is higher then
  Ref<Node> humanNormalAttackTransform, robotNormalAttackTransform;  // where her lightning starts
  Ref<Node> staticElectricityBurstVfx, staticElectricityImpactVfxPrefab;
  Ref<TeslaStaticElectricitySkillConfig> staticElectricitySkillConfig;
  FIELDS(TeslaHero, timeAttackInRobotForm, robotRenderer, heightOfRobot, humanNormalAttackTransform,
         robotNormalAttackTransform, staticElectricityBurstVfx, staticElectricityImpactVfxPrefab,
         staticElectricitySkillConfig)
  METHODS(TeslaHero, ShowRobotRenderer)

  bool isInRobot = false;
  int numNormalAttackTarget = 0;
  std::optional<TeslaStaticElectricitySkillLevel> staticElectricity;
  Ref<AttackData> staticElectricityAttackData;  // the stun, at the levels that have one
  float timeEletricity = 0;                     // seconds until the next shock may come
  Ref<MageSupport> mageSupport;
  Ref<FighterSupport> fighterSupport;
};

}  // namespace Varnholt
