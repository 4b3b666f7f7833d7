#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// How characters turn and fall.
class MovementConfig : public Asset {
public:
  float rotateSpeed = 0;  // radians per second
  bool haveGravity = false;
  float gravity = 0;
  FIELDS(MovementConfig, rotateSpeed, haveGravity, gravity)
};

/// Walks, turns, slides and drops a character. Its kinds differ in how a step reaches the scene.
class CharacterMovementController : public Component {
public:
  static constexpr float GROUND_CHECK_RADIUS = 0.28f;
  static constexpr float GROUND_CHECK_POSITION_DELTA_Y = 0.08f;

  /// One frame's step towards the end of `direction`. True when it is there, and while it slides.
  bool Move(Vec3 direction, float speed, bool withRotate = true);
  /// One frame's turn towards that direction.
  void Rotate(Vec3 target);
  /// A slide that slows down evenly. It replaces the one under way, whose callback never comes.
  void Slip(Vec3 direction, float distance, float time, std::function<void()> callback = {});

  /// 0.3 is 30 % faster. Buffs add up, and all end when the object goes inactive.
  void Buff(float amount) { buffAmount += amount; }
  void Buff(float amount, float timeHauntedAura);

  virtual bool CheckGround() const;
  virtual void StopMove() {}
  virtual bool IsControllerEnabled() const = 0;
  /// Goes by `dir` now, as far as the ground and the walls allow.
  virtual void ControllerMove(Vec3 dir) = 0;
  /// One frame's step on the way to that place.
  virtual void MoveToTarget(Vec3 targetPos, float speed) = 0;
  virtual void SetEnabledController(bool isEnable) = 0;

  void OnStep() override;
  void OnFrame() override;
  void OnDisable() override;

  Ref<MovementConfig> config;
  LayerMask groundLayer{"Ground"};
  float effectSpeedMultiplier = 1;  // of the next step alone
  bool isSlipping = false;

private:
  void EndSlip();
  Routine IEEndBuff(float amount, float seconds);

  FIELDS(CharacterMovementController, config, groundLayer)

  float fallVelocity = 0;
  Vec3 slipVelocity{0};
  float slipInertia = 0;
  std::function<void()> onSlipCompleted;
  float buffAmount = 0;
};

}  // namespace Varnholt
