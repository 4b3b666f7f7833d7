#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Gives the sun and the sea of a scene the light of an evening.
class EnvironmentCustom : public Component {
public:
  void OnStart() override;

private:
  float lightIntensity = 0.5f;
  FIELDS(EnvironmentCustom, lightIntensity)
};

}  // namespace Varnholt
