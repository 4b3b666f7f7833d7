#pragma once
#include "engine/scenes/component.h"
#include "game/data/gear/gear_data.h"

namespace Varnholt {

class GearItemUI;
class GearListScrollView;

/// The gear tab of a hero's details: the list from which the hero is dressed.
class GearTabUI : public Component {
public:
  using OnSelectGear =
      std::function<void(const std::shared_ptr<GearData>& gear, const std::shared_ptr<GearData>& comparingTarget)>;

  void Setup(OnSelectGear callback) { onSelectGear = std::move(callback); }
  void LoadInfoGear(GearType type);
  /// To replace that one.
  void LoadInfoGear(const std::shared_ptr<GearData>& data);
  GearItemUI* GetGearItemUI(int uniqueId) const;
  const Ref<Varnholt::GearListScrollView>& GearListScrollView() const { return gearListScrollView; }

  void OnWake() override;

private:
  /// Beside what the hero wears there, unless it is the hero's own.
  void OnClickScrollViewGearItem(const std::shared_ptr<GearData>& data);

  Ref<Varnholt::GearListScrollView> gearListScrollView;
  FIELDS(GearTabUI, gearListScrollView)

  OnSelectGear onSelectGear;
};

}  // namespace Varnholt
