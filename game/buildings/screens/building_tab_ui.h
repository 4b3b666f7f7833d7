#pragma once
#include "engine/ui/controls/control.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// A category of the building list. The chosen one stands higher, and takes no tap.
class BuildingTabUI : public Component {
public:
  Engine::Button& Button() const { return *_button; }
  void SetInteractableButton(bool isInteractable);

private:
  Ref<Engine::Button> _button;
  Ref<Panel> background;
  Ref<PanelLook> chosenLook, otherLook;
  Ref<ImageView> icon;
  Ref<Label> typeText;
  float enableHeight = 132, disableHeight = 112;
  Color selectedColor, deselectedColor;
  FIELDS(BuildingTabUI, _button, background, chosenLook, otherLook, icon, typeText, enableHeight, disableHeight,
         selectedColor, deselectedColor)
};

}  // namespace Varnholt
