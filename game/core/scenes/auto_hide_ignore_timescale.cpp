/*
 * Waits out timeToHide in real seconds, then deactivates the node.
 */
#include "game/core/scenes/auto_hide_ignore_timescale.h"

namespace Varnholt {

Routine AutoHideIgnoreTimescale::HideLater() {
  co_await RealSeconds(timeToHide);
  node->SetActive(false);
}

}  // namespace Varnholt
