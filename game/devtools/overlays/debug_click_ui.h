#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Logs what lies under each finger that comes down on the interface.
class DebugClickUI : public Component {
public:
  void OnFrame() override;
  FIELDS(DebugClickUI)
};

}  // namespace Varnholt
