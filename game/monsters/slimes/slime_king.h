#pragma once
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/slimes/base_slime_controller.h"

namespace Varnholt {

class ArrowAttackBox;
class LiquidSkill;
class SlimeAnimatorController;

/// Shoots at each hero in turn, melts into a pool that nothing harms, scatters puddles, and bursts a moment after his
/// death into four large slimes.
class SlimeKing : public BaseSlimeController {
public:
  enum class KingState { NORMAl, LIQUID };

  KingState SlimeState() const { return slimeState; }
  SlimeAnimatorController& SlimeAnimator() const;

  using BaseSlimeController::ChangeState;
  void ChangeState(KingState form);
  /// For so many seconds.
  void ChangeToLiquidForm(float time);
  void ChangeToNormalForm();

  ArrowAttackBox* SpawnArrow(Vec3 direction);
  /// Throws a mini slime, at most that far along each axis.
  Task<> SpreadWaterPuddle(float radius);
  /// Strikes the heroes around him.
  void ColliderCheckCircle(float radius, float rateDmg);
  void ShowImpactVFX(Vec3 position) const;

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void ResetForReuse() override { BaseSlimeController::ResetForReuse(), slimeState = KingState::NORMAl; }
  void OnWake() override;
  void OnFrame() override;

protected:
  Task<> SlimeDead() override;

private:
  Routine AttackHeroesCoroutine();
  bool CanShoot() const;
  void ChangeToFollowTargetState();
  void ChangeIdleAfterReturnNormalForm();

  // Seconds.
  float delayReturnIdleAfterLiquidForm = 1, delayChangeToFollowTargetStateAfterLiquidForm = 1;
  float timeDeadFrame = 1;  // from his death to the burst
  float delayBetweenAttack = 0.5f;

  Ref<LiquidSkill> liquidSkill;
  Ref<Node> liquidFormVFX;  // a child
  std::string slimeMiniName = "monsters/slime";
  Ref<Node> ultimateDeadVFX, impactVFX, muzzleVfx;
  float deadExplosionRadius = 5, deadExplosionDmg = 1;
  Ref<ArrowAttackBox> projectilePrefab;
  Ref<Node> posSpawnArrow;
  FIELDS(SlimeKing, delayReturnIdleAfterLiquidForm, delayChangeToFollowTargetStateAfterLiquidForm, liquidSkill,
         liquidFormVFX, slimeMiniName, timeDeadFrame, ultimateDeadVFX, impactVFX, deadExplosionRadius, deadExplosionDmg,
         projectilePrefab, posSpawnArrow, muzzleVfx, delayBetweenAttack)
  METHODS(SlimeKing, ChangeToNormalForm, ChangeToFollowTargetState, ChangeIdleAfterReturnNormalForm)

  KingState slimeState = KingState::NORMAl;
  RoutineHandle volley;
};

/// No skill is ready while he is liquid.
class SlimeKingSkillManager : public MonsterSkillManager {
public:
  BaseSimpleMonsterSkill* GetSkillReady() const override;

private:
  Ref<SlimeKing> slimeKing;
  FIELDS(SlimeKingSkillManager, slimeKing)
};

}  // namespace Varnholt
