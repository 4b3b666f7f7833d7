/*
 * Shakes a node by setting its place and scale afresh each frame from the pose taken on waking, so
 * that offsets never add up, and puts that pose back when the time is over or the component is
 * disabled.
 */
#include "game/buildings/building_shaker.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"

namespace Varnholt {

void BuildingShaker::OnWake() {
  if (tranShake) initialPosition = tranShake->LocalPosition(), initialScale = tranShake->LocalScale();
}

void BuildingShaker::OnFrame() {
  if (IsDeveloperRun() && WasKeyPressed(Key::C)) TriggerShake();
}

void BuildingShaker::TriggerShake() {
  if (!tranShake || !IsActive()) return;
  // A shake that still runs must end first, or two routines would count down the same timer.
  shaking.Stop();
  shakeTimer = shakeDuration;
  shaking = StartRoutine(Shake());
}

Routine BuildingShaker::Shake() {
  for (; shakeTimer > 0; shakeTimer -= Time::Frame() * dampingSpeed) {
    if (Time::Frame() > 0) {
      // With a squash of 0.06 and half the time left this is 0.03: the height shrinks to 0.97 and
      // both sides grow to 1.015, which nearly keeps the volume.
      const float pressed = squash * shakeTimer / shakeDuration;
      tranShake->SetLocalPosition(initialPosition + Flat(sharedRandom.InBall()) * shakeMagnitude);
      tranShake->SetLocalScale(initialScale * Vec3(1 + pressed / 2, 1 - pressed, 1 + pressed / 2));
    }
    co_await NextFrame();
  }
  Rest();
}

void BuildingShaker::Rest() {
  shakeTimer = 0;
  if (tranShake) tranShake->SetLocalPosition(initialPosition), tranShake->SetLocalScale(initialScale);
}

}  // namespace Varnholt
