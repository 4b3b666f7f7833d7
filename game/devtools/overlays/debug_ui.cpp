/*
 * Makes the listed objects active or inactive in each frame, skipping references that are empty.
 */
#include "game/devtools/overlays/debug_ui.h"

#include "game/devtools/overlays/overlays.h"

namespace Varnholt {

void DebugUI::OnFrame() {
  for (const Ref<Node>& object : debugUIs)
    if (object) object->SetActive(IsDeveloperMode());
}

}  // namespace Varnholt
