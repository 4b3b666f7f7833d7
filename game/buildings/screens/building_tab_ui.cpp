/*
 * Switches a tab between its two looks: one that takes taps is not the chosen one, so it gets
 * disableHeight, otherLook and the deselected colour.
 */
#include "game/buildings/screens/building_tab_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"

namespace Varnholt {

void BuildingTabUI::SetInteractableButton(bool isInteractable) {
  _button->SetInteractable(isInteractable);
  AreaOf(*node).SetHeight(isInteractable ? disableHeight : enableHeight);
  background->SetLook(isInteractable ? otherLook : chosenLook);
  icon->SetAlpha(isInteractable ? deselectedColor.a : selectedColor.a);
  typeText->SetColor(isInteractable ? deselectedColor : selectedColor);
}

}  // namespace Varnholt
