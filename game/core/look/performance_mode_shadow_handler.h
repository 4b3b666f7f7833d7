#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Shows painted shadows on devices too weak for real ones.
class PerformanceModeShadowHandler : public Component {
public:
  std::vector<Ref<Node>> shadows;

  void OnStart() override;

private:
  FIELDS(PerformanceModeShadowHandler, shadows)
};

}  // namespace Varnholt
