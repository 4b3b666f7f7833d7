/*
 * Links a button to the building panel that makes the offer.
 */
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class BuildingInfoUI;

/// Offers the castle's next level.
class UpgradeCastleButton : public Component {
public:
  void UpgradeBuilding();

  void OnWake() override;

private:
  // _btn has to be set by the time OnWake runs, infoUI by the first click.
  Ref<BuildingInfoUI> infoUI;
  Ref<Button> _btn;
  FIELDS(UpgradeCastleButton, infoUI, _btn)
};

}  // namespace Varnholt
