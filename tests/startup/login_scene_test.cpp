#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/startup/loading_scene.h"
#include "tests/backend/played_device.h"

using namespace Varnholt;

TEST_CASE("the first battle begins with a new run, and with one hero in the team who is owned once") {
  Qov::PlayedDevice device;
  auto start = [&] {
    bool isInBattle = false;
    device.StartAnew();
    DefineScene("BattleScene", [&](Node&) { isInBattle = true; });
    LoadScene("start");
    device.Run([&] { return isInBattle; });
    REQUIRE(isInBattle);
  };
  start();
  Qov::QovApp& app = device.App();
  app.profile->team.emplace();
  app.profile->datas[PVEDataManager::PLAYER_DATA_KEY] = R"({"isNewData": false, "level": 7})";
  app.MarkUnsentParts();
  REQUIRE(device.Await(app.FinishUploads()));

  start();
  CHECK(PVEDataManager::Instance()->GetPVEPlayerData().isNewData);
  CHECK(device.App().profile->team->slot1HeroId == 1);
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 1);
}

TEST_CASE("the player is signed in before the bar is full, and told where nothing can be saved") {
  Qov::PlayedDevice device;
  const std::string full = device.folder.around + "/full";
  struct Case {
    std::string folder;
    bool isRoom;
  };
  for (const Case& one : {Case{device.folder.around + "/data", true}, Case{full + "/data", false}}) {
    INFO(one.folder);
    Files::Write(full, "a file, so that it can't hold any");
    Files::SetPersistent(one.folder);
    bool isInBattle = false;
    device.StartAnew();
    DefineScene("BattleScene", [&](Node&) { isInBattle = true; });
    LoadScene("start");
    device.Run([&] { return device.App().isLoggedIn; });
    CHECK(LoadingScene::Instance()->node->IsActive());
    device.Run([&] { return isInBattle || NotificationController::instance->IsShowing(); });
    CHECK(isInBattle == one.isRoom);
    if (one.isRoom) continue;
    // The backend has a word for whoever is signed in, which takes the place of the first.
    NotificationController::instance->Initialize().SetText("Maintenance").WithYesButton("OK", nullptr).Show();
    const Node& box = *NotificationController::instance->node;
    for (const std::string& text : {std::string("Maintenance"), Localized("NOTIF_NO_ROOM")}) {
      const std::vector<Label*> labels = box.GetAllInChildren<Label>();
      CHECK(std::ranges::count(labels, text, &Label::Text) == 1);
      const double shown = Time::Unscaled();
      device.Run([&] { return Time::Unscaled() > shown + 0.5; });
      CHECK(!isInBattle);
      for (Button* button : box.GetAllInChildren<Button>())
        if (button->node->name == "Yes") button->clicked();
    }
    device.Run([&] { return isInBattle; });
    CHECK(isInBattle);
  }
}

TEST_CASE("whoever has to sign in at a provider again is asked once the bar is full") {
  Qov::PlayedDevice device;
  auto signIn = [&] {
    device.StartAnew();
    DefineScene("BattleScene", [](Node&) {});
    LoadScene("start");
    device.Run([&] { return device.App().isLoggedIn; });
    REQUIRE(device.App().isLoggedIn);
  };
  signIn();
  for (const char* token : {"", "no longer good"}) {
    CAPTURE(token);
    CoreData::Instance()->globalData.loginMethod = LoginMethod::Google;
    CoreData::Instance()->SaveAllData();
    device.App().httpClient.SetAccessToken(token);
    device.App().httpClient.SetRefreshToken(token);
    signIn();
    CHECK(!LoadingScene::Instance()->node->IsActive());
  }
}
