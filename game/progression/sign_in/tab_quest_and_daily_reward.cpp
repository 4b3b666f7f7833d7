#include "game/progression/sign_in/tab_quest_and_daily_reward.h"

#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/offers/home_popup_showing_manager.h"

namespace Varnholt {

Task<> TabQuestAndDailyReward::Close() {
  co_await AddressableSceneManager::UnloadScene(SceneName::QuestAndDailyReward);
  if (HomePopupShowingManager::instance) HomePopupShowingManager::instance->CheckAndShowHomePopup();
}

}  // namespace Varnholt
