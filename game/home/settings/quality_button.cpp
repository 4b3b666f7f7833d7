/*
 * Puts a tick mark on a button and uses the mark's active state as the answer to IsTicked; OnWake
 * has to run before AddListener or UnTick, which use _button.
 */
#include "game/home/settings/quality_button.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void QualityButton::OnWake() { _button = Get<Button>(); }
void QualityButton::AddListener(std::function<void()> action) { _button->clicked.Add(this, std::move(action)); }
void QualityButton::Tick() { tick->SetActive(true); }
void QualityButton::UnTick() {
  _button->SetInteractable(true);
  tick->SetActive(false);
}
void QualityButton::ToggleTick() { tick->SetActive(!IsTicked()); }
bool QualityButton::IsTicked() const { return tick->ActiveSelf(); }

}  // namespace Varnholt
