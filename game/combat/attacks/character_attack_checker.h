#pragma once
#include "game/combat/character/damageable.h"
#include "game/combat/pools/reusable.h"

namespace Varnholt {

/// Knows whom its owner could attack: those who entered its sphere, a trigger of radius 1 that is scaled to its reach.
class CharacterAttackChecker : public Component, public IReusable {
public:
  static constexpr float ATTACK_RANGE_MARGIN = 5;

  Tag targetTag;
  Tag shieldTag;                     // accepted too; "Untagged" for none
  bool checkFromStart = true;        // also while the battle doesn't play
  bool isHeroAttackChecker = false;  // forgets who is farther than its radius and the margin
  bool waitReadyDetect = false;      // accepts nobody until `readyDetect` is set
  bool readyDetect = false;
  Event<> onDetectEnemies;  // with each new candidate
  Event<> onMakeSafe;       // the last one left or died

  /// `onSafe` is told at once.
  void Init(float radius, std::function<void()> onDetect = {}, std::function<void()> onSafe = {});
  float Radius() const { return radius; }
  void ToggleCollider(bool on);

  void AddTargetCanAttack(IDamageable* dmgAble);
  void AddTargetCanAttackWhenRevival(IDamageable* dmgAble);
  void RemoveTargetCanAttack(IDamageable* dmgAble);
  void ClearAllTarget() { listCanAttack.clear(); }

  /// The one nearest to the checker itself that can be attacked, or none.
  IDamageable* FindTargetAttack(Vec3 pos, AttackType attackType);
  bool HasTargetInRange() const { return !listCanAttack.empty(); }
  bool CheckTargetInRange(const IDamageable* dmgAble) const;

  void ResetForReuse() override { ClearAllTarget(), readyDetect = false; }
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;

private:
  bool Holds(const IDamageable* dmgAble) const;
  bool IsTooFar(float distance) const { return isHeroAttackChecker && distance > radius + ATTACK_RANGE_MARGIN; }
  void Follow(IDamageable& dmgAble);
  void TeachToAttack();

  float radius = 0;
  bool isDebug = false;
  FIELDS(CharacterAttackChecker, targetTag, shieldTag, checkFromStart, radius, isHeroAttackChecker, waitReadyDetect,
         isDebug)

  std::vector<Ref<IDamageable>> listCanAttack;
  bool hasTaught = false;
};

}  // namespace Varnholt
