#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Shows painted shadows on devices too weak for real ones.
class PerformanceModeShadowHandler : public Component {
public:
  std::vector<Ref<Node>> shadows;

  void OnEnable() override { Apply(); }  // also in each life out of a pool
  void OnStart() override { Apply(); }

private:
  void Apply() const;

  FIELDS(PerformanceModeShadowHandler, shadows)
};

}  // namespace Varnholt
