/*
 * Makes the close buttons deactivate the popup, or run an override of Close.
 */
#include "game/core/popups/base_popup.h"

namespace Varnholt {

void BasePopup::OnStart() {
  for (const Ref<Button>& button : closeButtons) button->clicked.Add(this, &BasePopup::Close);
}

void BasePopup::Close() { node->SetActive(false); }

}  // namespace Varnholt
