#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

/// The bomb that the gun master throws: it lands a little way off, and rolls on until it meets somebody. Any shield
/// destroys it.
class GunMasterUltimateBomb : public Component {
public:
  void SetBombData(BaseHeroController& hero, float hitDamage, float hitRadius, Vec3 direction);

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  void StartThrow();
  void Fly();
  void Roll();
  void Explode();
  void SphereCheck(Vec3 sphereCenter, float sphereRadius);
  Vec3 GetFloorPos() const { return Flat(node->Position()); }

  Ref<Node> explosionVFX, impactVFX;
  float timeAutoExplosion = 0;  // seconds after the throw
  float throwDist = 0;
  Curve throwCurve;  // over seconds in flight times those of a frame: which part of the way that is left it goes
  float bombSpeed = 0;
  FIELDS(GunMasterUltimateBomb, explosionVFX, impactVFX, timeAutoExplosion, throwDist, throwCurve, bombSpeed)

  Ref<BaseHeroController> owner;
  float damage = 0, radius = 0;
  Vec3 dir{0}, endPos{0};
  bool isThrowing = false, canMove = false, exploded = false;
  float elapsed = 0, throwElapsed = 0;
};

}  // namespace Varnholt
