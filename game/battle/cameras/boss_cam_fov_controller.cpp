/*
 * Sets the lens angle from the distance between player and boss, after the frame's other movement.
 * TargetFOV turns the distance into an angle, and OnLate eases the virtual camera towards it and
 * copies the result to the occlusion camera. Without both targets it leaves the lens alone.
 */
#include "game/battle/cameras/boss_cam_fov_controller.h"

#include "engine/cameras/virtual_camera.h"
#include "engine/graphics/camera.h"
#include "engine/time/clock.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/game_event_manager.h"

namespace Varnholt {

constexpr float narrowestLens = 1, widestLens = 179;

void BossCamFOVController::OnStart() {
  const auto& remote = Qov::RemoteConfigSDK::Values();
  minFOV = remote.minBossCamFov;
  maxFOV = remote.maxBosCamFov;
  if (GameEventManager::Exists() && GameEventManager::Instance()->onCallEndGame)
    GameEventManager::Instance()->onCallEndGame->AddListener(this, [this] { SetEnabled(false); });
}

void BossCamFOVController::SetTargets(Node* playerT, Node* bossT) {
  player = playerT;
  boss = bossT;
  // The end of a game switches this off, so new targets switch it on again.
  SetEnabled(true);
}

float BossCamFOVController::TargetFOV() const {
  const float distance = glm::distance(player->Position(), boss->Position());
  float ratio = 0;
  // Equal distances would divide by zero. With 3 and 20, a distance of 11.5 gives 0.5, which
  // between 35 and 60 degrees means 47.5.
  if (minDistance != maxDistance)
    ratio = std::clamp((distance - minDistance) / (maxDistance - minDistance), 0.0f, 1.0f);
  if (useCurve) ratio = distanceToFOVCurve.At(ratio);
  // With the dynamic camera off both ends are minFOV, so distance no longer matters.
  const float widest = Qov::RemoteConfigSDK::Values().dynamicBossCam ? maxFOV : minFOV;
  return std::clamp(Lerp(minFOV, widest, ratio) + extraFOVPadding, narrowestLens, widestLens);
}

void BossCamFOVController::OnLate() {
  if (!vcam || !player || !boss || Time::Frame() == 0) return;
  vcam->angle = SmoothDampWithMaxSpeed(vcam->angle, TargetFOV(), _fovVelocity, smoothTime, maxFOVSpeed);
  if (occlusionCam) occlusionCam->angle = vcam->angle;
}

float BossCamFOVController::SmoothDampWithMaxSpeed(float current, float target, float& velocity, float smoothTime,
                                                   float maxSpeed) {
  const float damped = SmoothDamp(current, target, velocity, smoothTime, Time::Frame());
  // At 40 degrees a second, a frame of 0.05 seconds may turn the lens by 2.
  const float longestStep = maxSpeed * Time::Frame();
  return maxSpeed <= 0 ? damped : std::clamp(damped, current - longestStep, current + longestStep);
}

}  // namespace Varnholt
