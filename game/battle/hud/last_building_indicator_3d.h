#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Stands in the world where the squad does, and points at the first building of the scene until that is close.
class LastBuildingIndicator3d : public Component {
public:
  void OnEnable() override;
  void OnFrame() override;

private:
  Ref<Node> arrow, buildingIcon;
  Ref<Node> buildingIconNotRotate;  // stays upright where buildingIcon is
  Ref<Node> rotateGroup;            // turns toward the building
  float distanceToHideArrow = 6;
  FIELDS(LastBuildingIndicator3d, arrow, buildingIcon, buildingIconNotRotate, rotateGroup, distanceToHideArrow)

  Ref<Node> targetBuilding;
};

}  // namespace Varnholt
