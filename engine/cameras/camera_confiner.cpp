/*
 * Moves the shot to the volume's closest point, if there is a volume.
 */
#include "engine/cameras/camera_confiner.h"

namespace Engine {

void CameraConfiner::AfterPosition(Shot& shot) {
  if (volume) shot.position = volume->ClosestPoint(shot.position);
}

}  // namespace Engine
