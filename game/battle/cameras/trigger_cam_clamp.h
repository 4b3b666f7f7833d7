#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A zone of a map with bounds of its own for the battle's camera, for as long as the squad is in it.
class TriggerCamClamp : public Component {
public:
  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void Release();

  float minX = 0, maxX = 0, minZ = 0, maxZ = 0;
  FIELDS(TriggerCamClamp, minX, maxX, minZ, maxZ)

  std::vector<Ref<Collider>> inside;
};

}  // namespace Varnholt
