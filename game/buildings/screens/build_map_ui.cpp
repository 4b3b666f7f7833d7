/*
 * Handles the buttons of the island's editor. Build and theme each open a list and hide the button
 * group, which ToggleButtonGroup brings back only when both lists are closed. The defence logs
 * open as a scene over the home screen, and ReportLackOfResources points a player who can't pay to
 * the shop.
 */
#include "game/buildings/screens/build_map_ui.h"

#include "engine/ui/controls/control.h"
#include "game/buildings/editor/placement_system.h"
#include "game/buildings/screens/popup_list_buildings.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/home_ui.h"
#include "game/map/map_total_power.h"
#include "game/map/themes/popup_list_themes.h"

namespace Varnholt {

void BuildMapUI::OnEnable() {
  const auto& island = ServiceContainer::instance->mapService;
  if (!island) return;
  CoreAnalytic::SafeLogEvent(false, EventName::base_scene_appear);
  // The two properties need the instance itself, so without one it ends here; the event above is
  // logged without that check.
  if (!CoreAnalytic::Exists()) return;
  CoreAnalytic::Instance()->LogUserProperty(EventParam::base_power, int(MapTotalPower::OfOwnIsland()));
  CoreAnalytic::Instance()->LogUserProperty(EventName::castle_level, island->CastleLevel());
}

void BuildMapUI::OnStart() {
  buildButton->clicked.Add(this, &BuildMapUI::OnClickedBuildButton);
  themeBtn->clicked.Add(this, &BuildMapUI::OnClickedThemeButton);
  defenseLogsButton->clicked.Add(this, &BuildMapUI::OnClickedDefenseLogsButton);
}

void BuildMapUI::ToggleButtonGroup(bool isShown) {
  // A request to show has no effect while either list is active, so whoever closes a list must
  // deactivate it before calling this.
  const bool isListOpen = popupListBuildings->node->ActiveSelf() || popupListThemes->node->ActiveSelf();
  buttonGroup->SetActive(isShown && !isListOpen);
}

void BuildMapUI::RefreshCurrentTab() { popupListBuildings->ClickCurrentTab(); }

void BuildMapUI::OnClickedBuildButton() {
  // While canUpdate is false a tap does nothing, and the button group stays.
  if (!PlacementSystem::instance->canUpdate) return;
  PlacementSystem::instance->PlaceStructure(true);  // or the list offers it as one in storage
  CoreAnalytic::SafeLogEvent(false, EventName::bc_build_click);
  popupListBuildings->Show();
  ToggleButtonGroup(false);
}

void BuildMapUI::OnClickedThemeButton() {
  if (!PlacementSystem::instance->canUpdate) return;
  popupListThemes->Show();
  ToggleButtonGroup(false);
}

void BuildMapUI::OnClickedDefenseLogsButton() {
  CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_log);
  HomeUI::OpenOver(SceneName::DefenseBattleLogsScene);
}

void BuildMapUI::ReportLackOfResources(bool isOfWood) {
  auto toShop = [isOfWood] {
    // Set before ClickShop, so that the target is in place when the shop opens. Wood leads to the
    // daily section, anything else to the resources.
    GameEventManager::Instance()->shopTargetShow = isOfWood ? ShopTargetShow::DailySection : ShopTargetShow::Resource;
    HomeUI::Instance()->ClickShop();
  };
  NotificationController::instance->ShowLack({HomeUI::Instance(), toShop});
  SoundManager::instance->PlayUpgradeFail();
}

}  // namespace Varnholt
