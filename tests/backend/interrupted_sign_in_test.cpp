/*
 * Cuts sign-ins off after more and more frames and checks that a later one still finds the hero
 * and the gears that were added on the device. Each Start drops the run before it while the
 * backend and the folder stay, so only what those two hold can be found again.
 */
#include "game/data/saves/core_data.h"
#include "tests/backend/played_device.h"

using namespace Qov;

namespace {

struct Device : PlayedDevice {
  Device() { Start(); }
  void Start() {
    StartAnew();
    NewNode("core")->Add<CoreData>()->globalData.hasSetName = true;
  }
  Task<> SignIn() {
    UserLoginCommand command;
    command.provider = "local", command.cloudPlayerId = command.localUserId = "ada";
    command.cloudTokenId = "local token";
    command.knownPlayer = 0;
    const auto answer = co_await App().authService.Login(command);
    if (!answer) co_return;
    App().sessionId = answer->sessionId;
    co_await App().profileService.GetProfileV2(answer->id);
  }
};

}  // namespace

TEST_CASE("a sign-in may end anywhere: the next one finds everything, and once") {
  Device device;
  device.Await(device.SignIn());
  VnUserProfile& profile = *device.App().profile;
  const size_t heroes = profile.heroes.size();
  profile.gears = device.Await(device.App().shopService.CreateGears({11, 11})).value();
  profile.gears[0].level = 9;
  device.App().heroService.UnlockHero(12, 30, GameRarity::Epic);
  *profile.etag = *profile.etag + TimeSpan::FromSeconds(5);
  device.App().FinishSaves();  // the backend hasn't heard of any of it

  // From 0 to 145 frames in steps of 5, which makes thirty sign-ins, each dropped wherever it
  // stands.
  for (int frames = 0; frames < 150; frames += 5) {
    device.Start();
    const Task<> interrupted = device.SignIn();
    device.Run([&] { return interrupted.IsDone(); }, frames);
  }
  for (bool isFreshDevice : {false, true}) {
    // Without this file the second pass must get the profile from the backend, which shows that
    // the changes arrived there.
    if (isFreshDevice) Files::Delete(Files::Persistent() + "/profile_" + device.App().id + ".json");
    device.Start();
    device.Await(device.SignIn());
    const VnUserProfile& found = *device.App().profile;
    CHECK(found.heroes.size() == heroes + 1);
    CHECK(found.heroes.back().level == 30);
    REQUIRE(found.gears.size() == 2);
    CHECK(found.gears[0].level == 9);
  }
}
