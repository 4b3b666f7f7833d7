/*
 * Plays the way from the "start" scene to the battle on a test device with its own backend, once
 * undisturbed and then with a data folder that can't be made, refused requests, a taken port and
 * spoilt tokens. A run begins with StartAnew, after which faults or a stub of the battle scene are
 * put in place before "start" is loaded. Frames then run until a condition holds, and the checks
 * read the login flag, the labels on screen or the flag that the stub has set. The sign-in and its
 * popups are thus tested through what a player would see.
 */
#include <future>

#include "engine/net/httplib.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/loading_bar.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/startup/loading_scene.h"
#include "server/local_backend.h"
#include "tests/backend/played_device.h"

using namespace Varnholt;

TEST_CASE("the first battle begins with a new run, and with one hero in the team who is owned once") {
  Qov::PlayedDevice device;
  // One whole run: the stub replaces the battle scene, so reaching it is all that counts and
  // nothing of the battle is played.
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
  // A default team and a player of level 7 who is no longer new are what the second run finds at
  // the backend. It has to replace both, or the checks below would read them back.
  app.profile->datas[PVEDataManager::PLAYER_DATA_KEY] = R"({"isNewData": false, "level": 7})";
  // The profile was changed directly, so its parts are marked first for FinishUploads to send. The
  // upload must succeed, or the second run would begin from an older profile and prove nothing.
  app.MarkUnsentParts();
  REQUIRE(device.Await(app.FinishUploads()));

  start();
  CHECK(PVEDataManager::Instance()->GetPVEPlayerData().isNewData);
  CHECK(device.App().profile->team->slot1HeroId == 1);
  // Two runs have each begun with the hero in slot 1, and still there is one entry, so the second
  // start hasn't added the hero again.
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 1);
}

TEST_CASE("the player is signed in before the bar is full, and told where nothing can be saved") {
  Qov::PlayedDevice device;
  const std::string full = device.folder.around + "/full";
  struct Case {
    std::string folder;
    bool isRoom;
  };
  // The second folder lies below a path that is a file, so it can't be made, whatever rights the
  // test runs with.
  for (const Case& one : {Case{device.folder.around + "/data", true}, Case{full + "/data", false}}) {
    INFO(one.folder);
    Files::Write(full, "a file, so that it can't hold any");
    Files::SetPersistent(one.folder);
    bool isInBattle = false;
    device.StartAnew();
    DefineScene("BattleScene", [&](Node&) { isInBattle = true; });
    LoadScene("start");
    device.Run([&] { return device.App().isLoggedIn; });
    // The login flag is already set while the loading scene is still active: signing in doesn't
    // wait for the bar to fill.
    CHECK(LoadingScene::Instance()->node->IsActive());
    // Ends with whichever comes first: the battle where there is room, the popup where there is
    // none.
    device.Run([&] { return isInBattle || NotificationController::instance->IsShowing(); });
    CHECK(isInBattle == one.isRoom);
    if (one.isRoom) continue;
    // The backend has a word for whoever is signed in, which takes the place of the first.
    NotificationController::instance->Initialize().SetText("Maintenance").WithYesButton("OK", nullptr).Show();
    const Node& box = *NotificationController::instance->node;
    // The newer popup is answered first, after which the one about the missing room has to come
    // back. Had the newer one replaced it for good, the second pass would find no such label.
    for (const std::string& text : {std::string("Maintenance"), Localized("NOTIF_NO_ROOM")}) {
      const std::vector<Label*> labels = box.GetAllInChildren<Label>();
      CHECK(std::ranges::count(labels, text, &Label::Text) == 1);
      // Half a second has to pass with each box open, so that a battle that begins a little late
      // would be noticed too.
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

TEST_CASE("whoever can't sign in is told why, and to look at the network only where that may help") {
  Qov::PlayedDevice device;
  const std::string full = device.folder.around + "/full";
  Files::Write(full, "a file, so that it can't hold any");
  // Holds the key of a text to tell the player, or null while nothing is wrong.
  std::atomic<const char*>& trouble = Qov::BackendSettings::trouble;
  auto begin = [&](Server::LocalBackend& own) {
    device.StartAnew();
    Qov::BackendSettings::Get().rootUrl = "";
    own.Open({});
    device.Run([&] { return trouble != nullptr; });
  };
  // Waits for a popup and wants the text on exactly one label. The instance is tested first
  // because it may not exist in the first frames.
  auto isTold = [&](const char* key) {
    device.Run([] { return NotificationController::instance && NotificationController::instance->IsShowing(); });
    const std::vector<Label*> labels = NotificationController::instance->node->GetAllInChildren<Label>();
    return std::ranges::count(labels, Localized(key), &Label::Text) == 1;
  };

  SUBCASE("the backend of this machine can't keep anything") {
    Server::LocalBackend own(full + "/backend");
    begin(own);
    CHECK(std::string(trouble) == "NOTIF_NO_ROOM");
  }
  SUBCASE("the first start has filled the disk") {
    device.backend.SetFaults({.refused = 1});
    device.StartAnew();
    LoadScene("start");
    // The folder is changed only after the loading scene has come and gone, so the start itself
    // could still write. The same refusal is set as in the network case below, and yet the text
    // has to be the one about room.
    device.Run([&] { return LoadingScene::Instance() && !LoadingScene::Instance()->node->IsActive(); });
    Files::SetPersistent(full + "/data");
    CHECK(isTold("NOTIF_NO_ROOM"));
  }
  SUBCASE("the network") {
    device.backend.SetFaults({.refused = 1});
    device.StartAnew();
    LoadScene("start");
    CHECK(isTold("NOTIF_SIGN_IN_FAILED"));
  }
  SUBCASE("another program has the port") {
    httplib::Server stranger;
    stranger.set_socket_options([](socket_t handle) {
      const int yes = 1;
      ::setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &yes,
                   sizeof(yes));  // as programs do, so that the port is soon free
    });
    const int taken = stranger.bind_to_any_port("127.0.0.1");
    // Listening blocks until stop() is called, hence the thread of its own. The future waits for
    // that thread when it is destroyed, so stop() has to come before the end of this scope.
    const auto other = std::async(std::launch::async, [&] { stranger.listen_after_bind(); });
    Server::LocalBackend own(device.folder.around + "/backend", taken);
    begin(own);
    LoadScene("start");
    CHECK(isTold("NOTIF_PORT_TAKEN"));
    stranger.stop();
    // Waits at most 1000 times 10 ms, which is ten seconds. No frames are run here, so the backend
    // has to get the port by itself.
    for (int i = 0; i < 1000 && trouble; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    CHECK(!trouble);  // it begins as soon as it can
  }
}

TEST_CASE("whoever has to wait for their turn reads so, and gets in") {
  Qov::PlayedDevice device;
  std::atomic<const char*> busy = "/login";
  // Counts down only for paths that end as `busy` says: with 1, the first login is refused and the
  // second one passes. It goes on below zero, so it is set anew before the second round.
  std::atomic<int> refusals = 1;
  device.backend.SetTamperer([&](const Server::Request& request, Server::Reply& reply) {
    if (request.path.ends_with(busy) && refusals-- > 0) reply = {Qov::tooOften, ""};
  });
  auto isTold = [] {
    const LoadingBar* bar = Find<LoadingBar>();
    return bar && std::ranges::count(bar->node->GetAllInChildren<Label>(), Localized("LOADING_TURN"), &Label::Text) > 0;
  };
  auto expectToGetIn = [&] {
    bool isInBattle = false;
    device.StartAnew();
    DefineScene("BattleScene", [&](Node&) { isInBattle = true; });
    LoadScene("start");
    device.Run(isTold);
    CHECK(isTold());
    device.Run([&] { return isInBattle; });
    CHECK(isInBattle);
  };
  expectToGetIn();
  // Known from last time, which is more than an hour ago: new tokens come first.
  CoreData::Instance()->globalData.loginMethod = LoginMethod::Google;
  CoreData::Instance()->SaveAllData();
  device.App().httpClient.SetAccessToken("no longer good");
  // The refresh is refused at 4, 3, 2 and 1, and the fifth attempt gets through.
  busy = "/refresh-token", refusals = 4;
  expectToGetIn();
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
    // Both tokens are spoilt, so a refresh can't help either, unlike in the test before, where
    // only the access token was.
    device.App().httpClient.SetRefreshToken(token);
    signIn();
    // Here the loading scene is already gone once the player is signed in, the reverse of a
    // sign-in that needs no question.
    CHECK(!LoadingScene::Instance()->node->IsActive());
  }
}
