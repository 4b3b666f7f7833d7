#pragma once
#include "game/combat/character/base_character_controller.h"
#include "game/data/heroes/skill_data.h"

namespace Engine {
class TextAsset;
}

namespace Varnholt {

class AttackState;
class BaseHeroController;
class BaseMonsterState;
class BaseSimpleMonsterSkill;
class CharacterMovementByNavMeshController;
class DeadState;
class FollowTargetState;
class HitResponseComponent;
class IdleState;
class MonsterFreezeComponent;
class MonsterKnockbackComponent;
class MonsterSkillManager;
class MoveRandomState;

/// Takes a hit that nobody can evade: damage that is thrown back.
class IGetHittable {
public:
  virtual void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack) = 0;
};

/// A component that sends monsters out, and tells them where to wander.
class ISpawner {
public:
  virtual Vec3 GetRandomMovePosition() = 0;
};

/// What a monster forgets between two lives.
struct MonsterLife {
  bool isManualControl = false, isControlByBoss = false;  // with either it doesn't think
  bool isPauseSkillCooldown = false;
  bool isInitByThrone = false;
  Ref<ISpawner> spawner;
  Vec3 currTargetDestinationOffset{0};  // from its target to a place within reach of it, anew for each target
};

/// The body of every enemy. It lives in a pool: whoever takes it out calls InitOnSpawn, then Init. Its current state
/// decides what it does, it attacks with the first skill that is ready, and some time after its death it goes back.
class BaseMonster : public BaseCharacterController, public IGetHittable, public MonsterLife {
public:
  using Heroes = std::vector<Ref<BaseHeroController>>;

  using BaseCharacterController::isDead, BaseCharacterController::timeWaitCallEndAttack;

  std::string addressableKey;  // of its pool
  MonsterType monsterType = MonsterType::Creep;
  bool isAutoApSat = false;  // never wanders: goes for the heroes wherever they are

  Ref<MonsterSkillManager> monsterSkillManager;
  Ref<BaseSimpleMonsterSkill> monsterNormalAttackSkill;
  Ref<CharacterMovementByNavMeshController> movementByNavMesh;  // these three may be none
  Ref<MonsterFreezeComponent> freezeComponent;
  Ref<MonsterKnockbackComponent> knockbackComponent;

  Ref<IdleState> idleState;
  Ref<AttackState> attackState;
  Ref<FollowTargetState> followTargetState;
  Ref<MoveRandomState> moveRandomState;
  Ref<DeadState> deadState;

  // Coming.
  virtual void InitOnSpawn(Vec3 position, Quat rotation);
  /// Following, it goes for the nearest of `listHeroes`, and waits where there is no list; otherwise it wanders.
  /// `onRemove` is told of its death. Without `newConfig` it has the stats of its id and level.
  virtual void Init(bool isByThrone, int level, ISpawner* spawner, std::function<void(BaseMonster&)> onRemove,
                    const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig);
  void LoadOverrideConfig(const TextAsset& config);
  void ResetForReuse() override;

  // What it is busy with.
  virtual void ChangeState(BaseMonsterState* newState);
  void ChangeRandomState();
  void ChangeStateWhenNoTarget();
  BaseMonsterState* CurrentState() const { return currentState; }
  /// Nothing holds it, and the battle goes on.
  bool CanThink() const;
  bool IsInAttackState() const;
  bool IsInFollowTargetState() const;

  // Whom it is after.
  void ForceAddTarget(IDamageable* target);
  /// The nearest living hero, wherever that is.
  virtual void ForceFollowCharacter();
  void ForceFollowHeroes();
  void SetAlwaysChase();
  void UpdateTargetDestination();
  bool HasReachedTarget(Vec3 target) const;
  void ClearMovePath();
  void UpdateMoveSpeed(float speed);

  // Fighting.
  virtual void Attack();
  virtual bool HasSkillReady() const { return true; }
  float GetAttackRange() override;
  void BuffNormalAttackSpeed(float speedMultiplier);
  void ProcessLogicNormalAttack() override;
  void EndAttackDelay(float delayTime, std::function<void()> onComplete) override;
  void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack) override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  MonsterType GetMonsterType() const override { return monsterType; }
  bool IsStoppedByHit() const override;
  /// By an ordinary blow, or by whoever stands too close.
  bool CanBePushed() const;

  // Going.
  bool IsDead() const override { return isInDeadState; }
  void OnPlayerDie(DeathType deathType) override { ChangeToDead(deathType); }
  void ChangeToDead(DeathType deathType);
  virtual void CallEndGame() { ChangeToDead(DeathType::Normal); }
  void Dead(DeathType deathType = DeathType::Normal) override;
  void PlayDeathAnimation(DeathType deathType) override;
  virtual void SpawnOrbOnDead();
  virtual void DeSpawnEnemyOnDead();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

protected:
  virtual void InitState();
  /// Replaces the state by a clone that is its own.
  template <class State>
  void Adopt(Ref<State>& state) {
    state = Clone(*state);
    state->SetMonster(this);
    ownStates.push_back(state.Get());
  }
  /// For the moment in which its blow lands or its shot leaves.
  void PlayAttackSound() const;

private:
  void Follow(const Heroes& heroes);
  void AnswerDeveloperKeys();
  void ShowHeathBar(IDamageable* attacker, bool applyKnockBack, float damage);
  void FillHealth();
  void SpawnVfxDieCritical();
  Routine EndAttackAfter(float seconds, std::function<void()> onComplete);
  Routine FadeAway(float after);

  float delayHideOnDead = 1;                    // seconds that the body lies
  bool isSetNormalAttackDataFromRemote = true;  // range and cooldown of the ordinary attack come from its stats
  bool isUseCustomExpDrop = false;
  float customExpDrop = 0;
  SkillData normalAttackData;
  std::string attackSound, deathSound;
  FIELDS(BaseMonster, addressableKey, monsterType, isAutoApSat, monsterSkillManager, monsterNormalAttackSkill,
         idleState, attackState, followTargetState, moveRandomState, deadState, delayHideOnDead,
         isSetNormalAttackDataFromRemote, isUseCustomExpDrop, customExpDrop, normalAttackData, attackSound, deathSound)
  METHODS(BaseMonster, SpawnVfxDieCritical, DeSpawnEnemyOnDead)

  Ref<HitResponseComponent> hitResponseComponent;
  std::vector<BaseMonsterState*> ownStates;  // they go only with it
  BaseMonsterState* currentState = nullptr;
  bool isInDeadState = false;
};

}  // namespace Varnholt
