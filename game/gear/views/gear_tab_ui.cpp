/*
 * Links the gear list with the holder of onSelectGear, passing on a tapped piece together with
 * what the current hero wears in that slot, or null.
 */
#include "game/gear/views/gear_tab_ui.h"

#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_list_scroll_view.h"
#include "game/hero_management/details/hero_detail_ui.h"

namespace Varnholt {

void GearTabUI::OnWake() {
  gearListScrollView->Setup({
      .hideBlackSmith = true,
      .onGearSelected = [this](const auto& gear) { OnClickScrollViewGearItem(gear); },
  });
}

void GearTabUI::LoadInfoGear(GearType type) { gearListScrollView->OnSlotFilter(type); }

void GearTabUI::LoadInfoGear(const std::shared_ptr<GearData>& data) {
  LoadInfoGear(data->gearType);
  if (onSelectGear) onSelectGear(data, nullptr);
}

void GearTabUI::OnClickScrollViewGearItem(const std::shared_ptr<GearData>& data) {
  if (!data || !onSelectGear) return;
  const int hero = HeroDetailUI::Exists() ? HeroDetailUI::Instance()->CurHeroId() : -1;
  const std::shared_ptr<GearData> worn = GearManager::Instance()->GetGearInSlot(data->gearType, hero);
  // Spare gear (owner -1) is compared with a piece worn by hero 5, but that piece itself, with
  // owner 5 on both sides, gets no comparison.
  const bool isCompared = worn && worn->ownerId != data->ownerId;
  onSelectGear(data, isCompared ? worn : nullptr);
}

GearItemUI* GearTabUI::GetGearItemUI(int uniqueId) const { return gearListScrollView->GetGearItemUI(uniqueId); }

}  // namespace Varnholt
