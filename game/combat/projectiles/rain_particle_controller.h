#pragma once
#include "engine/particles/particles.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

class BaseCharacterController;

/// One volley of a boss's rain of arrows.
struct ArrowTurnData {
  float aoeRadius = 0;  // of the warning on the ground
  float rootObjScale = 1;
  int numArrowEmit = 0;
  FIELDS(ArrowTurnData, aoeRadius, rootObjScale, numArrowEmit)
};

/// A rain of which every drop damages the owner's enemies around the place where it lands.
class RainParticleController : public Component {
public:
  /// It goes after `time` seconds.
  void SetOwner(BaseCharacterController* owner, float radius, float rateDmg, float time);
  void SetArrowData(const ArrowTurnData& data);

  void OnStart() override;

protected:
  virtual void ScanEnemies(Vec3 position);
  virtual void HitEnemy(Vec3 position, IDamageable& dmgAble, float dmg, bool isCrit);

  Ref<Node> effectOnCollision;
  Ref<Particles> arrowParticleSystem;

  Ref<BaseCharacterController> owner;
  float radius = 0, rateDmg = 0;

private:
  FIELDS(RainParticleController, effectOnCollision, arrowParticleSystem)
};

}  // namespace Varnholt
