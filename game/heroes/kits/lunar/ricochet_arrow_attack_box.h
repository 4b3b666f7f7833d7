#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

struct SkillData;

/// Hops from one to the next, hits each once, and ends when it has hit enough of them or finds no other.
class RicochetArrowAttackBox : public ArrowAttackBox {
public:
  using ArrowAttackBox::SetData;
  /// When it chases, it turns after its targets in flight.
  void SetData(const SkillData& skillData, BaseCharacterController& character, bool chaseTarget);

  std::function<void(Node* target, Vec3 arrowPos)> onHit;  // for this flight; no target when it went with the hit

  void OnFrame() override;
  void OnDisable() override;

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  IDamageable* GetNearestTarget();
  bool HasHit(const IDamageable& dmgAble) const;
  bool MayHopTo(const Collider& volume) const;
  /// False when there is nobody left to chase.
  bool Chase();
  void TurnToTarget(float degreesAtMost);
  void ReturnToPool();

  float rotateStartSpeed = 0, rotateAcceleration = 0;  // of a chase: degrees per second, and how that grows
  FIELDS(RicochetArrowAttackBox, rotateStartSpeed, rotateAcceleration)

  std::vector<Ref<IDamageable>> listAttackedTargets;
  int maxNumJump = 0;
  bool chaseTarget = false;
  Ref<IDamageable> target;
  float rotateSpeed = 0;
};

}  // namespace Varnholt
