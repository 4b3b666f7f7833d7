/*
 * Switches the bag between gear and materials and opens the detail popup for a tapped piece of
 * gear. The gear list gets its tap handler on waking and the buttons theirs on start, which ends
 * by showing materials.
 */
#include "game/home/bag/bag_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/pop_in.h"
#include "game/core/widgets/buttons/btn_on_off_status.h"
#include "game/gear/views/gear_list_scroll_view.h"
#include "game/gear/views/popup_gear_detail.h"

namespace Varnholt {

void BagUI::OnWake() {
  FastSingleton::OnWake();
  gearListScrollView->Setup(
      {.showSortBtn = false, .onGearSelected = [this](const auto& gear) { OnGearSelected(gear); }});
}

void BagUI::OnStart() {
  closeBtn->clicked.Add(this, &BagUI::Close);
  gearBtn->button->clicked.Add(this, &BagUI::OnClickGearBtn);
  materialBtn->button->clicked.Add(this, &BagUI::OnClickMaterialBtn);
  OnClickMaterialBtn();
}

void BagUI::ShowTab(bool isGear) {
  gearTab->SetActive(isGear);
  materialTab->SetActive(!isGear);
  // The flags are crossed: for gear, gearBtn gets false and materialBtn true.
  gearBtn->OnUpdateStatus(!isGear);
  materialBtn->OnUpdateStatus(isGear);
}

void BagUI::OnGearSelected(const std::shared_ptr<GearData>& gear) {
  popupGearDetail->node->SetActive(true);
  popupGearDetail->LoadDataGear(gear);
}

void BagUI::Close() { PopIn::Hide(*container); }

}  // namespace Varnholt
