#pragma once
#include "game/core/popups/base_popup.h"
#include "game/data/tables/building_configs.h"

namespace Engine {
class ScrollView;
}

namespace Varnholt {

class BuildingCardUI;
class BuildingDetailsUI;
class BuildingTabUI;
struct BuildingDataEntry;

/// Everything that can be bought for the island, and what waits in storage, by category.
class PopupListBuildings : public BasePopup {
public:
  void Show();
  void Close() override;
  void ClickCurrentTab() { OnClickedTabButton(currentTab); }
  /// Takes the latest one that is in storage out of it.
  void ChooseBuilding(int buildingId);

  void OnStart() override;

private:
  void OnClickedTabButton(GameBuildingType type);
  void InitBuildingCards();
  void AddCard(const BuildingDataEntry& kind);

  Map<GameBuildingType, Ref<BuildingTabUI>> tabs;
  Ref<ScrollView> scrollView;
  Ref<Node> listContent;
  Ref<BuildingCardUI> buildingCardUIPrefab;
  Ref<BuildingDetailsUI> buildingDetails;
  FIELDS(PopupListBuildings, tabs, scrollView, listContent, buildingCardUIPrefab, buildingDetails)

  GameBuildingType currentTab = GameBuildingType::Defense;
};

}  // namespace Varnholt
