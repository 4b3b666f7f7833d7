#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Makes the button of its object the way home from a result.
class ReplayButton : public Component {
public:
  void OnStart() override;

private:
  void Leave();
  FIELDS(ReplayButton)
};

}  // namespace Varnholt
