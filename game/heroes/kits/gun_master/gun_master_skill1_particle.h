#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;
class GunMasterCollisionController;

/// A burst of pellets; each hurts all around the place where it strikes.
class GunMasterSkill1Particle : public Component {
public:
  /// It goes after `time` seconds.
  void SetOwner(BaseHeroController& hero, float hitRadius, float rateDmg, float time);
  void AddNumBullet(int bonusNum);

  void OnWake() override;

private:
  void ScanEnemies(Vec3 position, float buff);

  Ref<Node> effectOnCollision;
  LayerMask layerAttack;
  std::vector<Ref<GunMasterCollisionController>> particleCollisions;
  FIELDS(GunMasterSkill1Particle, effectOnCollision, layerAttack, particleCollisions)

  Ref<BaseHeroController> owner;
  float radius = 0, rateDmg = 0;
};

}  // namespace Varnholt
