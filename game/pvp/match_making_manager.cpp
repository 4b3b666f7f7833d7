#include "game/pvp/match_making_manager.h"

#include "game/battle/battle_controller.h"
#include "game/buildings/building_data_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

/// So far everybody is found on the device.
void MatchMakingManager::StartBattleWithUser(const std::string&, Callback<> onFail, const Guid&,
                                             const Cancellation& search) {
  currentResponse.reset();
  if (search.IsCancelled()) return;
  currentResponse = CoreData::Instance()->globalData.GetLocalMatch();
  if (currentResponse)
    onComplete();
  else
    ShowMatchingErrorNotification(std::move(onFail));
}

Task<> MatchMakingManager::LoadGame() {
  const Ref<BattleController> battle = BattleController::instance;
  co_await Until([&] { return !battle || PvPMapManager::Exists(); });
  if (!battle || !currentResponse || !currentResponse->playerFormation) co_return;
  const auto [map, buildings] = MapDataManagementService::ParseServerMapData(*currentResponse->playerFormation);
  const int themeId = currentResponse->defender ? currentResponse->defender->themeId : ThemeConfig::firstTheme;
  const bool stands = co_await PvPMapManager::Instance()->LoadMap(map, buildings, true, true, themeId);
  if (stands && battle) battle->CheckLevel();
}

void MatchMakingManager::EndBattle() {
  if (Exists()) Instance()->isMatchMakingBattle = false;
}

int MatchMakingManager::GetCurrentPowerDefTeam() const {
  if (!currentResponse || !currentResponse->playerFormation || CacheGameConfigs::Get().dontLoadConfigInEditor) return 0;
  const PlayerFormation& base = *currentResponse->playerFormation;
  int power = 0;
  for (const PlayerMapBuildingDto& building : base.buildings)
    if (auto* config = ServiceContainer::instance->GetBuildingConfigByIdAndLevel(building.buildingId, base.castleLevel))
      power += config->power;
  return power;
}

void MatchMakingManager::AddOpponentParams(CoreAnalytic::Parameters& params) {
  if (!Exists() || !Instance()->currentResponse) return;
  const std::optional<PlayerProfileOverview>& defender = Instance()->currentResponse->defender;
  params[EventParam::is_real_player] = defender && defender->role == 0;
  params[EventParam::base_power] = Instance()->GetCurrentPowerDefTeam();
}

void MatchMakingManager::ShowMatchingErrorNotification(Callback<> onFail) {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("MATCH_NONE"), false)
      .SetText(Localized("MATCH_NONE_NOTE"))
      .WithYesButton(Localized("OK"), std::move(onFail))
      .Show();
}

}  // namespace Varnholt
