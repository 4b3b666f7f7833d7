/*
 * Plays through the answers to the rating popup, with the device's store and browser replaced by
 * lambdas that record what was asked of them. Each answer loads the scene, taps its way through
 * and expects the popup to be gone.
 */
#include "game/home/notices/rating_popup.h"

#include "engine/app/platform.h"
#include "engine/files/device.h"
#include "engine/ui/controls/control.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("who loves the game is asked by the store, or sees its page; who doesn't is asked again another time") {
  DataFolder device;
  TestLoop loop;
  int timesAsked = 0;
  bool canAsk = true;
  std::string page;
  Device::SetStore([&] {
    ++timesAsked;
    if (!canAsk) throw std::runtime_error("no store");
  });
  Device::SetBrowser([&](const std::string& address) { page = address; });
  auto answer = [&](std::initializer_list<const char*> taps) {
    AddressableSceneManager::LoadSceneAddictive(SceneName::RatingPopup);
    loop.Pass(0.5f);
    for (const char* name : taps) {
      FindNode(name)->Get<Button>()->Click();
      // Clicks a second time before any time passes: a double tap on Love must still ask the store
      // once.
      FindNode(name)->Get<Button>()->Click();
      loop.Pass(0.05f);
    }
    loop.Pass(0.5f);
    CHECK(!Find<RatingPopup>());
  };
  answer({"NotQuite", "Send"});
  CHECK(timesAsked == 0);
  CHECK(!PlayerPrefsData::GetClickYesRatingPopup());
  answer({"Love"});
  CHECK(timesAsked == 1);
  CHECK(page.empty());
  CHECK(PlayerPrefsData::GetClickYesRatingPopup());
  // From here on the store throws, and the popup has to open the game's page in its place.
  canAsk = false;
  answer({"Love"});
  CHECK(page == "market://details?id=com.varnholt.game");
}
