#include "game/devtools/overlays/debug_ui.h"

#include "game/data/saves/core_data.h"

namespace Varnholt {

void DebugUI::OnFrame() {
  const bool isDebug = CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
  for (const Ref<Node>& object : debugUIs)
    if (object) object->SetActive(isDebug);
}

}  // namespace Varnholt
