#pragma once
#include "game/combat/character/damageable.h"
#include "game/combat/pools/reusable.h"
#include "game/data/heroes/character_stats.h"
#include "game/data/shared_types.h"

namespace Varnholt {

class CharacterAttackLogic;
class CharacterMovementController;
class CharacterStasController;
class CharacterVisual;
class HealthComponent;
struct Pace;

struct ObjectDimensionInfo {
  float size = 1;                // of its floating texts
  float dmgTxtSpawnYOffset = 2;  // how high above its feet they begin
  bool isLargeObject = false;    // hits don't push it
  FIELDS(ObjectDimensionInfo, size, dmgTxtSpawnYOffset, isLargeObject)
};

/// What a character forgets between two lives.
struct CharacterLife {
  bool isImmortal = false;  // hits show as blocked
  bool canBeTargeted = true;
  bool IsStunned = false;  // or frozen, or rooted

protected:
  bool isDead = false;
  bool isCancelAllActionByMove = false;  // it has moved since its last normal attack began
  float evasionBuff = 0;
};

/// Whoever walks, strikes, suffers and dies: heroes, monsters, bosses, clones. It leads the parts that sit beside it.
class BaseCharacterController : public Component,
                                public IDamageable,
                                public IStunable,
                                public IBurnable,
                                public ISlowable,
                                public ISproutable,
                                public IReusable,
                                public CharacterLife {
public:
  static constexpr float MIN_DISTANCE_REACH_TARGET = 0.09f;

  int id = 0;  // in the table of characters
  int level = 0;
  UnitType type = UnitType::HERO;
  ObjectDimensionInfo objectDimensionInfo;

  // Found when it wakes. Health sits on a child; who can't be hit has neither that nor a collider.
  Ref<HealthComponent> characterHeath;
  Ref<CharacterStasController> characterStasController;
  Ref<CharacterAttackLogic> characterAttackLogic;
  Ref<CharacterMovementController> characterMovementController;
  Ref<CharacterVisual> characterVisual;
  Ref<Collider> col;

  virtual void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                                  bool isNpc = false);
  void ResetForReuse() override;
  /// Scales how long effects last on it.
  virtual MonsterType GetMonsterType() const { return MonsterType::Creep; }

  // Attacking
  virtual void NormalAttack();
  virtual void EndAttackNew();
  virtual void EndAttackDelay(float delayTime, std::function<void()> onComplete);
  bool IsAttacking() const;
  void SetIsAttacking(bool isAttacking);
  void ResetCooldown();
  void RefillAtkCooldown();
  bool HasAttackCooldownEnded() const;
  void ChooseTargetAttack(AttackType attackType = AttackType::All);
  bool HasTarget() const;
  IDamageable* TargetAttack() const;
  bool CheckCanAttackCharacter(const Node& other) const;
  /// It is of another side.
  bool CanAttackThis(const IDamageable& other) const;
  virtual float GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, IDamageable* target = nullptr);
  virtual float GetAttackRange();
  virtual float GetBasicDamage();
  virtual float GetNormalAttackBuffRateDamage() { return 0; }
  /// Whom its ordinary attack reaches.
  virtual AttackType GetNormalAttackType() const { return AttackType::All; }
  /// One of its hits has killed.
  virtual void CallLastHitEffect(Vec3 position, bool isSkillDmg = true);
  void CastNormalAttackEffect(IDamageable*, Quat) override {}

  // Moving
  void Move(Vec3 targetPos, float speed, bool isWalking = false, bool usingNavmesh = true);
  /// Also while it couldn't move by itself.
  void ForceMove(Vec3 direction, float speed, bool withRotate);
  /// False while it can't move.
  bool PlayMoveAnimation(bool isWalking = false);
  /// For its next step.
  void SetMoveEffectMultiplier(float slowDownSpeed);
  void Idle();
  void IdleWhenDoneSkill();
  virtual void LookAt(Vec3 targetPosition, bool canForceRotate = false);

  // Being hit
  bool CheckTakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                       bool deadKnockBack = false, DamageData damageData = {}) final;
  /// Rolls.
  bool CheckEvasion(float evasionIgnore);
  virtual void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                          bool deadKnockBack = false, DamageData damageData = {});
  virtual float GetEvasionRate();
  float BuffEvasion() const { return evasionBuff; }
  /// Adds; a negative one takes back.
  void SetBuffEvasion(float more) { evasionBuff += more; }
  /// Told of the attacker, who may be none, at every hit that it takes, for as long as `listener` lives.
  void AddEventGetHitEffect(const Object* listener, std::function<void(IDamageable*)> call);
  void RecoverHP(float percent);
  void ToggleCollider(bool isEnabled);
  Vec3 GetDmgTxtSpawnYPosition() const { return Position() + up * objectDimensionInfo.dmgTxtSpawnYOffset; }

  // Effects; none takes hold of the dead. Stuns and freezes overlap, and the first to end frees it; the others replace
  // the one that runs.
  void Stun(float duration) override { Stun(duration, nullptr); }
  /// Ends with its holder, if that goes first.
  void Stun(float duration, const Ref<const Object>& holder);
  virtual void Freeze(float duration);
  void Sprout(float duration) override;
  void Burn(Node* burnVfx, float duration, float dmgPerSec, IDamageable* attacker) override;
  void SlowDown(Node* slowVfx, float val, float duration) override;
  /// Slows it or speeds it up until `giver` takes that back; those of several givers multiply. Death ends them all.
  void SetPace(const Object& giver, Pace pace);
  void TakeBackPace(const Object& giver);
  void ForceEndSprout();
  void RemoveBurn();
  void RemoveSlowDown();
  void RemoveDebuffs();
  /// Otherwise it goes on with what it does, and only the stars tell.
  virtual bool ReelsWhenStunned() const { return true; }

  // Dying
  /// Asked when its health is used up.
  virtual bool CheckCharacterCanDie() { return true; }
  virtual void Dead(DeathType deathType = DeathType::Normal);
  virtual void Revival(float percentHealthRevival);
  bool IsDead() const override;
  virtual void Victory() {}
  virtual void Lose() {}

  bool CanBeTargeted() const override { return canBeTargeted; }
  bool CanBeAttacked(AttackType) const override { return true; }
  UnitType GetUnitType() const override { return type; }
  Node* Transform() const override { return IsAlive() ? node : nullptr; }
  Vec3 Position() const override { return node->Position(); }
  bool IsAttackableObject() const override { return true; }
  float GetPercentOfMaxHP(float percent) const override;
  float GetPercentOfCurrentHP(float percent) const;
  float GetEvasionIgnore() const override;
  float GetBlockIgnore() const override;

  void OnWake() override;
  void OnStart() override;

protected:
  virtual void OnCharacterStatsLoaded() {}
  /// Sees to it that "LogicOnAttackFrame", the moment of the hit, is called. Whoever attacks overrides both.
  virtual void ProcessLogicNormalAttack();
  virtual void LogicOnAttackFrame();
  virtual void OnEvadeSuccess();
  /// Its reaction to every hit that it takes.
  virtual void GetStopHit(IDamageable* /*attacker*/, bool /*applyKnockBack*/) {}
  /// That reaction still holds it.
  virtual bool IsStoppedByHit() const { return false; }

  Routine IEStun(float duration, Ref<const Object> holder);
  virtual Routine IEFreezze(float duration);
  virtual Routine IESprout(float duration);
  virtual void OnEndStun() {}
  virtual void OnEndFreeze() {}
  void OnEndSprout();

  /// Its health says so; whoever overrides it ends in `Dead`.
  virtual void OnPlayerDie(DeathType) {}
  virtual void PlayDeathAnimation(DeathType deathType);
  virtual void HideOnDead();
  /// Stuns, burns, slowness and roots, at once.
  void EndEffects();

  Listeners* GetListeners() override { return &listeners; }

  Listeners listeners;
  float timeWaitCallEndAttack = 1;
  Ref<Node> sproutFx;  // when content gives none, a copy of the common one

private:
  void OnGetHit(IDamageable* attacker, bool applyKnockBack, float damage);
  void HoldStill();
  void ShowSlowness();
  Routine CallAfter(float seconds, std::function<void()> call);
  Routine IEBurn(float totalTime, float dmgPerSec, Ref<IDamageable> attacker);
  Task<> HideAfter(float seconds);

  Ref<Node> debugSphere;  // marks where it goes, while its attack logic is debugged
  FIELDS(BaseCharacterController, id, level, type, objectDimensionInfo, timeWaitCallEndAttack, sproutFx, debugSphere)
  METHODS(BaseCharacterController, LogicOnAttackFrame, RemoveSlowDown)

  int deaths = 0;
  Event<IDamageable*> GeHitByGearEffect;
  Ref<Node> burnVfx, slowVfx;
  RoutineHandle routineBurn, ieSprount;
};

}  // namespace Varnholt
