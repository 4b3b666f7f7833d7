#pragma once
#include "engine/physics/collider.h"
#include "game/combat/character/damageable.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class BaseHeroController;
struct SkillData;

/// Ice that has grown out of the ground: it bursts once, and with the signature a second time, which freezes.
class IceExplosion : public Component {
public:
  void Init(BaseHeroController* owner, float rateDmg, float radius, bool hasSignature);
  void InitSignatureData(const SkillData* iceBurstData, float delay);

  void OnWake() override;
  void OnStart() override { StartRoutine(IEExplosionAttack()); }

private:
  Routine IEExplosionAttack();
  Routine IESphereCheck(Vec3 sphereCenter, float sphereRadius);
  void Hit(Collider& body, float damage);

  Ref<Particles> particleSystem;
  bool useParticleSystemLifetime = false;
  float lifetimeOverride = 0;  // seconds
  Ref<Node> impactVFX, burstVFX;
  LayerMask layerAttack;
  FIELDS(IceExplosion, particleSystem, useParticleSystemLifetime, lifetimeOverride, impactVFX, burstVFX, layerAttack)

  float timeExplosion = 0;
  Ref<BaseHeroController> baseHeroOwner;
  float rateDmg = 0, radius = 0;
  bool hasSignature = false;
  float freezeTime = 0, delay = 0;  // of the second burst
};

}  // namespace Varnholt
