#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Where a gain flies when the screen has no counter for it.
class TargetShowEffFlyCurrentcy : public Component {
public:
  Ref<Label> text;
  FIELDS(TargetShowEffFlyCurrentcy, text)
};

}  // namespace Varnholt
