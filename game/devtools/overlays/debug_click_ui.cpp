/*
 * Logs the node name of each graphic under touch 0, once, in the frame in which that touch begins.
 */
#include "game/devtools/overlays/debug_click_ui.h"

#include "engine/base/log.h"
#include "engine/input/touch.h"
#include "engine/ui/hits.h"

namespace Varnholt {

void DebugClickUI::OnFrame() {
  const Touch* finger = FindTouch(0);
  if (!finger || finger->phase != TouchPhase::Begin) return;
  for (const Graphic* hit : HitsAt(finger->position)) Log("Touch: " + hit->node->name);
}

}  // namespace Varnholt
