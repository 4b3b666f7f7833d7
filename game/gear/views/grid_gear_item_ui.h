#pragma once
#include "engine/ui/controls/recycling_grid.h"
#include "game/data/gear/gear_data.h"

namespace Varnholt {

class GearItemUI;
class GearListScrollView;

/// What all cells of a list of gear share.
struct GridGearScrollViewContext {
  Ref<GearListScrollView> list;
};

/// A cell of a list, which shows other gear as the list scrolls.
class GridGearItemUI : public GridCell<std::shared_ptr<GearData>, GridGearScrollViewContext> {
public:
  void Initialize() override;
  void UpdateContent(const std::shared_ptr<GearData>& gear) override;
  /// As the host of the list has marked its gear.
  void ShowStatus();
  const Ref<GearItemUI>& ItemUI() const { return gearItemUI; }

private:
  Ref<GearItemUI> gearItemUI;
  FIELDS(GridGearItemUI, gearItemUI)
};

class GridGearItemContext : public RecyclingGrid<GridGearItemUI> {
  FIELDS(GridGearItemContext)
};

}  // namespace Varnholt
