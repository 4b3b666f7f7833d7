/*
 * Tests which file a profile is written to when players change on one device, and when nothing may
 * be written. The fixture begins with a player without an account; the tests change the profile in
 * memory, let 1.1 seconds pass for the delayed saves and then read the files back by id.
 */
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game/data/const_string.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/engine/data_folder.h"

using namespace Qov;

namespace {

/// A device on which somebody plays without an account, and others sign in.
struct FilesOnDevice {
  FilesOnDevice() {
    Preferences::SetText(PlayerPrefsKey::REMOTE_USER_ID, "phone");
    app.CreateDefaultProfile();
    Be(1);
  }
  void Be(int avatarId) {
    // The same number goes into both parts, so Kept notices when the two files of a player don't
    // belong together.
    app.profile->avatarId = avatarId;
    app.extendPlayerProfile.ftueStep = avatarId;
  }
  void LogIn(int64_t id) {
    UserLoginResponse answer;
    answer.id = id;
    app.SetCredentials(answer);
  }
  /// In both files of that player.
  int Kept(const std::string& id) const {
    auto profile = app.LoadLocalProfile(id);
    const int avatarId = profile ? profile->avatarId : 0;
    CHECK(app.LoadExtendProfile(id).ftueStep == avatarId);
    return avatarId;
  }

  DataFolder folder;
  TestLoop loop;
  QovApp& app = QovApp::Instance();
};

}  // namespace

TEST_CASE("each player on a device keeps their own profile, however fast they take turns") {
  FilesOnDevice device;
  QovApp& app = device.app;
  device.LogIn(7);
  CHECK(device.Kept("phone") == 1);  // it would have been written in a second
  // 7 has signed in, but the profile in memory is still the phone's, so this change has to end up
  // in the phone's files.
  device.Be(2);
  app.MarkProfileChange(ProfileSyncTag::Profile, true);
  app.SaveExtendLocalProfile();
  device.loop.Pass(1.1f);
  CHECK(device.Kept("7") == 0);  // the profile of 7 isn't here yet
  CHECK(device.Kept("phone") == 2);

  app.LogOut();
  CHECK(app.id == "phone");
  CHECK(app.profile->avatarId == 2);
  CHECK(device.Kept("7") == 0);

  for (const char* id : {"7", "8"}) {
    device.LogIn(std::stoi(id));
    app.CreateDefaultProfile();  // a profile of their own
    app.id = id;
    device.Be(std::stoi(id));
    app.LogOut();
    device.loop.Pass(1.1f);
  }
  CHECK(device.Kept("phone") == 2);
  CHECK(device.Kept("7") == 7);
  CHECK(device.Kept("8") == 8);
}

TEST_CASE("what a tool plays with is saved over nobody's profile") {
  FilesOnDevice device;
  // Kept compares both files, so this one needs its 1 as well before the scratch profile takes
  // over.
  device.app.SaveExtendLocalProfile("phone");
  device.app.UseScratchProfile();
  device.Be(2);
  device.app.MarkProfileChange(ProfileSyncTag::Profile, true);
  device.loop.Pass(1.1f);
  CHECK(device.Kept("phone") == 1);
}

TEST_CASE("nothing comes back to a folder that was emptied") {
  FilesOnDevice device;
  device.app.SaveLocalProfile();
  device.app.SaveExtendLocalProfile();
  // Has to come before the deletion: a save that still waits would create the folder anew after
  // the delay.
  device.app.DropSaves();
  Files::Delete(Files::Persistent());
  device.loop.Pass(1.1f);
  // Writes in the background have to be over as well, or a late one would escape the check.
  Files::FinishBackground();
  CHECK(!Files::Exists(Files::Persistent()));
}

TEST_CASE("a new player begins with one hero and all stamina, and no stage rewarded yet") {
  FilesOnDevice device;
  const VnUserProfile& profile = *device.app.profile;
  REQUIRE(profile.heroes.size() == 1);
  CHECK(profile.heroes[0].heroId == 1);
  CHECK(profile.team == PlayerTeam{{}, 1, {}, {}, {}, {}});
  CHECK(profile.currencies[0].Equals({{}, int(CurrencyType::LeaguePoint), 50}));
  CHECK(profile.currencies[1].Equals({{}, int(CurrencyType::Stamina), 30}));
  CHECK(profile.maxClaimRewardRpgLevel == -1);
  CHECK(profile.maxClaimRewardRpgRound == -1);
  CHECK(profile.etag);
}
