#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class MeshRenderer;
}  // namespace Engine

namespace Varnholt {

/// Lies under a building that hangs in the air: the cells it would take, and what to do with it.
class BuildingCursorIndicator : public Component {
public:
  void PrepareCursor(Int2 size, Int2 tileSize, const std::string& name);
  void SetColor(Color color);
  void SetActiveAllButtons(bool isActive);
  void SetActiveConfirmButton(bool isActive);
  void SetActiveRemoveButton(bool isActive);

  void OnStart() override;
  void OnLate() override;

private:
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
