#pragma once
#include "engine/data/curve.h"
#include "engine/navigation/nav_agent.h"
#include "engine/particles/trail.h"
#include "game/combat/character/base_animator_control.h"

namespace Varnholt {

/// Leaps in an arc to a place that a marker on the ground warns of. Whoever dies on the way still comes down there, but
/// neither strikes nor gets up.
class JumpController : public Component {
public:
  void StartJump(Vec3 targetPosition);
  /// Nothing while a marker lies there already.
  void ShowJumpAoeWarning(Vec3 targetPosition);
  void HideTrailWhenJumpEnd();
  /// It stays where it is, and nobody is told.
  void Abandon();
  /// Where a leap to that place ends.
  Vec3 LandingFor(Vec3 place) const;
  /// Seconds from `StartJump` to touchdown.
  float TimeToLand() const { return delayStartJump + jumpDuration / 2 * (1 + 1 / fallingMultiplier); }
  /// From the moment when it gets ready.
  bool IsUnderWay() const { return isUnderWay; }

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

  std::function<void()> OnJumpAttack;  // at touchdown
  std::function<void()> OnFinishJump;  // when it stands again; never without an animation control

  float maxJumpHeight = 2;
  float jumpDuration = 1;
  float fallingMultiplier = 2;       // the second half of the duration passes this much faster
  Curve easeType{{{0, 0}, {1, 1}}};  // the part of the arc by the part of the time; must reach 1
  float timeTriggerLanding = 0;      // the part of the arc from which it gets ready to land
  float delayStartJump = 0;
  float timeDelayAfterJumpAtk = 0;  // from touchdown to getting up, and again until it stands
  Ref<Node> jumpAOEWarning;         // a template
  Ref<Node> trailVFX;

private:
  bool HasDied() const { return jumper && jumper->IsDead(); }
  void Jump();
  void TouchDown();
  void CheckHideTrailVFX();
  void SetBoolEndJumping();
  void FinishJump();

  FIELDS(JumpController, maxJumpHeight, jumpDuration, fallingMultiplier, easeType, timeTriggerLanding, delayStartJump,
         timeDelayAfterJumpAtk, jumpAOEWarning, trailVFX)
  METHODS(JumpController, Jump, HideTrailWhenJumpEnd, CheckHideTrailVFX, SetBoolEndJumping, FinishJump)

  Ref<IDamageable> jumper;
  Ref<NavAgent> agent;
  Ref<BaseAnimatorControl> animatorControl;
  Ref<Trail> trailRenderer;
  Ref<Node> jumpAOEWarningObj;
  Vec3 startPos{0}, endPos{0};
  float elapsedTime = 0;
  bool isJumping = false, isUnderWay = false;
};

}  // namespace Varnholt
