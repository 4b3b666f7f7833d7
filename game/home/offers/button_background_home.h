#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// Something behind the team that leads to an offer: that of the event, the one that is made once, or the shop.
class ButtonBackgroundHome : public Component {
public:
  void OnStart() override;

private:
  void Open();

  Ref<Button> btnTrigger;
  FIELDS(ButtonBackgroundHome, btnTrigger)
};

}  // namespace Varnholt
