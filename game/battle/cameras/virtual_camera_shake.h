#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

struct CameraShakeSO {
  float intensity = 0;  // metres that the camera strays
  float frequency = 0;  // times in a second
  float shakeTime = 0;  // seconds
  FIELDS(CameraShakeSO, intensity, frequency, shakeTime)
};

/// Shakes the virtual camera of its object at the three shake events. A new shake replaces the running one.
class VirtualCameraShake : public Component {
public:
  void ShakeCamera(const CameraShakeSO& shake);

  void OnWake() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  Ref<GameEvent> lightShakeEvent, mediumShakeEvent, strongShakeEvent;
  CameraShakeSO lightShakeConfig, mediumShakeConfig, strongShakeConfig;
  FIELDS(VirtualCameraShake, lightShakeEvent, mediumShakeEvent, strongShakeEvent, lightShakeConfig, mediumShakeConfig,
         strongShakeConfig)

  CameraShakeSO running;
  float shakeTimer = 0;
};

}  // namespace Varnholt
