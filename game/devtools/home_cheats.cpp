/*
 * Changes the player's progress or purse directly, then loads the main menu. Both cheats make
 * their changes before ComeHome, so the scene that loads finds them in place.
 */
#include "game/devtools/home_cheats.h"

#include "game/backend/qov_app.h"
#include "game/core/scene_loader_helper.h"
#include "game/data/cache_game_configs.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

static void ComeHome() { SceneLoaderHelper::LoadSceneAddictive(SceneName::MainMenuScene, true); }

void HomeCheats::NextChapter() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  // Counts from the touched chapter: from 3 it goes to 4, at index 0, for both the progress and
  // the touched mark.
  const int chapter = app.profile->TouchedRpgIndex().chapter + 1;
  app.profile->UpdateRpg(chapter, 0);
  app.profile->UpdateTouchedRpg(chapter, 0);
  app.MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  ComeHome();
}

void HomeCheats::WinResources() {
  const std::vector<GameResource> won = {{ItemCategory::Currency, int(CurrencyType::Coin), 1250},
                                         {ItemCategory::Currency, int(CurrencyType::Gem), 5},
                                         {ItemCategory::Currency, int(CurrencyType::Wood), 240}};
  CurrencyManager::Instance()->AddListCurrency(won, "home", "cheat");
  // The same list is left as battle loot, so what home finds there matches what was added.
  CacheGameConfigs::Get().listBattleResource = won;
  ComeHome();
}

}  // namespace Varnholt
