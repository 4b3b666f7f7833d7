#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// Something behind the team that leads to an offer: that of the event, or else the one that is made once.
class ButtonBackgroundHome : public Component {
public:
  void OnStart() override;

private:
  void Open();

  Ref<Button> btnTrigger;
  FIELDS(ButtonBackgroundHome, btnTrigger)
};

}  // namespace Varnholt
