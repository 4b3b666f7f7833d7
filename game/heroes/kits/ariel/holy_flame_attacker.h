#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class ArielHeroController;
class FireBallAttackAble;

/// A flame that throws fire balls for a while. The mythic one follows Ariel, and throws several at a time. It outlives
/// her death, but not her leaving the squad.
class HolyFlameAttacker : public Component {
public:
  /// Seconds, metres, and damage in blows.
  void SetData(ArielHeroController& attacker, float speed, float time, float range, float rateDmg, bool followHero);
  virtual void CastNormalAttack(float multiplier = 1);

  void OnStart() override;
  void OnFrame() override;
  void OnLate() override;

private:
  using Targets = std::vector<Ref<Collider>>;

  Routine Attack();
  Routine ShootOnce(const Targets& targets);
  Routine ShootAtSeveral(const Targets& targets);
  Targets FindTargets();
  bool IsValidTarget(const Ref<Collider>& body) const;
  void ShootAt(const Collider& target);
  void ShootAnywhere();
  void Shoot(Vec3 direction);
  void PlayNextAttack();
  void AutoDestroy();

  LayerMask targetLayerMask;
  Tag targetTag;
  Ref<FireBallAttackAble> prefab;
  Ref<Node> impactVfxPrefab;
  Ref<Node> fireballSpawnPointLeft, fireballSpawnPointRight;
  Ref<Node> HollyFlame;                          // its animated figure
  float distanceToFollow = 1.5f, moveSpeed = 5;  // metres, and metres a second
  int maxMythicAttack = 3;
  float timeAttack = 0.3f, timeEndAttack = 0.5f;  // seconds to each shot, and after the last
  FIELDS(HolyFlameAttacker, targetLayerMask, targetTag, prefab, impactVfxPrefab, fireballSpawnPointLeft,
         fireballSpawnPointRight, HollyFlame, distanceToFollow, moveSpeed, maxMythicAttack, timeAttack, timeEndAttack)
  METHODS(HolyFlameAttacker, AutoDestroy)

  Ref<ArielHeroController> owner;
  float asp = 0, rangeAttack = 0, dmg = 0;
  float attackCooldown = 0;
  bool canAttack = false, isMythic = false, isAttacking = false;
  int currentAttackAnim = 0;  // 0 or 1: the animation and the hand that come next
};

}  // namespace Varnholt
