#include "game/map/cameras/keeps_air_clear.h"

#include "engine/graphics/camera.h"
#include "engine/scenes/node.h"

namespace Varnholt {

void KeepsAirClear::OnLate() {
  if (!air) air = Find<Atmosphere>();
  if (air) air->fogBegin = node->Position().y / -node->Forward().y - Get<Camera>()->GetView().standsBack;
}

}  // namespace Varnholt
