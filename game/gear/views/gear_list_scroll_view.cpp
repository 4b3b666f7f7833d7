#include "game/gear/views/gear_list_scroll_view.h"

namespace Varnholt {

void GearListScrollView::Setup(GearListOptions /*options*/) {}
void GearListScrollView::InitListGear() {}
void GearListScrollView::OnSlotFilter(GearType /*slot*/) {}
void GearListScrollView::ShowToggleGear(int /*uniqueId*/) {}
void GearListScrollView::HideToggleGear(int /*uniqueId*/) {}
void GearListScrollView::ShowBlockGear(int /*uniqueId*/) {}
void GearListScrollView::ResetStatus() {}
void GearListScrollView::Close() {}
GearItemUI* GearListScrollView::GetGearItemUI(int /*uniqueId*/) const { return nullptr; }

}  // namespace Varnholt
