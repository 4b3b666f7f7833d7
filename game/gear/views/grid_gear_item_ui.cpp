/*
 * Fills a grid cell with gear, its merge notice and the host's mark, the last two read through the
 * shared context.
 */
#include "game/gear/views/grid_gear_item_ui.h"

#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/gear_list_scroll_view.h"

namespace Varnholt {

void GridGearItemUI::Initialize() { gearItemUI->Setup(context->list->CellOptions()); }

void GridGearItemUI::UpdateContent(const std::shared_ptr<GearData>& gear) {
  gearItemUI->LoadData(gear);
  gearItemUI->ShowNoti(context->list->FetchMergeStatus(gear->uniqueID));
  ShowStatus();
}

void GridGearItemUI::ShowStatus() {
  const GearItemUIStatus status = context->list->FetchStatus(gearItemUI->data->uniqueID);
  if (status == GearItemUIStatus::Toggle) return gearItemUI->ShowToggle();
  // HideToggle also clears the shade, so it has to come before ShowBlock, which puts the shade
  // back.
  gearItemUI->HideToggle();
  if (status == GearItemUIStatus::Block) gearItemUI->ShowBlock();
}

}  // namespace Varnholt
