#pragma once
#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

/// A component on a projectile's `render` object that follows the stages of its flight.
class IArrowVisual {
public:
  virtual void OnStart() = 0;
  virtual void OnGrounded() = 0;
  virtual void OnComplete() = 0;
};

/// A projectile: flies straight or falls in an arc, hits at once what it touches, and ends in its pool. The next shot
/// finds speed, flight time and effects as the last one left them.
class ArrowAttackBox : public AttackBox {
public:
  /// The way it faces.
  void SetMove(float spd);
  void MoveToTarget(Vec3 direction, float spd);
  /// Straight there, even if it is one that falls.
  void ShootAt(Vec3 place, float spd);
  /// Counted from now, at the speed that it has now.
  virtual void SetMaxDistanceMove(float distance);
  virtual void StopAutoDestroy();
  void SetRenderRotation(Quat rotation);
  /// Ends it.
  virtual void Explore();
  /// Ends it when it has lain on the ground for a while.
  virtual void GroundedExplore();

  void OnEnable() override;
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnFrame() override;
  void OnDisable() override;

  float speed = 0;
  bool canMove = false;
  Ref<IDamageable> targetSkip;   // flies through this one
  std::function<void()> onHide;  // once, when this flight is over

protected:
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;
  virtual void OnVisualStarted() { TellVisuals(&IArrowVisual::OnStart); }
  virtual void OnVisualGrounded() { TellVisuals(&IArrowVisual::OnGrounded); }
  virtual void OnVisualCompleted() { TellVisuals(&IArrowVisual::OnComplete); }
  Routine IEDestroyAfterMaxTimeMove(float seconds);

  float maxTimeMove = 0;  // seconds; 0 is for ever
  Ref<Node> disappearVFX;
  Ref<Node> render;
  bool isFollowDirection = false;  // straight on; else it falls
  float g = 0;
  float groundY = 0;  // it falls no lower
  bool updateRotByVel = false;
  bool shouldCheckCollideGround = false;
  float groundedExplodeTime = 0.5f;

  float maxDistanceMove = 0;
  float velocityY = 0;
  bool hasExplored = false;  // for kinds that must end only once
  bool triggerGroundedExplo = false;
  RoutineHandle ieMove;

private:
  struct Overlap : Touched {
    int count = 1;  // of its own volumes
  };

  void HitOnTheWay(Vec3 from);
  void Fall(float seconds);
  void Land();
  bool MayHit(Node& other) const;
  void ForgetFlight();
  void TellVisuals(void (IArrowVisual::*signal)());

  FIELDS(ArrowAttackBox, maxTimeMove, disappearVFX, speed, render, g, groundY, shouldCheckCollideGround,
         groundedExplodeTime, updateRotByVel, isFollowDirection)
  METHODS(ArrowAttackBox, Explore)

  std::vector<Overlap> dictTargets;
};

/// Shows an object while its projectile lies on the ground.
class ToggleVisualArrowAttackBox : public Component, public IArrowVisual {
public:
  void OnStart() override { groundedVisual->SetActive(false); }
  void OnGrounded() override { groundedVisual->SetActive(true); }
  void OnComplete() override { groundedVisual->SetActive(false); }

private:
  Ref<Node> groundedVisual;
  FIELDS(ToggleVisualArrowAttackBox, groundedVisual)
};

}  // namespace Varnholt
