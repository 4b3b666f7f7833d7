/*
 * Turns each place of a particle hit into one onCollision event, shifted along the surface normal.
 */
#include "game/battle/particle_collision_controller.h"

#include "engine/particles/particle_hit.h"

namespace Varnholt {

void ParticleCollisionController::OnParticleHit(const ParticleHit& hit) {
  for (const ParticleHit::Place& place : hit.places) onCollision(place.point + place.normal * offset);
}

}  // namespace Varnholt
