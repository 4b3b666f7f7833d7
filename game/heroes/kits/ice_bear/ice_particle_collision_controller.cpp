/*
 * Turns the places where particles land into ice explosions and tells listeners about them. Init
 * and InitSignature only store the numbers each explosion is given, so they must run before the
 * first particle lands.
 */
#include "game/heroes/kits/ice_bear/ice_particle_collision_controller.h"

#include "engine/particles/particle_hit.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/ice_bear/ice_explosion.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

void IceParticleCollisionController::Init(BaseHeroController* hero, float rate, float hitRadius) {
  owner = hero;
  rateDmg = rate;
  radius = hitRadius;
}

void IceParticleCollisionController::InitSignature(const SkillData* skill, float seconds) {
  burstSkill = skill;
  delay = seconds;
}

void IceParticleCollisionController::OnParticleHit(const ParticleHit& hit) {
  const Vec3 first = hit.places.front().point;
  if (!LayerMask{"Building", "Enemy"}.Has(hit.collider.node->GetLayer())) {
    SpawnExplosion(first);
  } else {
    // Without the signature, ice that meets an enemy or a building shows its impact effect and
    // nothing more.
    if (hasSignature) SpawnExplosion(Flat(first));
    VFXPoolManager::SpawnVFXSafe(iceImpactVFX, first);
  }
  // One hit may carry several places: only the first can explode, but listeners hear of each.
  for (const ParticleHit::Place& place : hit.places) onCollision(place.point + place.normal * offset);
}

void IceParticleCollisionController::SpawnExplosion(Vec3 place) {
  const Quat rotation = (node->Parent() ? node->Parent() : node)->Rotation();
  IceExplosion* explosion = Copy(hasSignature ? iceCamXuongDatSignaturePrefab : iceCamXuongDatPrefab, place, rotation,
                                 BaseHeroSkill::EnvironmentRoot());
  explosion->Init(owner.Get(), rateDmg, radius, hasSignature);
  // Whoever sets hasSignature must also call InitSignature, or the explosion gets a null skill.
  if (hasSignature) explosion->InitSignatureData(burstSkill, delay);
}

}  // namespace Varnholt
