#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A spare camera for a scene that is opened alone; it goes where another one is the main camera.
class AutoDestroyCamera : public Component {
public:
  void OnStart() override;

private:
  FIELDS(AutoDestroyCamera)
};

}  // namespace Varnholt
