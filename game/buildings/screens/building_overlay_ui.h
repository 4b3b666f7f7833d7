#pragma once
#include "engine/graphics/camera.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class BaseBuilding;

/// Tells which building is chosen, above it.
class BuildingOverlayUI : public Component {
public:
  Ref<Camera> camera;
  bool canToggle = false;

  void SelectBuilding(BaseBuilding& building);
  void TogglePanel(bool isShown);
  void HideInfoBtn() {}
  void RefreshBuildingInfo();

  void OnFrame() override;

private:
  Vec3 overlayOffset{0, 60, 0};  // pixels
  Ref<Label> buildingName, buildingLevel;
  FIELDS(BuildingOverlayUI, overlayOffset, buildingName, buildingLevel)

  Ref<BaseBuilding> _selected;
};

}  // namespace Varnholt
