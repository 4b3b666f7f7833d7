#pragma once
#include "engine/base/map.h"
#include "engine/routines/task.h"
#include "game/combat/character/base_character_controller.h"
#include "game/data/heroes/skill_data.h"

namespace Engine {
class Figure;
class TextAsset;
class Value;
}  // namespace Engine

namespace Varnholt {

class AttackState;
class BaseHeroController;
class BaseMonsterState;
class BaseSimpleMonsterSkill;
class CharacterMovementByNavMeshController;
class DeadState;
class FollowTargetState;
class ForwardDefenderState;
class HitResponseComponent;
class IdleState;
class InCastleComponent;
class IntroState;
class JumpController;
class MonsterBuffComponent;
class MonsterFreezeComponent;
class MonsterKnockbackComponent;
class MonsterSkillManager;
class MoveRandomState;
class PendingCommandFromBossState;
class RageState;

/// Takes a hit that nobody can evade: damage that is thrown back.
class IGetHittable {
public:
  virtual void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack) = 0;
};

/// Leaves experience behind.
class ISpawnOrbAble {
public:
  virtual void SpawnOrbOnDead() = 0;
};

/// A component that sends monsters out, and tells them where to wander.
class ISpawner {
public:
  virtual Vec3 GetRandomMovePosition() = 0;
  /// How many of each template it wants to have ready.
  virtual Task<Map<std::string, int>> GetDictMonsterSizes() { co_return Map<std::string, int>(); }
};

/// What a monster forgets between two lives.
struct MonsterLife {
  bool isManualControl = false, isControlByBoss = false;  // with either it doesn't think
  bool isPauseSkillCooldown = false;
  Ref<BaseSimpleMonsterSkill> skillInUse;
  bool isInitByThrone = false;
  bool isSweptAway = false;  // the field is cleared: it leaves nothing behind
  Ref<ISpawner> spawner;
  Vec3 currTargetDestinationOffset{0};  // from its target to a place within reach of it, anew for each target
};

/// The body of every enemy. It lives in a pool: whoever takes it out calls InitOnSpawn, then Init. Its current state
/// decides what it does, it attacks with the first skill that is ready, and some time after its death it goes back.
class BaseMonster : public BaseCharacterController, public IGetHittable, public ISpawnOrbAble, public MonsterLife {
public:
  using Heroes = std::vector<Ref<BaseHeroController>>;

  using BaseCharacterController::isDead, BaseCharacterController::timeWaitCallEndAttack;

  std::string addressableKey;  // of its pool
  MonsterType monsterType = MonsterType::Creep;
  bool answersKeys = true;   // of developers
  bool isAutoApSat = false;  // never wanders: goes for the heroes wherever they are

  Ref<MonsterSkillManager> monsterSkillManager;
  Ref<BaseSimpleMonsterSkill> monsterNormalAttackSkill;
  std::vector<Ref<BaseSimpleMonsterSkill>> allSkills;  // in its chain or not

  // Found when it wakes; each may be none.
  Ref<CharacterMovementByNavMeshController> movementByNavMesh;
  Ref<MonsterBuffComponent> buffComponent;
  Ref<MonsterFreezeComponent> freezeComponent;
  Ref<MonsterKnockbackComponent> knockbackComponent;

  Ref<IdleState> idleState;
  Ref<AttackState> attackState;
  Ref<FollowTargetState> followTargetState;
  Ref<MoveRandomState> moveRandomState;
  Ref<ForwardDefenderState> forwardDefenderState;
  Ref<PendingCommandFromBossState> pendingCommandState;
  Ref<DeadState> deadState;
  Ref<IntroState> introState;  // only bosses have these two
  Ref<RageState> rageState;

  // Coming.
  virtual void InitOnSpawn(Vec3 position, Quat rotation);
  /// Following, it goes for the nearest of `listHeroes`, and waits where there is no list; otherwise it wanders.
  /// `onRemove` is told of its death. Without `newConfig` it has the stats of its id and level.
  virtual void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
                    const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig);
  void ResetForReuse() override;

  // As a boss.
  /// Its stats, and its phases. A broken document is logged and changes nothing.
  void LoadOverrideConfig(const TextAsset& config);
  /// A phase without a list of skills keeps the chain. The factors on its damage multiply from phase to phase.
  void SetPhaseData(const Value& phase);
  /// It has entered that phase.
  virtual void OnChangeLevel(int /*level*/) {}
  BaseSimpleMonsterSkill* GetSkillComponent(std::string_view skillId) const;
  /// Gives its length.
  float PlayIntroAnimation();
  virtual void PlaySummonAnim();
  /// Its first figure, or none.
  Figure* AnimationInstancing() const;

  // What it is busy with.
  virtual void ChangeState(BaseMonsterState* newState);
  void ChangeRandomState();
  /// It marches on the towers where some are defended, and wanders elsewhere.
  void ChangeStateWhenNoTarget();
  BaseMonsterState* CurrentState() const { return currentState; }
  /// Other than its ordinary attack.
  bool IsInSkill() const { return skillInUse && skillInUse != monsterNormalAttackSkill; }
  /// Nothing holds it, and the battle goes on.
  bool CanThink() const;
  /// With an attack, or with a skill that a stun hasn't ended.
  bool IsBusy() const { return IsAttacking() || isPauseSkillCooldown; }
  bool IsFrozen() const;
  bool IsInAttackState() const;
  bool IsInFollowTargetState() const;

  // Whom it is after.
  void ForceAddTarget(IDamageable* target);
  /// The nearest living hero, wherever that is. The dead stay where they lie.
  virtual void ForceFollowCharacter();
  void ForceFollowHeroes();
  void SetAlwaysChase();
  void UpdateTargetDestination();
  bool HasReachedTarget(Vec3 target) const;
  void ClearMovePath();
  void UpdateMoveSpeed(float speed);

  // Off its feet.
  /// Nothing without a JumpController. With `isCallEndAtkAfterJump` it doesn't think until it stands again.
  void Jump(Vec3 pos, bool isCallEndAtkAfterJump, std::function<void()> onJumpAttack = {});
  void OnJumpDone();
  void JumpToGroupHero();
  /// It stands there, where no blow reaches it, and fights from there. Takes an InCastleComponent.
  void SetInCastle(Vec3 pos, float bonusRange);
  /// Down to the nearest ground.
  void DetactCastle();
  bool IsInCastle() const;
  /// A castle, a jump, a dash or its own kind decides where it is.
  bool IsPlaced() const;
  /// After whatever has held it: it may walk again, unless something else still does.
  void ReleaseMovement();
  /// After a dash that heeded nothing: beside the ground it would never move again.
  void StepOntoGround();

  // Fighting.
  virtual void Attack();
  virtual bool HasSkillReady() { return true; }
  float GetAttackRange() override;
  /// Of whoever can stand in a castle, also outside one.
  virtual float GetBonusATKRange() const;
  void BuffNormalAttackSpeed(float speedMultiplier);
  void ResetNormalAttackCooldown();
  /// Enters a blow in the battle's report.
  void AddDmgUnitToList() const;
  void ProcessLogicNormalAttack() override;
  void EndAttackNew() override;
  void EndAttackDelay(float delayTime, std::function<void()> onComplete) override;
  void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack) override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  MonsterType GetMonsterType() const override { return monsterType; }
  bool IsStoppedByHit() const override;
  /// Not a boss in a skill, which goes on through a stun.
  bool ReelsWhenStunned() const override;
  /// By an ordinary blow, or by whoever stands too close.
  bool CanBePushed() const;

  // Going.
  /// It is in its dead state; whether it has really died says `isDead`.
  bool IsDead() const override { return isInDeadState; }
  void OnPlayerDie(DeathType deathType) override { ChangeToDead(deathType); }
  void ChangeToDead(DeathType deathType);
  virtual void CallEndGame() { isSweptAway = true, ChangeToDead(DeathType::Normal); }
  void Dead(DeathType deathType = DeathType::Normal) override;
  void PlayDeathAnimation(DeathType deathType) override;
  void SpawnOrbOnDead() override;
  virtual void DeSpawnEnemyOnDead();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  /// C takes it in hand, Q fells it.
  void AnswerDeveloperKeys();

protected:
  /// Unless something else listens for it.
  void ListenToDeveloper();
  /// For kinds that nobody may push just now.
  virtual bool PlacesItself() const { return false; }
  virtual void InitState();
  /// Replaces the state by a clone that is its own, and has no more of it than its FIELDS.
  template <class State>
  void Adopt(Ref<State>& state) {
    if (!state) return;
    state = Clone(*state);
    state->SetMonster(this);
    ownStates.push_back(state.Get());
  }
  // For the moment in which its blow lands or its shot leaves.
  bool IsAttackBrokenOff() const { return IsStunned || IsFrozen(); }
  void PlayAttackSound() const;
  void BreakOffSkills();
  /// Its body, when it has lain for so long.
  Task<> FadeAway(float after);
  const SkillData& NormalAttackData() const { return normalAttackData; }

  Ref<JumpController> jumpController;

private:
  void Follow(const Heroes& heroes);
  void StandAtEase();
  void ShowHeathBar(IDamageable* attacker, bool applyKnockBack, float damage);
  void FillHealth();
  void SetNormalAttackData();
  void SetSkillChain(const Value& entries);
  void DropItems();
  void SpawnVfxDieCritical();
  Routine EndAttackAfter(float seconds, std::function<void()> onComplete);

  float delayHideOnDead = 1;                    // seconds that the body lies
  bool isSetNormalAttackDataFromRemote = true;  // range and cooldown of the ordinary attack come from its stats
  bool isUseCustomExpDrop = false;
  float customExpDrop = 0;
  SkillData normalAttackData;
  std::string attackSound, deathSound;
  bool isDebug = false;  // logs every change of state
  FIELDS(BaseMonster, addressableKey, monsterType, isAutoApSat, isImmortal, isDebug, monsterSkillManager,
         monsterNormalAttackSkill, idleState, attackState, followTargetState, moveRandomState, forwardDefenderState,
         pendingCommandState, deadState, introState, rageState, delayHideOnDead, isSetNormalAttackDataFromRemote,
         isUseCustomExpDrop, customExpDrop, normalAttackData, attackSound, deathSound)
  METHODS(BaseMonster, SpawnVfxDieCritical, DeSpawnEnemyOnDead)

  Ref<HitResponseComponent> hitResponseComponent;
  Ref<InCastleComponent> inCastleComponent;
  std::vector<BaseMonsterState*> ownStates;  // they go only with it
  BaseMonsterState* currentState = nullptr;
  bool isInDeadState = false;
};

}  // namespace Varnholt
