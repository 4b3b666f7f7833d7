/*
 * Gives its node a random local yaw in whole degrees, at a fixed pitch.
 */
#include "game/core/motion/turning/random_rotation_at_start.h"

#include "engine/random/random.h"

namespace Varnholt {

void RandomRotationAtStart::OnStart() { node->SetLocalDegrees({originXRot, float(engineRandom.Int(0, 360)), 0}); }

}  // namespace Varnholt
