#include "game/gear/views/popup_gear_detail.h"

namespace Varnholt {

void PopupGearDetail::LoadDataGear(const std::shared_ptr<GearData>& /*gear*/, bool /*isUpgrade*/,
                                   const std::shared_ptr<GearData>& /*comparingTarget*/) {}

}  // namespace Varnholt
