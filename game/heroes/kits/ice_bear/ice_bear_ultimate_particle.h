#pragma once
#include "game/combat/projectiles/rain_particle_controller.h"

namespace Varnholt {

struct SkillData;

/// An effect whose particles of ice hurt and freeze around the place where they land, and leave ice that bursts.
class IceBearUltimateParticle : public RainParticleController {
public:
  // Before it starts.
  SkillData* burstSkill = nullptr;
  float burstDelay = 0;  // seconds
  bool hasSignature = false;

  void OnStart() override;

protected:
  void HitEnemy(Vec3 position, IDamageable& dmgAble, float dmg, bool isCrit) override;

private:
  float rateIceExplosion = 0.2f;  // of its own damage
  float timeFroze = 5;
  FIELDS(IceBearUltimateParticle, rateIceExplosion, timeFroze)
};

}  // namespace Varnholt
