#pragma once
#include "game/bosses/skeleton_king/skeleton_king_refactor.h"
#include "game/data/heroes/skill_data.h"

namespace Varnholt {

class DisableJumpSkillWhenLowHealthInFTUE;
class JumpAttack;
class SkeletonKingSummon;
class SkeletonKingSwordGuard;

class SkeletonKingBossConfig : public Asset {
public:
  std::vector<float> percentHPMilestones;
  SkillData normalAttackData, jumpAttackData, hauntedAuraData, heavyStrikeAttackData, summonAttackData,
      soulSiphonAttackData;
  FIELDS(SkeletonKingBossConfig, percentHPMilestones, normalAttackData, jumpAttackData, hauntedAuraData,
         heavyStrikeAttackData, summonAttackData, soulSiphonAttackData)
};

/// The King as a boss: he opens with his summon, answers his first phase change with a leap, and guards against hits.
class SkeletonKingBossController : public SkeletonKingRefactor {
public:
  bool isChanggingState = false;  // he doesn't think meanwhile
  float originMoveSpeed = 0;

  CharacterStasConfig& GeneralConfig() const;
  SkeletonKingSwordGuard* GetSkeletonKingSwordGuard() const;
  /// From his throne.
  void WakeUpAttack();
  void Charge(bool isSetImmortal);
  void EndCharge();
  void PlayHitAnimation();

  // For the first battle.
  /// His minions vanish too.
  void CancelAllSkills();
  void ChangToIdleState();
  void ClearAllSkillOnCutScene();
  /// From now on he only guards.
  void ForceActiveShieldBlockInTut();
  void RemoveJumpAttackSkill();
  /// Sets the watcher going, if he has one.
  void DisableJumpSkillWhenLowHP();

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ChangeState(BaseMonsterState* newState) override;
  void OnChangeLevel(int level) override;
  /// His skills' ranges are metres.
  float GetAttackRange() override;
  void Attack() override;
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void InitSkills();
  bool IsPastTutorial() const;
  bool Guards();

  Ref<JumpAttack> jumpAttackSkill;
  Ref<SkeletonKingSummon> summonSkill;
  Ref<SkeletonKingSwordGuard> swordGuard;
  Ref<Node> chargeVFX;  // may be none
  bool isPlayHitAnimation = false;
  Ref<DisableJumpSkillWhenLowHealthInFTUE> disableJumpSkillWhenLowHealthInFTUE;  // switched off; may be none
  FIELDS(SkeletonKingBossController, isChanggingState, jumpAttackSkill, summonSkill, swordGuard, chargeVFX,
         isPlayHitAnimation, disableJumpSkillWhenLowHealthInFTUE)
  METHODS(SkeletonKingBossController, InitSkills)
};

}  // namespace Varnholt
