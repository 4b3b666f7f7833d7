/*
 * Provides the list of the strongest teams from a cache that lasts a minute. Entering the main
 * menu loads it ahead of need, and a change to gear or heroes drops it, so that the next request
 * goes to the backend.
 */
#include "game/pvp/league/data_leaderboard_attack_power_manager.h"

#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/files/cache_helper.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

// OnEnable and OnDisable both walk this list, so an event added here is also unregistered.
constexpr EventID powerChanges[] = {EventID::ChangeGear, EventID::UpdateGear, EventID::LevelUpHero,
                                    EventID::LimitBreakHero};

void DataLeaderboardAttackPowerManager::OnEnable() {
  activeSceneChanged.Add(this, &DataLeaderboardAttackPowerManager::RefreshAtHome);
  for (EventID id : powerChanges)
    EventDispatcher::RegisterListener(id, this, &DataLeaderboardAttackPowerManager::Forget);
}

void DataLeaderboardAttackPowerManager::OnDisable() {
  activeSceneChanged.Remove(this, &DataLeaderboardAttackPowerManager::RefreshAtHome);
  for (EventID id : powerChanges) EventDispatcher::RemoveListener(id, this, &DataLeaderboardAttackPowerManager::Forget);
}

void DataLeaderboardAttackPowerManager::RefreshAtHome(const std::string& scene) {
  // The result is ignored: the call is there to fill the cache.
  if (scene == SceneName::MainMenuScene) GetDataAsync();
}

void DataLeaderboardAttackPowerManager::Forget() {
  CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaderboardAttackPower);
}

/// Whoever waits for it shows that in a place of its own: nobody is kept from playing.
Task<std::optional<Qov::LeaderboardResponse>> DataLeaderboardAttackPowerManager::GetDataAsync() {
  // Held until the answer is there. A second caller waits and can then use the cached list instead
  // of asking as well.
  const auto hold = co_await mutex.Take();
  co_return co_await CacheHelper::TryToGetAsync(
      CacheHelper::CacheLeaderboardAttackPower,
      [] { return Qov::QovApp::Instance().leaderboardService.GetTopPlayer(false); }, TimeSpan::FromMinutes(1));
}

}  // namespace Varnholt
