#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// A tab that looks different while it is chosen.
class BtnOnOffStatus : public Component {
public:
  Ref<Button> button;
  void OnUpdateStatus(bool active);

private:
  Ref<Node> onStatus, offStatus;
  FIELDS(BtnOnOffStatus, onStatus, offStatus, button)
  METHODS(BtnOnOffStatus, OnUpdateStatus)
};

}  // namespace Varnholt
