/*
 * Listens to the three shared events, each of which starts a shake from its own config. A shake is
 * a copy of that config and a timer; OnFrame runs the timer down and writes the noise into the
 * virtual camera, fading it in a straight line.
 */
#include "game/battle/cameras/virtual_camera_shake.h"

#include "engine/cameras/virtual_camera.h"
#include "engine/time/clock.h"

namespace Varnholt {

void VirtualCameraShake::OnWake() {
  lightShakeEvent->AddListener(this, [this] { ShakeCamera(lightShakeConfig); });
  mediumShakeEvent->AddListener(this, [this] { ShakeCamera(mediumShakeConfig); });
  strongShakeEvent->AddListener(this, [this] { ShakeCamera(strongShakeConfig); });
}

// The listeners hold a bare this, so none of them may stay behind on an event that lives on.
void VirtualCameraShake::OnDestroy() {
  for (const Ref<GameEvent>& event : {lightShakeEvent, mediumShakeEvent, strongShakeEvent})
    event->RemoveListeners(this);
}

void VirtualCameraShake::ShakeCamera(const CameraShakeSO& shake) {
  running = shake;
  shakeTimer = shake.shakeTime;
}

void VirtualCameraShake::OnFrame() {
  if (shakeTimer <= 0) return;
  // Stopping at exactly 0 makes the last step write an amplitude of 0, which ends the noise before
  // the early return takes over.
  shakeTimer = std::max(shakeTimer - Time::Frame(), 0.0f);
  auto* camera = node->Get<VirtualCamera>();
  // With intensity 0.3 and shakeTime 0.6, 0.2 seconds left give 0.1. A shakeTime of 0 never gets
  // here, as the timer is then 0 from the start.
  camera->noiseAmplitude = running.intensity * shakeTimer / running.shakeTime;
  camera->noiseFrequency = running.frequency;
}

}  // namespace Varnholt
