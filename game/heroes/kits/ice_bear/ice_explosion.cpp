/*
 * Lets ice burst after a set time and hurt whoever is within its radius. Init and
 * InitSignatureData supply owner, rates and times, and must have run before the wait that OnStart
 * begins is over. Without the signature the node then goes after a short stay; with it, the same
 * victims are hit again and frozen.
 */
#include "game/heroes/kits/ice_bear/ice_explosion.h"

#include "engine/particles/particles.h"
#include "engine/physics/physics.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float staysFor = 2;  // seconds after its only burst

void IceExplosion::OnWake() {
  timeExplosion = useParticleSystemLifetime ? particleSystem->Lifetime().most : lifetimeOverride;
}

void IceExplosion::Init(BaseHeroController* owner, float rate, float hitRadius, bool isSignature) {
  baseHeroOwner = owner;
  rateDmg = rate;
  radius = hitRadius;
  hasSignature = isSignature;
}

void IceExplosion::InitSignatureData(const SkillData* iceBurstData, float seconds) {
  // Without data of the ice burst the second burst still hurts, but its freeze lasts 0 seconds.
  freezeTime = iceBurstData ? iceBurstData->effectDuration : 0;
  delay = seconds;
}

Routine IceExplosion::IEExplosionAttack() {
  co_await Seconds(timeExplosion);
  co_await IESphereCheck(node->Position(), radius);
}

Routine IceExplosion::IESphereCheck(Vec3 sphereCenter, float sphereRadius) {
  // The list outlives the delay, so the second burst strikes those whom the first one caught, even
  // if they have left, and no newcomers. As Refs, the entries turn empty when a body is destroyed.
  std::vector<Ref<Collider>> bodies;
  for (Collider* body : OverlapSphere(sphereCenter, sphereRadius, layerAttack)) bodies.push_back(body);
  for (const Ref<Collider>& body : bodies) {
    if (!body) continue;
    VFXPoolManager::SpawnVFXSafe(impactVFX, body->node->Position());
    Hit(*body, rateDmg);
  }
  if (!hasSignature) co_return Destroy(node, staysFor);

  co_await Seconds(delay);
  burstVFX->SetActive(true);
  for (const Ref<Collider>& body : bodies) {
    if (!body) continue;
    // The second hit deals the full basic damage: at 200 and a rate of 0.2, the first takes 40 and
    // this one 200.
    Hit(*body, 1);
    // The blow itself may have removed the body, so it is checked once more before the freeze.
    if (auto* victim = body ? body->Get<IFreezeable>() : nullptr) victim->Freeze(freezeTime);
  }
  // The node stays until the effect is switched off or gone, as destroying it sooner could cut the
  // effect short.
  co_await While([this] { return burstVFX && burstVFX->IsActive(); });
  Destroy(node);
}

void IceExplosion::Hit(Collider& body, float rate) {
  auto* victim = body.Get<IDamageable>();
  if (victim && baseHeroOwner)
    victim->CheckTakeDamage(rate * baseHeroOwner->GetBasicDamage(), true, false, baseHeroOwner.Get());
}

}  // namespace Varnholt
