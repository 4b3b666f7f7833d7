/*
 * Reports its slot to the callback when tapped and shows its on or off state; SetCallback must run
 * before the first tap and also sets the initial state.
 */
#include "game/gear/views/gear_slot_filter_btn.h"

#include "engine/ui/controls/control.h"

namespace Varnholt {

void GearSlotFilterBtn::OnStart() {
  Get<Button>()->clicked.Add(this, [this] { onFilterUpdateCb(slot); });
}

void GearSlotFilterBtn::SetCallback(GearType activeSlot, Callback<GearType> callback) {
  onFilterUpdateCb = std::move(callback);
  OnUpdateSlot(activeSlot);
}

void GearSlotFilterBtn::OnUpdateSlot(GearType activeSlot) {
  onStatus->SetActive(activeSlot == slot);
  offStatus->SetActive(activeSlot != slot);
}

}  // namespace Varnholt
