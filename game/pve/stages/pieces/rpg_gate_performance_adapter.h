#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Renderer;
}

namespace Varnholt {

/// Paints the gate's portal more simply on a slow device.
class RpgGatePerformanceAdapter : public Component {
public:
  void OnStart() override;

private:
  std::string lowDeviceShader, highDeviceShader;
  Ref<Renderer> renderer;
  FIELDS(RpgGatePerformanceAdapter, lowDeviceShader, highDeviceShader, renderer)
};

}  // namespace Varnholt
