/*
 * Shows the name and the selection mark of a list item, and reports a click to its listeners with
 * itself as the argument. A click does not move the mark: whoever listens has to call Select and
 * DeSelect.
 */
#include "game/devtools/sandbox/select_item_button.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"

namespace Varnholt {

void SelectItemButton::OnWake() { Get<Button>()->clicked.Add(this, &SelectItemButton::OnButtonClick); }

void SelectItemButton::SetName(const std::string& name) {
  txtName->SetText(name);
  // An item whose label is hidden in the template shows it once it has a name.
  txtName->node->SetActive(true);
}

void SelectItemButton::Select() { selectedIcon->SetActive(true); }
void SelectItemButton::DeSelect() { selectedIcon->SetActive(false); }

void SelectItemButton::AddOnClick(Component* listener, std::function<void(SelectItemButton&)> call) {
  onClick.Add(listener, std::move(call));
}

}  // namespace Varnholt
