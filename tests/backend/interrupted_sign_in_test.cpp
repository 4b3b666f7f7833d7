#include "engine/net/web_request.h"
#include "game/backend/backend_settings.h"
#include "game/backend/qov_app.h"
#include "game/data/core_data.h"
#include "server/backend.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

/// A device on which the game is started again and again, and a real backend.
struct Device {
  Device() { Start(); }
  /// The run before ends without a word, wherever it was: nobody there hears the answers that are still to come.
  void Start() {
    for (; RequestsUnderWay() > 0; std::this_thread::yield()) RoutineRunner::RunMainThreadActions();
    run.reset();
    run.emplace();
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http", settings.apiKey = "key of the game";
    settings.rootUrl = backend.Address();
    NewNode("core")->Add<CoreData>()->globalData.hasSetName = true;
  }
  QovApp& App() { return QovApp::Instance(); }

  Task<> SignIn(std::string player) {
    UserLoginCommand command;
    command.provider = "local", command.cloudPlayerId = player, command.localUserId = player;
    command.cloudTokenId = "local token";
    const auto answer = co_await App().authService.Login(command);
    if (answer) co_await App().profileService.GetProfileV2(answer->id);
  }
  void Run(const auto& task, int mostFrames = 1'000'000) {
    for (; !task.IsDone() && mostFrames > 0; --mostFrames) {
      run->Frame();
      std::this_thread::sleep_for(std::chrono::microseconds(300));
    }
  }

  DataFolder folder;
  std::optional<TestLoop> run{std::in_place};
  Server::Backend backend{
      {Files::Persistent() + "/backend", 0, {"key of the game", "word of the game", "local token"}}};
};

}  // namespace

TEST_CASE("a sign-in may end anywhere: the next one finds everything, and once") {
  Device device;
  device.Run(device.SignIn("ada"));
  VnUserProfile& profile = *device.App().profile;
  profile.etag = DateTime::UtcNow();
  device.Run(device.App().profileService.SyncLocalProfile(profile));
  const size_t heroes = profile.heroes.size();
  Task<std::optional<std::vector<PlayerGearViewModel>>> made = device.App().shopService.CreateGears({11, 11});
  device.Run(made);
  profile.gears = made.await_resume().value();
  profile.gears[0].level = 9;
  device.App().heroService.UnlockHero(12, 30, GameRarity::Epic);
  *profile.etag = *profile.etag + TimeSpan::FromSeconds(5);
  device.App().FinishSaves();  // the backend hasn't heard of any of it

  for (int frames = 0; frames < 60; frames += 2) {
    device.Start();
    device.Run(device.SignIn("ada"), frames);
  }
  for (bool isFreshDevice : {false, true}) {
    if (isFreshDevice) Files::Delete(Files::Persistent() + "/profile_" + device.App().id + ".json");
    device.Start();
    device.Run(device.SignIn("ada"));
    const VnUserProfile& found = *device.App().profile;
    CHECK(found.heroes.size() == heroes + 1);
    CHECK(found.heroes.back().level == 30);
    REQUIRE(found.gears.size() == 2);
    CHECK(found.gears[0].level == 9);
  }
}
