#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A round island in the sea of its theme, to show things on.
class Meadow : public Component {
public:
  void OnStart() override;

private:
  int theme = 1;
  FIELDS(Meadow, theme)
};

}  // namespace Varnholt
