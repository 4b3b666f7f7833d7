#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// A bolt that bursts: at once where it hits somebody, or a while after it has stuck in the ground, within a ring that
/// shows how far.
class CrossBowManMegaArrowAttackBox : public ArrowAttackBox {
public:
  void GroundedExplore() override;
  void ContinueGroundedExplore();
  void Explore() override;
  /// Whoever stands there on a layer that its owner attacks.
  std::vector<Ref<IDamageable>> SphereCheck(Vec3 center, float radius, bool hasKnockedBack);
  std::vector<Ref<IDamageable>> HitTargets(std::span<Collider* const> colliders, bool hasKnockedBack);
  void ShowImpactVFX(Vec3 position);

  void OnDisable() override;

protected:
  /// The burst alone does the damage, also to the one it hits.
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  void LayRing();
  void Hit(IDamageable& target, BaseCharacterController& attacker, bool hasKnockedBack);

  Ref<AttackData> exploreAttackData;  // of the burst; may be none
  float exploreRadius = 1;            // metres
  Ref<Node> vfxExplorePrefab;
  Ref<Node> vfxAttackRangePrefab;  // of radius 1; a common mark fills up until the burst
  Ref<Node> head;
  FIELDS(CrossBowManMegaArrowAttackBox, exploreAttackData, exploreRadius, vfxExplorePrefab, vfxAttackRangePrefab, head)
  METHODS(CrossBowManMegaArrowAttackBox, ContinueGroundedExplore)

  Ref<Node> explo, attackRange;
};

}  // namespace Varnholt
