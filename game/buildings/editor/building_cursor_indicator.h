#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Camera;
class MeshRenderer;
}  // namespace Engine

namespace Varnholt {

class BaseBuilding;

/// Lies under a building that hangs in the air: the cells it would take, and what to do with it.
class BuildingCursorIndicator : public Component {
public:
  void PrepareCursor(Int2 size, Int2 tileSize, const std::string& name);
  void SetColor(Color color);
  void SetActiveAllButtons(bool isActive);
  void SetActiveConfirmButton(bool isActive);
  void SetActiveRemoveButton(bool isActive);
  /// The lower edge of what tells of a building: above that, or below the buttons where bars lie above. In pixels.
  Vec2 PlaceOfName(const BaseBuilding& building, const Camera& camera, Vec2 size) const;

  void OnStart() override;
  void OnLate() override;

private:
  Vec2 PlaceOfButtons(const Camera& camera) const;
  void OnClickedConfirmButton();
  void OnClickedRemoveButton();

  Ref<Node> canvasRect;  // before the building, where the buttons show
  Ref<Node> buttons;
  Ref<Button> confirmButton, removeButton;
  Ref<MeshRenderer> footprint;
  FIELDS(BuildingCursorIndicator, canvasRect, buttons, confirmButton, removeButton, footprint)

  std::string curemtBuilding;
};

}  // namespace Varnholt
