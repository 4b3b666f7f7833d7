#pragma once
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"

namespace Varnholt {

/// The blacksmith: one tab merges gear, the other scraps it.
class PopupBlacksmith : public FastSingleton<PopupBlacksmith> {
public:
  void ShowMergeGear();
  void ShowScrapGear();
  /// With that one picked already.
  void ShowScrapGear(const std::shared_ptr<GearData>& data);

private:
  FIELDS(PopupBlacksmith)
};

}  // namespace Varnholt
