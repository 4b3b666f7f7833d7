/*
 * Asks the health display whether it still animates and, while it does, tries again every half
 * second instead of hiding.
 */
#include "game/core/widgets/auto_hide_health_bar.h"

#include "game/combat/character/health_ui.h"

namespace Varnholt {

constexpr float secondsUntilNextLook = 0.5f;

void AutoHideHealthBar::OnStart() { healthUi = Get<HealthUI>(); }

void AutoHideHealthBar::Hide() {
  if (healthUi && healthUi->IsAnimating()) return After("Hide", secondsUntilNextLook);
  AutoHideObject::Hide();
}

}  // namespace Varnholt
