#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// The first thing in the game: calls the scene with everything that outlives all others.
class Startup : public Component {
public:
  void OnStart() override;

private:
  FIELDS(Startup)
};

}  // namespace Varnholt
