#include "game/gear/views/gear_tab_ui.h"

namespace Varnholt {

void GearTabUI::LoadInfoGear(GearType /*type*/) {}
void GearTabUI::LoadInfoGear(const std::shared_ptr<GearData>& /*data*/) {}
GearItemUI* GearTabUI::GetGearItemUI(int /*uniqueId*/) const { return nullptr; }

}  // namespace Varnholt
