/*
 * Wires up the falling ice of the ultimate: each child relay reports its collisions to the
 * inherited ScanEnemies, and gets the data for the ice it leaves behind. Enemies that are hit take
 * the usual damage and then freeze.
 */
#include "game/heroes/kits/ice_bear/ice_bear_ultimate_particle.h"

#include "game/heroes/base_hero_controller.h"
#include "game/heroes/kits/ice_bear/ice_particle_collision_controller.h"

namespace Varnholt {

// The public fields are handed on just once, here, so later changes to them don't reach the
// relays.
void IceBearUltimateParticle::OnStart() {
  auto* hero = dynamic_cast<BaseHeroController*>(owner.Get());
  for (auto* relay : node->GetAllInChildren<IceParticleCollisionController>()) {
    relay->onCollision.Add(this, &IceBearUltimateParticle::ScanEnemies);
    // The ice left behind does a share of this effect's rate: with a rate of 3 and a share of 0.2
    // it gets 0.6.
    relay->Init(hero, rateDmg * rateIceExplosion, radius);
    relay->InitSignature(burstSkill, burstDelay);
    relay->hasSignature = hasSignature;
  }
}

void IceBearUltimateParticle::HitEnemy(Vec3 position, IDamageable& dmgAble, float dmg, bool isCrit) {
  RainParticleController::HitEnemy(position, dmgAble, dmg, isCrit);
  const Node* target = dmgAble.Transform();
  // A target without a node, or one that can't freeze, takes the damage only.
  if (auto* victim = target ? target->Get<IFreezeable>() : nullptr) victim->Freeze(timeFroze);
}

}  // namespace Varnholt
