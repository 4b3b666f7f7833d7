/*
 * Lists the buildings of one category as cards and starts the placing of the one chosen. A tap on
 * a tab, or Show with the tab last used, rebuilds the cards from the data entries. Choosing a card
 * looks for an owned building that is not placed yet, hands it to the placement system and closes
 * the popup.
 */
#include "game/buildings/screens/popup_list_buildings.h"

#include "engine/ui/controls/scroll_view.h"
#include "game/buildings/building_data_manager.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/build_map_ui.h"
#include "game/buildings/screens/building_card_ui.h"
#include "game/buildings/screens/building_details_ui.h"
#include "game/buildings/screens/building_tab_ui.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"

namespace Varnholt {

void PopupListBuildings::OnStart() {
  BasePopup::OnStart();
  for (const auto& [type, tab] : tabs)
    tab->Button().clicked.Add(this, [this, type = type] { OnClickedTabButton(type); });
}

void PopupListBuildings::Show() {
  // Has to come first, since OnClickedTabButton builds cards only while the node is active.
  node->SetActive(true);
  OnClickedTabButton(currentTab);
}

void PopupListBuildings::Close() {
  BasePopup::Close();
  BuildMapUI::instance->ToggleButtonGroup(true);
}

void PopupListBuildings::OnClickedTabButton(GameBuildingType type) {
  // The exchange stores the new type and gives back the old, so the scroll position is reset only
  // when the category really changes.
  if (std::exchange(currentTab, type) != type) scrollView->SetNormalizedPosition({0, 1});
  for (const auto& [kind, tab] : tabs) tab->SetInteractableButton(kind != type);
  if (node->IsActive()) InitBuildingCards();
}

void PopupListBuildings::InitBuildingCards() {
  for (Node* card : listContent->Children()) Destroy(card);
  for (const BuildingDataEntry& kind : ServiceContainer::instance->buildingDataManager->entries)
    if (kind.purchaseable && kind.buildingType == currentTab && !kind.buildingRef.IsEmpty()) AddCard(kind);
}

// Empty text means that it fits. With the castle at 4 and CastleLevelFor giving 6, the text names
// level 6; from 6 on it says that there is no place.
static std::string WarningFor(const BuildingDataEntry& kind) {
  if (PlacementSystem::instance->HasRoomFor(kind)) return "";
  const ServiceContainer& services = *ServiceContainer::instance;
  const int level = services.buildingDataManager->CastleLevelFor(kind);
  return services.mapService->CastleLevel() < level ? Localized("BUILDINGS_FITS_FROM", {level})
                                                    : Localized("BUILDINGS_FITS_NOWHERE");
}

void PopupListBuildings::AddCard(const BuildingDataEntry& kind) {
  const auto& all = *ServiceContainer::instance->mapService->GetListOwnedBuildings();
  const int owned = int(std::ranges::count(all, kind.id, &BuildingPlacementViewModel::buildingId));
  auto* card = Copy(*buildingCardUIPrefab->node, listContent.Get())->Get<BuildingCardUI>();
  // The first callback copies the id, but the second keeps a reference to the kind, so the
  // manager's entries must stay in place while the card lives.
  card->Init(kind, PlacementSystem::instance->GetCurrentNum(kind.id), owned, WarningFor(kind),
             {this, [this, id = kind.id] { ChooseBuilding(id); }},
             {this, [this, &kind] { buildingDetails->ShowBuildingDetails(kind); }});
}

void PopupListBuildings::ChooseBuilding(int buildingId) {
  PlacementSystem& editor = *PlacementSystem::instance;
  // Done before the search, which asks the editor what is already built.
  editor.PlaceStructure(true);
  std::optional<BuildingPlacementViewModel> chosen;
  // The loop runs to the end, so of several unplaced ones the last in the list is taken.
  for (const BuildingPlacementViewModel& one : *ServiceContainer::instance->mapService->GetListOwnedBuildings())
    if (one.buildingId == buildingId && !editor.CheckAlreadyBuilt(one)) chosen = one;
  // With none left to place, the popup stays open.
  if (!chosen) return;
  editor.StartPlacement(chosen);
  Close();
}

}  // namespace Varnholt
