#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class AttackBox;
class BladeDaneDecoySkillConfig;
class BladeDanceDecoyClone;
class BladeDancerAttackLogic;
class BoomerangBladesSkill;
class ChakramSkill;
class MoonStepSkill;
class WarDanceAttackBox;
class WarDanceSkill;

/// The blade dancer. Her skills are boomerang blades, moon step, chakram, and war dance, in which only her cuts are
/// seen. Whoever hurts her enough meets a decoy of her.
class BladeDancerController : public BaseHeroController {
public:
  BoomerangBladesSkill& GetBoomerangBladesSkill() const;
  MoonStepSkill& GetMoonStepSkill() const;
  ChakramSkill& GetChakramSkill() const;
  WarDanceSkill& GetWarDanceSkill() const;
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }
  void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                          bool isNpc = false) override;
  float GetBasicDamage() override;

  // ---- her blades
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  /// Strikes with her own box as a skill does.
  void UseMoonDance(float rateDmg);
  void SetActiveBladeObjects(bool isActive);
  /// From her feet to where her blades start.
  Vec3 GetBoomerangLocalPosition() const;

  // ---- moon step
  float GetEvasionRate() override;

  // ---- war dance: she is out of the world while it lasts
  /// Around her target, or a few steps ahead of her. The ground that it covers is hers to end.
  WarDanceAttackBox* CastWarDance(const Ref<WarDanceAttackBox>& attackBoxPrefab, const SkillData& skillData,
                                  const Ref<Node>& impactVfx, const Ref<Node>& attackVfxPrefab);
  void EndCastWarDance();
  void ForceRefreshUltimate() override;
  void UseUltimate();

  // ---- the decoy
  void CheckAndUnlockAbilitySkill() override;
  void OnHeroGetDmg(float dmg);
  void OnCloneDie();

  void Dead(DeathType deathType = DeathType::Normal) override;
  void Victory() override;
  void Lose() override;
  void UnloadStuffWhenChangeStage() override;

  // ---- blade_dancer_cards.cpp
  using BaseHeroController::UnlockSignatureAttack;
  /// The rates are those of a second cut, which only an area attack has.
  void UnlockSignatureAttack(float rateDmg);
  void UnlockAoeAttack(float rateDmg);
  void UnlockMythicAttack(float rateDmg) { UnlockSignatureAttack(rateDmg); }
  void UnlockBoomerangBlade();
  void UnlockBoomerangBladeMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockBoomerangBladeSignature(float boomerangScale);
  void UnlockBoomerangBladeAdditional(float bonus, AdditionalCardType additionalCardType);
  void ActivateBoomerang100(float cooldown, float seconds) { ActiveCrazyMode(*skill1, cooldown, seconds); }
  // A moon step that lasts goes on with its new values, and is not the next skill used.
  void UnlockMoonStep(float duration, float evasionRate);
  void UnlockMoonStepMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockMoonStepSignature(float buffAtk, float duration, int maxStack);
  void UnlockMoonStepAdditional(float bonus, AdditionalCardType additionalCardType);
  void UnlockChakram();
  void UnlockChakramMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockChakramSignature(float delayTime);
  void UnlockChakramAdditional(float bonus, AdditionalCardType additionalCardType);
  void UnlockWarDance() { LearnUltimate(); }
  void UnlockWarDanceMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockWarDanceSignature(float rateDmg, int minIllusionNum, int maxIllusionNum);

  /// It begins with a full cooldown.
  void UnlockUltimate() override;
  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;
  void UnlockDefaultSkillToTestBoss() override;

  void OnWake() override;
  void OnFrame() override;
  void OnDestroy() override;

protected:
  void OnEvadeSuccess() override;

private:
  BladeDancerAttackLogic& Blows() const;
  void CastAttack();
  void CastExtraAttack();
  AttackBox* GetCurrentAttackBox() const;
  void OpenUnlessActive(BaseHeroSkill& skill);
  void SpawnClone();

  std::vector<Ref<AttackBox>> attackBoxs;  // of a single and of an area attack, for clips that show them
  Ref<AttackBox> attackBox;                // of the moon dance, for the clip that shows it
  Ref<Node> boomerangSpawner;
  std::vector<Ref<Node>> bladeObjects;  // in her hands
  Vec3 boxCastPosition{0}, boxCastHalfExtents{0};
  Ref<BladeDaneDecoySkillConfig> bladeDaneDecoySkillConfig;
  float percentHpActiveDecoy = 0.3f;  // the share of her health that a decoy takes
  Ref<BladeDanceDecoyClone> clonePrefabs;
  Ref<Node> smoke;
  FIELDS(BladeDancerController, attackBoxs, attackBox, boomerangSpawner, bladeObjects, boxCastPosition,
         boxCastHalfExtents, bladeDaneDecoySkillConfig, percentHpActiveDecoy, clonePrefabs, smoke)
  METHODS(BladeDancerController, CastExtraAttack, UseUltimate)

  bool isAoeAttack = false;
  float extraAttackRateDmg = 0;
  bool isUnlockDecoy = false;
  float rateHpHealing = 0;     // the decoy's health, as a share of hers
  float totalDmgReceived = 0;  // since the last decoy fell
  Ref<BladeDanceDecoyClone> cloneController;
};

}  // namespace Varnholt
