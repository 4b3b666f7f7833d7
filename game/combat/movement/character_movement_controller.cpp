/*
 * Works out how far a character goes and leaves the step itself to ControllerMove of the derived
 * class. Walking by Move rests while isSlipping is set, when OnFrame carries the slide that Slip
 * began; gravity runs apart from both in OnStep. Walking speed depends on buffAmount, which lasts,
 * and on effectSpeedMultiplier, which has to be set again before each step.
 */
#include "game/combat/movement/character_movement_controller.h"

#include "engine/physics/physics.h"
#include "engine/time/clock.h"
#include "game/data/shared_types.h"

namespace Varnholt {

static bool IsNothing(Vec3 way) { return LengthSquared(way) < 1e-10f; }

bool CharacterMovementController::Move(Vec3 direction, float speed, bool withRotate) {
  // Leaving here also keeps a zero vector out of Normalized, and saves effectSpeedMultiplier for
  // the next real step.
  if (isSlipping || IsNothing(direction)) return true;
  Vec3 step = Normalized(direction) * speed * (1 + buffAmount) * effectSpeedMultiplier * Time::Frame();
  // The length of direction is the way that is left. Speed 5 in a frame of 0.02 s gives a step of
  // 0.1; with 0.06 left it goes just 0.06 and has arrived.
  bool arrives = LengthSquared(direction) < LengthSquared(step);
  ControllerMove(arrives ? direction : step);
  if (withRotate) Rotate(direction);
  effectSpeedMultiplier = 1;
  return arrives;
}

void CharacterMovementController::Rotate(Vec3 target) {
  if (!config || IsNothing(target)) return;
  Vec3 facing = Flat(TurnToward(node->Forward(), Normalized(target), config->rotateSpeed * Time::Frame() * toDegrees));
  if (!IsNothing(facing)) node->SetForward(facing);
}

// ---- sliding

void CharacterMovementController::Slip(Vec3 direction, float distance, float time, std::function<void()> callback) {
  isSlipping = true;
  onSlipCompleted = std::move(callback);
  StopMove();
  if (time <= 0) return EndSlip();
  // Slowing evenly to a stop averages half the first speed, so it starts at double. A distance of
  // 6 in 2 s starts at 6 and loses 3 per second.
  float speed = 2 * distance / time;
  slipVelocity = Normalized(direction) * speed;
  slipInertia = std::abs(speed) / time;
}

void CharacterMovementController::OnFrame() {
  if (!isSlipping) return;
  const Vec3 before = slipVelocity;
  slipVelocity = MoveToward(before, Vec3(0), slipInertia * Time::Frame());
  // As far as it goes in that time, also when few pictures a second show it.
  const float time = slipInertia > 0 ? std::min(Time::Frame(), glm::length(before) / slipInertia) : 0;
  // The mean of the speeds before and after is exact for even slowing, so the distance doesn't
  // depend on the frame rate.
  ControllerMove((before + slipVelocity) / 2.0f * time);
  if (IsNothing(slipVelocity)) EndSlip();
}

void CharacterMovementController::EndSlip() {
  isSlipping = false;
  // The callback is taken out and the flag cleared first, so it may start another slide without
  // having that one wiped out.
  if (auto callback = std::exchange(onSlipCompleted, {})) callback();
}

// ---- falling

void CharacterMovementController::OnStep() {
  if (!config || !config->haveGravity || !IsControllerEnabled()) return;
  if (fallVelocity <= 0 && CheckGround()) {
    // Without this reset the next fall would begin at the speed of the last one.
    fallVelocity = 0;
    return;
  }
  fallVelocity -= config->gravity * Time::step;
  ControllerMove(up * fallVelocity * Time::step);
}

bool CharacterMovementController::CheckGround() const {
  // The center lies 0.28 - 0.08 = 0.2 above the position, so the sphere reaches 0.08 below it.
  Vec3 center = node->Position() + up * (GROUND_CHECK_RADIUS - GROUND_CHECK_POSITION_DELTA_Y);
  return !OverlapSphere(center, GROUND_CHECK_RADIUS, groundLayer).empty();
}

// ---- buffs

void CharacterMovementController::Buff(float amount, float timeHauntedAura) {
  if (!node->IsActive()) return;
  Buff(amount);
  if (timeHauntedAura != ConstValue::INFITITY_TIME) StartRoutine(IEEndBuff(amount, timeHauntedAura));
}

Routine CharacterMovementController::IEEndBuff(float amount, float seconds) {
  co_await Seconds(seconds);
  // Takes back its own share alone, so that other buffs go on.
  buffAmount -= amount;
}

/// Whoever comes out of a pool again brings nothing of his last life along.
void CharacterMovementController::OnDisable() {
  // If just the component is switched off and the node stays active, buffs and slide are kept.
  if (node->IsActive()) return;
  buffAmount = fallVelocity = 0;
  effectSpeedMultiplier = 1;
  isSlipping = false;
  onSlipCompleted = {};
  StopMove();
}

}  // namespace Varnholt
