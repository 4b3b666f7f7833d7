#pragma once
#include "game/core/popups/base_popup.h"
#include "game/data/gear/gear_data.h"

namespace Varnholt {

/// All about one piece of gear, and what can be done with it: raise it, wear it, scrap it.
class PopupGearDetail : public BasePopup {
public:
  /// Compared with `comparingTarget`, if there is one.
  void LoadDataGear(const std::shared_ptr<GearData>& gear, bool isUpgrade = true,
                    const std::shared_ptr<GearData>& comparingTarget = nullptr);

private:
  FIELDS(PopupGearDetail)
};

}  // namespace Varnholt
