/*
 * Pairs one of two icons with whether the button takes clicks; the public calls are the
 * combinations in use.
 */
#include "game/core/widgets/buttons/button_swap_controller.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"

namespace Varnholt {

void ButtonSwapController::OnWake() {
  if (!_button) _button = node->GetInChildren<Engine::Button>();
}

void ButtonSwapController::DisableButton() { Show(disableSprite, false); }
void ButtonSwapController::EnableButton() { Show(enableSprite, true); }
void ButtonSwapController::EnableInteraction() { Show(disableSprite, true); }

void ButtonSwapController::Show(const Ref<Sprite>& icon, bool isInteractable) {
  _button->SetInteractable(isInteractable);
  // With no sprite assigned the old icon stays, while the click state still changes.
  if (icon) imgIcon->SetSprite(icon);
}

}  // namespace Varnholt
