/*
 * Sets the background's alpha to the window's horizontal scale, capped at 1: a scale of 0.4 gives
 * 0.4, and 1.2 gives 1.
 */
#include "game/core/popups/popup_shade.h"

namespace Varnholt {

void PopupShade::OnLate() { backGround->SetAlpha(std::min(window->LocalScale().x, 1.0f)); }

}  // namespace Varnholt
