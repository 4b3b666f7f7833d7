/*
 * Keeps the chosen state as nothing more than the interactable flag of the button, which Click()
 * clears and UnClick() sets again.
 */
#include "game/core/widgets/buttons/icon_button_controller.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"

namespace Varnholt {

void IconButtonController::AddListener(std::function<void()> action) { _button->clicked.Add(this, std::move(action)); }
void IconButtonController::Invoke() { _button->Click(); }
void IconButtonController::Click() { _button->SetInteractable(false); }
void IconButtonController::UnClick() { _button->SetInteractable(true); }

}  // namespace Varnholt
