/*
 * Pulls x back between the sides in the late step, and leaves y and z as they are.
 */
#include "game/battle/cameras/simple_cam_clamp.h"

namespace Varnholt {

void SimpleCamClamp::OnLate() {
  Vec3 place = node->Position();
  place.x = std::max(std::min(place.x, maxX), minX);
  node->SetPosition(place);
}

}  // namespace Varnholt
