/*
 * Adds animation triggers and a lock to what the base button does on a click; choosing it also
 * moves the arrows of the home screen here, if there is one.
 */
#include "game/core/widgets/buttons/button_animator_controller.h"

#include "engine/animation/animator.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void ButtonAnimatorController::Click() {
  IconButtonController::Click();
  if (_animator) _animator->SetTrigger("Click");
  if (auto* home = HomeUI::Instance()) home->SetArrowsPosition(_rectTF);
}

void ButtonAnimatorController::UnClick() {
  IconButtonController::UnClick();
  if (_animator) _animator->SetTrigger("UnClick");
}

void ButtonAnimatorController::EnableButton() { Show(true); }
void ButtonAnimatorController::LockButton() { Show(false); }

void ButtonAnimatorController::Show(bool isUnlocked) {
  // A locked button takes clicks too, so listeners tell the cases apart by HasUnlocked(). This
  // also lifts the block that Click() has set.
  _button->SetInteractable(true);
  imgIcon->node->SetActive(isUnlocked);
  lockObj->SetActive(!isUnlocked);
  hasUnlocked = isUnlocked;
}

void ButtonAnimatorController::OnDestroy() {
  if (_button) _button->clicked.RemoveAll();
}

}  // namespace Varnholt
