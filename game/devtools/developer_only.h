#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Its object is there only when the game was started with --dev.
class DeveloperOnly : public Component {
public:
  void OnWake() override;

private:
  FIELDS(DeveloperOnly)
};

}  // namespace Varnholt
