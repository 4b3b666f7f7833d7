#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// An arrow that circles the squad and points at where it must go, until it is close: the last building, then the gate.
/// Without a target it goes.
class LastBuildingIndicator : public Component {
public:
  /// It points at that instead, until it is hidden.
  void ShowChestIndicator(const Ref<Node>& target);
  void FindLastBuilding();
  /// At least a part of the target is in the picture.
  bool IsVisibleFromCamera() const;

  void OnEnable() override { FindLastBuilding(); }
  void OnDisable() override { customTarget = nullptr; }
  void OnLate() override;

private:
  void PointAt(Node* target, const Ref<Sprite>& icon, const Ref<Sprite>& direction, float distanceToHide);
  void PointFrom(Vec2 squad, Vec2 target, float share);

  Ref<Node> visual;                 // all that shows
  Ref<Node> rotateGroup;            // turns toward the target
  Ref<Node> buildingIcon;           // a place in that
  Ref<Node> buildingIconNotRotate;  // stays upright there
  Ref<ImageView> imgIcon, imgDirection;
  Ref<Sprite> buildingSprite, buildingDirectionSprite, gateSprite, gateDirectionSprite, chestSprite,
      chestDirectionSprite;
  float distanceToHideArrow = 6, distanceToHideArrowGate = 10;
  float moveSpeed = 12;  // share of the way, for each second
  FIELDS(LastBuildingIndicator, visual, rotateGroup, buildingIcon, buildingIconNotRotate, imgIcon, imgDirection,
         buildingSprite, buildingDirectionSprite, gateSprite, gateDirectionSprite, chestSprite, chestDirectionSprite,
         distanceToHideArrow, distanceToHideArrowGate, moveSpeed)

  Ref<Node> targetBuilding, customTarget;
  float hidesWithin = 0;  // of this target
};

}  // namespace Varnholt
