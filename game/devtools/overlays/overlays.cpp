#include "game/devtools/overlays/overlays.h"

#include "game/data/saves/core_data.h"
#include "game/devtools/overlays/marketing_help.h"

namespace Varnholt {

bool AreOverlaysShown() {
  if (MarketingHelp::instance && MarketingHelp::instance->hideUI) return false;
  return CoreData::Exists() && CoreData::Instance()->globalData.isDebug;
}

}  // namespace Varnholt
