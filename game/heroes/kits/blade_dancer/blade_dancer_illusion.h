#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// An image of the dancer that throws her blades once and goes when it has caught them.
class BladeDancerIllusion : public Component {
public:
  void SetActiveBladeObjects(bool isActive);
  /// It begins with that animation, with empty hands.
  void Appear(const std::string& animation);
  void CatchBlades();

private:
  std::vector<Ref<Node>> bladeObjects;
  FIELDS(BladeDancerIllusion, bladeObjects)
};

}  // namespace Varnholt
