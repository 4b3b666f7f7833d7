/*
 * Builds, filters, sorts and marks the player's gear for a recycling grid. InitListGear is the
 * centre: it takes all gear from the manager, keeps what passes the slot, the rarities and the
 * host's own test, sorts it and hands it to the grid, whose cells read options and marks back
 * through the shared context. Filter and sort choices rebuild at once, while scrapping and merging
 * set isOld and marking sets areMarksOld, both worked off in OnFrame. Disabling the view drops the
 * slot filter but keeps sort order and rarities.
 */
#include "game/gear/views/gear_list_scroll_view.h"

#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/gear/blacksmith/popup_blacksmith.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/gear_list_scroll_view_auto_pick_btn.h"
#include "game/gear/views/gear_slot_filter_btn.h"
#include "game/gear/views/grid_gear_item_ui.h"

namespace Varnholt {

void GearListScrollView::Setup(GearListOptions wanted) {
  options = std::move(wanted);
  const bool hasRarityFilter = options.hideUpgradeTag;
  if (hasRarityFilter && options.currentRarityFilter) currentFilterRarities = *options.currentRarityFilter;
  btnSelectByRarity->node->SetActive(hasRarityFilter);
  btnScrap->node->SetActive(!options.hideBlackSmith);
  ShowRarityFilter();
}

void GearListScrollView::OnStart() {
  for (const Ref<GearSlotFilterBtn>& button : slotFilterBtns)
    button->SetCallback(currentSlotFilter, {this, &GearListScrollView::OnSlotFilter});
  for (const auto& [rarity, button] : rarityFilterBtns)
    button->Get<Button>()->clicked.Add(this, [this, rarity] { OnFilterRarity(rarity); });
  btnSelectByRarity->clicked.Add(this, [this] { rarityFilterPanel->SetActive(!rarityFilterPanel->ActiveSelf()); });
  btnSortByLevel->clicked.Add(this, [this] { SortBy(TypeSortGear::Quality); });
  btnSortByRarity->clicked.Add(this, [this] { SortBy(TypeSortGear::Level); });
  btnScrap->clicked.Add(this, [] { PopupBlacksmith::InstanceSafe()->ShowMergeGear(); });
  EventDispatcher::RegisterListener(EventID::ScrapGear, this, &GearListScrollView::BuildSoon);
  EventDispatcher::RegisterListener(EventID::MergeGear, this, &GearListScrollView::BuildSoon);
  // A host may have filtered or sorted before the start, which has already built the list.
  if (!loaded) InitListGear();
}

void GearListScrollView::OnEnable() {
  if (initialized) InitListGear();
  CoreAnalytic::SafeLogEvent(false, "gear_scene_appear");
}

void GearListScrollView::OnFrame() {
  if (isOld) InitListGear();
  if (!std::exchange(areMarksOld, false)) return;
  for (GridGearItemUI* cell : VisibleCells()) cell->ShowStatus();
}

void GearListScrollView::OnDisable() {
  currentSlotFilter = GearType::All;
  ShowSlotFilter();
  rarityFilterPanel->SetActive(false);
  loaded = false;
}

// ---- what it lists

/// What comes first, comes first in every order.
static std::tuple<int, int, int> RankOf(const GearData& gear, TypeSortGear order) {
  const int quality = int(gear.mergeRarity);
  if (order == TypeSortGear::Quality) return {quality, gear.id, gear.level};
  // Tuples compare from left to right: {20, 2, 5} comes before {19, 4, 9}, and quality counts only
  // between equal levels.
  if (order == TypeSortGear::Level) return {gear.level, quality, gear.id};
  // All zeros make every piece equal, and the stable sort then keeps the manager's order.
  return {};
}

GearList GearListScrollView::Listed() const {
  GearList listed;
  for (const auto& gear : GearManager::Instance()->GetAllItemGear()) {
    const bool isInSlot = currentSlotFilter == GearType::All || gear->gearType == currentSlotFilter;
    if (isInSlot && currentFilterRarities.contains(gear->GearRarity()) &&
        (!options.isShouldShowGear || options.isShouldShowGear(*gear)))
      listed.push_back(gear);
  }
  std::ranges::stable_sort(listed, std::greater(), [this](const auto& gear) { return RankOf(*gear, typeSortGear); });
  return listed;
}

void GearListScrollView::InitListGear() {
  isOld = false;
  tempList = Listed();
  // Only marks of listed gear survive: with 7 and 9 marked and only 7 listed, the mark of 9 is
  // gone, even if a filter hid that piece and later lets it back.
  std::unordered_map<int, GearItemUIStatus> marked;
  if (!gearStatuses.empty())
    for (const auto& gear : tempList)
      if (auto mark = gearStatuses.find(gear->uniqueID); mark != gearStatuses.end()) marked.insert(*mark);
  gearStatuses = std::move(marked);

  // Cells reach the list through the context when they are set up and filled, so it has to be
  // there before SetItems.
  gridGearItemContext->context.list = this;
  gridGearItemContext->SetItems(tempList);
  // With Power or Type neither button shows, so only a call to SortBy leaves those orders.
  btnSortByLevel->node->SetActive(options.showSortBtn && typeSortGear == TypeSortGear::Level);
  btnSortByRarity->node->SetActive(options.showSortBtn && typeSortGear == TypeSortGear::Quality);
  loaded = initialized = true;
}

const GearList& GearListScrollView::GetAllGearItemUI() {
  if (isOld) InitListGear();
  return tempList;
}

void GearListScrollView::ToTop() {
  // Halts a scroll in motion, which could carry the list away from the top again.
  gridGearItemContext->SetSpeed({});
  gridGearItemContext->SetNormalizedPosition({0, 1});
}

void GearListScrollView::SortBy(TypeSortGear order) {
  typeSortGear = order;
  ToTop();
  InitListGear();
}

void GearListScrollView::OnSlotFilter(GearType slot) {
  if (slot == currentSlotFilter) return;
  currentSlotFilter = slot;
  ShowSlotFilter();
  ToTop();
  InitListGear();
  // Called after the rebuild, so that marks the host sets here are not thrown out by it.
  if (options.onFilterSlot) options.onFilterSlot(slot);
}

void GearListScrollView::OnFilterRarity(GameRarity rarity) {
  // erase returns 0 for a rarity that was out, which is then put in. With all of them taken out
  // the list is empty.
  if (currentFilterRarities.erase(rarity) == 0) currentFilterRarities.insert(rarity);
  ShowRarityFilter();
  InitListGear();
  if (options.onFilterRarities) options.onFilterRarities(currentFilterRarities);
}

void GearListScrollView::ShowRarity(GameRarity rarity) {
  // OnFilterRarity toggles, so without this test a rarity already listed would be removed.
  if (!currentFilterRarities.contains(rarity)) OnFilterRarity(rarity);
}

void GearListScrollView::ShowSlotFilter() {
  for (const Ref<GearSlotFilterBtn>& button : slotFilterBtns) button->OnUpdateSlot(currentSlotFilter);
}

void GearListScrollView::ShowRarityFilter() {
  for (const auto& [rarity, button] : rarityFilterBtns) button->SetStatus(currentFilterRarities.contains(rarity));
}

// ---- its cells

GearItemOptions GearListScrollView::CellOptions() {
  return {.hideUpgradeTag = options.hideUpgradeTag,
          .hideIconHero = options.hideIconHero,
          .onClick = {this, [this](const auto& gear) {
                        // Taps are ignored between a scrap or merge and the rebuild, when a cell
                        // may still show gear that is gone.
                        if (options.onGearSelected && Loaded()) options.onGearSelected(gear);
                      }}};
}

GearItemUIStatus GearListScrollView::FetchStatus(int uniqueId) const {
  auto status = gearStatuses.find(uniqueId);
  return status == gearStatuses.end() ? GearItemUIStatus::None : status->second;
}

bool GearListScrollView::FetchMergeStatus(int uniqueId) const {
  return !options.hideNoti && GearManager::Instance()->IsMergeable(uniqueId);
}

std::vector<GridGearItemUI*> GearListScrollView::VisibleCells() const {
  return gridGearItemContext->Content()->node->GetAllInChildren<GridGearItemUI>();
}

GearItemUI* GearListScrollView::GetGearItemUI(int uniqueId) const {
  for (GridGearItemUI* cell : VisibleCells())
    if (cell->ItemUI()->data->uniqueID == uniqueId) return cell->ItemUI().Get();
  return nullptr;
}

void GearListScrollView::Mark(int uniqueId, GearItemUIStatus status) {
  gearStatuses[uniqueId] = status;
  // Many marks in one frame lead to one pass over the visible cells; other gear gets its mark when
  // a cell is filled with it.
  areMarksOld = true;
}

void GearListScrollView::ResetStatus() {
  gearStatuses.clear();
  areMarksOld = true;
}

}  // namespace Varnholt
