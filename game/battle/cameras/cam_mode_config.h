#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Camera;
}

namespace Varnholt {

class BossCamFOVController;

/// Gives the virtual camera of its object the lens that the kind of battle asks for.
class CamModeConfig : public FastSingleton<CamModeConfig> {
public:
  /// From now on the lens keeps both the squad and the boss in the picture.
  void SetBoss(Node& boss);
  /// The lens is again as the battle began.
  void ForgetBoss();
  void CheckChangeFOV();
  void SetCameraFOV(float fov);

  void OnStart() override;

private:
  Routine IEChangeFOV();

  Ref<Camera> occlusionCam;
  Ref<BossCamFOVController> bossCamFOVController;
  FIELDS(CamModeConfig, occlusionCam, bossCamFOVController)

  std::optional<float> lensBeforeBoss;
};

}  // namespace Varnholt
