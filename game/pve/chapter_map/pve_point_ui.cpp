#include "game/pve/chapter_map/pve_point_ui.h"

#include "engine/scenes/node.h"

namespace Varnholt {

void PVEPointUI::Show(bool isPassed) {
  passIconObj->SetActive(isPassed);
  notPassIconObj->SetActive(!isPassed);
}

}  // namespace Varnholt
