#pragma once
#include "game/combat/character/damageable.h"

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

/// Whom a character attacks and when; deals the blows of those who fight hand to hand.
class CharacterAttackLogic : public Component {
public:
  static constexpr float MAX_BUFF_ATK_SPEED = 1;

  Ref<BaseCharacterController> owner;
  Ref<CharacterAttackChecker> attackChecker;
  LayerMask targetLayerMask;
  Tag targetTag;
  Ref<IDamageable> targetAttack;
  float attackCooldown = 0;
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

  float BuffAtkSpeed() const { return buffAtkSpeed; }
  /// Adds, without a limit.
  void SetBuffAtkSpeed(float amount) { buffAtkSpeed += amount; }
  void IncreaseAtkSpeed(float gain) { buffAtkSpeed = std::min(buffAtkSpeed + gain, MAX_BUFF_ATK_SPEED); }
  void DecreaseAtkSpeed(float loss) { buffAtkSpeed -= loss; }
  bool HasReachMaxBuffAtkSpeed() const { return buffAtkSpeed >= MAX_BUFF_ATK_SPEED; }
  void SetInSkillFestival() { buffAtkSpeed = 1, attackCooldown = 0; }

  // Targets
  void ChooseTargetAttack(AttackType attackType = AttackType::All);
  IDamageable* FindTargetAttack(Vec3 position, AttackType attackType) const;
  /// One that lives and is within the checker's reach.
  bool HasTarget() const;
  /// Turns to the attacker, unless it fights a character already.
  void UpdateTargetAttackOnGetHit(IDamageable* attacker);
  bool CheckCanAttackCharacter(const Node& other) const;
  // These five need a target.
  Vec3 GetTargetAttackPosition() const { return targetAttack->Position(); }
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
  void CheckCollideShield(Collider& col, Vec3 pos, BlockedTargets& dictBlockedTargets) const;
  BlockedTargets GetDictBlockedTargets(std::span<Collider* const> colliders, Vec3 pos) const;

  virtual void CallLastHitEffect(Vec3 /*position*/, bool /*isSkillDmg*/ = false) {}
  virtual void OnAttackOtherCharacter() {}
  virtual void ShowImpactVFX(Vec3 /*position*/, bool /*isCrit*/) {}

  /// No target, no attack under way, no buff.
  void ResetForReuse();

  void OnWake() override;
  void OnFrame() override;

protected:
  virtual void Cooldown();
  virtual void OnUpdateTargetAttack(IDamageable* newTarget) { targetAttack = newTarget; }
  const CharacterStasConfig& GeneralConfig() const;

private:
  FIELDS(CharacterAttackLogic, attackChecker, targetLayerMask, targetTag, timeAttackFrame, isDebug)

  float buffAtkSpeed = 0;
  bool isAttacking = false;
};

}  // namespace Varnholt
