#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseCameraController;

/// Puts the player's own island on the screen, and only then lets fingers move the camera.
class HomeMapLoader : public Component {
public:
  /// When that fails, the curtain opens on the question whether to try again.
  Task<> LoadMap();

  void OnWake() override { Begin(); }

private:
  Task<> Begin();
  void OfferRetry();

  Ref<BaseCameraController> basementCameraController;
  FIELDS(HomeMapLoader, basementCameraController)
};

}  // namespace Varnholt
