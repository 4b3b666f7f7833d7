#include "game/gear/blacksmith/popup_blacksmith.h"

namespace Varnholt {

void PopupBlacksmith::ShowMergeGear() {}
void PopupBlacksmith::ShowScrapGear() {}
void PopupBlacksmith::ShowScrapGear(const std::shared_ptr<GearData>& /*data*/) {}

}  // namespace Varnholt
