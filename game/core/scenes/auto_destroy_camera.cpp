/*
 * On start, destroys its own node if the main camera sits on another one; without a main camera it
 * stays.
 */
#include "game/core/scenes/auto_destroy_camera.h"

#include "engine/graphics/camera.h"

namespace Varnholt {

void AutoDestroyCamera::OnStart() {
  if (Camera* main = MainCamera(); main && main->node != node) Destroy(node);
}

}  // namespace Varnholt
