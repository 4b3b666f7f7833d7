#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/core/names.h"

namespace Varnholt {

/// Moves in on the squad when the battle is won or lost. The state machine of its object sets `closeness`.
class VictoryCamera : public Component, public CameraStage {
public:
  void TriggerVictory();

  void OnStart() override;
  void AfterPosition(Shot& shot) override;

private:
  float closeness = 0;  // from 0 to 1
  float zoom = 2;       // how much larger things are then
  FIELDS(VictoryCamera, closeness, zoom)
};

}  // namespace Varnholt
