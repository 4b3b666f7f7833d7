#pragma once
#include "game/combat/character/damageable.h"
#include "game/combat/pools/reusable.h"

namespace Varnholt {

class BaseCharacterController;
class CharacterAttackChecker;
struct CharacterStasConfig;

/// A body that an attack touched, and whether a shield covers it.
struct TouchedTarget {
  Ref<Collider> collider;
  bool isBlocked = false;
};
/// Each body once, in the order in which they were touched.
using BlockedTargets = std::vector<TouchedTarget>;

/// What an attack logic forgets between two lives.
struct AttackLife {
  Ref<IDamageable> targetAttack;
  float attackCooldown = 0;

protected:
  float gainedAtkSpeed = 0, passingAtkSpeed = 0;
  bool isAttacking = false;
};

/// Whom a character attacks and when; deals the blows of those who fight hand to hand.
class CharacterAttackLogic : public Component, public IReusable, public AttackLife {
public:
  static constexpr float MAX_BUFF_ATK_SPEED = 1;

  Ref<BaseCharacterController> owner;
  Ref<CharacterAttackChecker> attackChecker;
  LayerMask targetLayerMask;
  Tag targetTag;
  float timeAttackFrame = 0.3f;  // from the start of a normal attack to its hit
  bool isDebug = false;

  // Timing
  /// Seconds between two attacks.
  float GetAttackTime() const;
  void StartAttack();
  void EndAttack();
  void ResetAtkCooldown() { attackCooldown = GetAttackTime(); }
  void InstantAttackReady() { attackCooldown = 0; }
  bool HasAttackCooldownEnded() const { return attackCooldown <= 0; }
  bool IsAttacking() const { return isAttacking; }
  void SetIsAttacking(bool attacking);
  void CancelAtacking() { isAttacking = false; }
  void SetDoneActing() { isAttacking = false; }
  bool IsActing() const { return isAttacking; }

  // Attack speed is two sums: gains, which stay and have a limit, and passing buffs, which come on top of it.
  float BuffAtkSpeed() const { return gainedAtkSpeed + passingAtkSpeed; }
  /// Adds a passing buff; the same amount, negative, takes it back.
  void SetBuffAtkSpeed(float amount) { passingAtkSpeed += amount; }
  void IncreaseAtkSpeed(float gain) { gainedAtkSpeed = std::min(gainedAtkSpeed + gain, MAX_BUFF_ATK_SPEED); }
  void DecreaseAtkSpeed(float loss) { gainedAtkSpeed -= loss; }
  bool HasReachMaxBuffAtkSpeed() const { return gainedAtkSpeed >= MAX_BUFF_ATK_SPEED; }
  void SetInSkillFestival() { gainedAtkSpeed = MAX_BUFF_ATK_SPEED, attackCooldown = 0; }

  // Targets
  void ChooseTargetAttack(AttackType attackType = AttackType::All);
  IDamageable* FindTargetAttack(Vec3 position, AttackType attackType) const;
  /// One that lives and is within the checker's reach.
  bool HasTarget() const;
  /// Turns to the attacker, unless it fights a character already.
  void UpdateTargetAttackOnGetHit(IDamageable* attacker);
  bool CheckCanAttackCharacter(const Node& other) const;
  // These five need a target.
  virtual Vec3 GetTargetAttackPosition() const { return targetAttack->Position(); }
  Node* TargetAttackTransform() const { return targetAttack->Transform(); }
  Vec3 DirectionToTarget() const { return DirectionToTarget(*node); }
  Vec3 DirectionToTarget(const Node& gun) const { return Normalized(GetTargetAttackPosition() - gun.Position()); }
  float DistanceToTarget() const { return glm::distance(node->Position(), GetTargetAttackPosition()); }
  void ClearTargetAttack() { targetAttack = nullptr; }
  /// The checker's candidates too.
  void ClearAllTarget();
  void AddTargetCanAttack(IDamageable* dmgAble);
  bool HasTargetInRange() const;
  void EnableAttackCheckerCollider();
  void ToggleAttackChecker(bool state);
  /// In metres.
  float GetAttackRange() const;
  /// By an ordinary attack: not those who hover over a sword.
  bool CanReach(const IDamageable& other) const;
  /// Whatever stands in the way becomes the target. -1 is its own range.
  virtual bool IsTargetInAttackRange(const Node& target, float customRange = -1);

  // Blows
  /// At the first body ahead; at its target when there is none and it can't miss. False when it met nothing.
  virtual bool CastNormalAttack(float multiplier = 1, bool canMiss = false);
  /// Counts as skill damage. False when it hit nobody.
  virtual bool CastNormalAttackAOE(Vec3 boxCenter, Vec3 halfExtents, Quat orientation, float multiplier = 1,
                                   bool canMiss = false);
  virtual void CauseNormalAttack(Node& target, float multiplier);
  std::vector<Ref<IDamageable>> HitTargets(std::span<Collider* const> colliders, Vec3 pos, float multiplier);
  /// Enters a body that it may attack, or as blocked the bearer of a shield that faces it. `pos` is where the blow is.
  /// What goes on and on shows only once that a shield holds it off.
  void CheckCollideShield(Collider& col, Vec3 pos, BlockedTargets& dictBlockedTargets, bool showsBlock = true) const;
  BlockedTargets GetDictBlockedTargets(std::span<Collider* const> colliders, Vec3 pos) const;

  virtual void CallLastHitEffect(Vec3 /*position*/, bool /*isSkillDmg*/ = false) {}
  virtual void OnAttackOtherCharacter() {}
  virtual void ShowImpactVFX(Vec3 /*position*/, bool /*isCrit*/) {}

  void ResetForReuse() override { AttackLife::operator=({}); }
  void OnWake() override;
  void OnFrame() override;

protected:
  virtual void Cooldown();
  virtual void OnUpdateTargetAttack(IDamageable* newTarget) { targetAttack = newTarget; }
  const CharacterStasConfig& GeneralConfig() const;

private:
  FIELDS(CharacterAttackLogic, attackChecker, targetLayerMask, targetTag, timeAttackFrame, isDebug)
};

}  // namespace Varnholt
