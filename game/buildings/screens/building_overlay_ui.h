#pragma once
#include "engine/graphics/camera.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseBuilding;
class BuildingDetailsUI;
class BuildingInfoUI;

/// Tells which building is chosen, above it or below its buttons, and leads to its figures; the castle's leads to its
/// next level.
class BuildingOverlayUI : public Component {
public:
  Ref<Camera> camera;
  bool canToggle = false;

  void SelectBuilding(BaseBuilding& building);
  void TogglePanel(bool isShown);
  void HideInfoBtn();
  void RefreshBuildingInfo();
  void ShowBuildingInfo();
  void UpgradeBuilding();

  void OnWake() override;
  void OnLate() override;

private:
  void FollowBuilding();

  Vec3 overlayOffset{0, 10, 0};  // units
  Ref<Node> row;
  Ref<Label> buildingName, buildingLevel;
  Ref<Button> infoBtn, upgradeBtn;
  Ref<BuildingInfoUI> infoUI;
  Ref<BuildingDetailsUI> detailsUI;
  FIELDS(BuildingOverlayUI, overlayOffset, row, buildingName, buildingLevel, infoBtn, upgradeBtn, infoUI, detailsUI)

  Ref<BaseBuilding> _selected;
};

}  // namespace Varnholt
