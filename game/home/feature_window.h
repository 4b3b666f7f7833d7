#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A feature that opens over the home screen, in a scene of its own.
class FeatureWindow : public Component {
public:
  void OnStart() override;
  /// Gives the screen back.
  void Leave();

private:
  FIELDS(FeatureWindow)
  METHODS(FeatureWindow, Leave)
};

}  // namespace Varnholt
