#include "game/pvp/match_making_manager.h"

#include "game/buildings/building_data_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"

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
