#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

/// One of the four that keep the harpy in the air. Knocked down, it stands again after a while, as strong as before.
class HarpyBossTower : public BaseBuilding {
public:
  Event<> onDestroy;  // each time it falls

  bool IsDead() const override { return isDestroyed || BaseBuilding::IsDead(); }
  void Remove(bool isForce) override;

private:
  void ReFill();
  void Stand(bool isStanding);

  float timeReFill = 10;  // seconds
  Ref<Node> fallVFX, riseVFX;
  FIELDS(HarpyBossTower, timeReFill, fallVFX, riseVFX)
  METHODS(HarpyBossTower, ReFill)

  bool isDestroyed = false;
};

}  // namespace Varnholt
