#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Begins everything at once that has to end with its scene.
class BusyScreen : public Component {
public:
  void OnStart() override;
  void Hear() {}

private:
  Routine Walk();
  FIELDS(BusyScreen)
  METHODS(BusyScreen, Hear)
};

}  // namespace Varnholt
