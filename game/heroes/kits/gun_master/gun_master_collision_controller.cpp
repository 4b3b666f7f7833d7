/*
 * Reports each place where particles strike to `onCollision`, moved off the surface along its
 * normal, with a damage factor; the burst can be enlarged by a bonus.
 */
#include "game/heroes/kits/gun_master/gun_master_collision_controller.h"

#include "engine/particles/particle_hit.h"
#include "engine/particles/particles.h"

namespace Varnholt {

void GunMasterCollisionController::AddNumEmission(int bonusNum) {
  auto& particles = *Get<Particles>();
  particles.SetBurstCount(particles.BurstCount() + bonusNum);
}

void GunMasterCollisionController::OnParticleHit(const ParticleHit& hit) {
  for (const ParticleHit::Place& place : hit.places) onCollision(place.point + place.normal * offset, dmgBuff);
}

}  // namespace Varnholt
