/*
 * Collects the buttons below a node, inactive ones too, and keeps one of them selected. OnStart
 * links their clicks to SelectItem and selects the first; without a node or buttons nothing is
 * selected.
 */
#include "game/devtools/sandbox/base_tab_panel.h"

#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

void BaseTabPanel::OnStart() {
  if (!content) return;
  for (SelectItemButton* button : content->GetAllInChildren<SelectItemButton>(true)) {
    enemyButtons.push_back(button);
    button->AddOnClick(this, [this](SelectItemButton& pressed) { SelectItem(pressed); });
  }
  if (!enemyButtons.empty()) SelectItem(*enemyButtons.front());
}

void BaseTabPanel::SelectItem(SelectItemButton& button) {
  // The old button is released before the new one is marked, so pressing the selected button again
  // leaves it selected.
  if (selectedButton) selectedButton->DeSelect();
  selectedButton = &button;
  selectedButton->Select();
}

CharacterGroupController* BaseCheatPanel::GetCharacterGroupController() const {
  return CharacterGroupController::instance.Get();
}

}  // namespace Varnholt
