#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

class GriffinController;

/// A griffin sleeps on it, as its child, until heroes come near or the house falls.
class GriffinHouse : public BaseBuilding, public IAttachMonsters {
public:
  std::vector<BaseCharacterController*> AttachMonsters() override;
  void Remove(bool isForce) override;

private:
  Ref<GriffinController> _griffin;
  FIELDS(GriffinHouse, _griffin)
};

}  // namespace Varnholt
