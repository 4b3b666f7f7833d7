#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseBuilding;

/// A tower's arrow: flies level, drops onto its point, and sticks in the ground, unless somebody is in its way.
class TowerArrowAttackBox : public Component {
public:
  void Init(BaseBuilding& building, float dmg, float speed, Vec3 target);
  bool IsStuck() const { return isStuck; }

  void OnFrame() override;
  void OnContactEnter(Collider& other) override;

private:
  void Steer(float seconds);
  void Land(Vec3 place);
  void StickToGround();
  void Vanish() { Destroy(node); }

  Ref<Node> impactVFX;
  bool isPierce = false;
  float gravity = -9.81f;
  float turnSpeedDegPerSec = 720;
  float destroyAfterStuck = 2;  // seconds
  float descendRatio = 0.7f;    // of its way, from where it drops
  FIELDS(TowerArrowAttackBox, impactVFX, isPierce, gravity, turnSpeedDegPerSec, destroyAfterStuck, descendRatio)
  METHODS(TowerArrowAttackBox, Vanish)

  Ref<BaseBuilding> _building;
  float _damage = 0, _speed = 0;
  Vec3 velocity{0}, targetPoint{0};
  float totalDistance = 0;
  bool isFlying = false, isStuck = false;
};

}  // namespace Varnholt
