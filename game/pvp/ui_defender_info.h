#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Says over a raid whose island it is.
class UIDefenderInfo : public Component {
public:
  void OnStart() override;

private:
  Ref<Label> info;
  FIELDS(UIDefenderInfo, info)
};

}  // namespace Varnholt
