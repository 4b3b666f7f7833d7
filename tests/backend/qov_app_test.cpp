/*
 * Exercises how QovApp keeps a profile on disk: delayed and merged writes, writes forced by a
 * pause or by closing, damaged files, power cuts, and the profile of a player without an account.
 * The cases build on SignedIn and either mark a change and let time pass, or save at once and call
 * FinishSaves. KeptAvatar then reads the file back, so it shows what was kept and not what is in
 * memory.
 */
#include "game/backend/qov_app.h"

#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "game/backend/sync/sync_profile_worker.h"
#include "tests/data/filled.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/power_cut.h"

using namespace Qov;

namespace {

/// Player 7, signed in, whose files lie in a folder of their own.
struct SignedIn {
  SignedIn() {
    campaign.app.id = "7";
    NewNode("worker")->Add<SyncProfileWorker>();
    loop.Frame();
  }
  // Gives 0 when no profile can be loaded, which is why the cases store avatar ids from 1 up.
  int KeptAvatar() const {
    auto profile = campaign.app.LoadLocalProfile("7");
    return profile ? profile->avatarId : 0;
  }
  std::string Path() const { return Files::Persistent() + "/profile_7.json"; }

  // Comes first, so that the folder is there before the loop and the campaign and is removed only
  // after them.
  DataFolder folder;
  TestLoop loop;
  TestCampaign campaign{5, 5, 3};
  QovApp& app = campaign.app;
};

}  // namespace

TEST_CASE("a profile that is saved reads back equal, field by field") {
  SignedIn player;
  player.app.profile = std::make_shared<VnUserProfile>(Filled<VnUserProfile>());
  player.app.extendPlayerProfile = Filled<VnExtendPlayerProfile>();
  player.app.SaveLocalProfile();
  player.app.SaveExtendLocalProfile();
  player.app.FinishSaves();
  const auto kept = player.app.LoadLocalProfile("7");
  REQUIRE(kept);
  // Going through the type's own list of fields covers a field that is added later too, and INFO
  // names the one that differs.
  for (const Field& field : TypeOf<VnUserProfile>().fields) {
    INFO(field.name);
    CHECK(Equal(*field.type, field.In(kept.get()), field.In(player.app.profile.get())));
  }
  CHECK(Equal(player.app.LoadExtendProfile("7"), player.app.extendPlayerProfile));
  CHECK(!player.app.LoadLocalProfile("8"));

  const Value document = ParseJson(Gunzip(*Files::Read(player.Path())));
  CHECK(document["Datas"].Size() > 0);
  CHECK(document["HighestRpgIndex"]["index"].Integer() == 13);  // for readers that have no campaign
  CHECK(!document["DailyRewardProfile"]["LocalLatestReceiveAfkCollect"].IsNull());
}

TEST_CASE("saving a profile changes nothing in it") {
  SignedIn player;
  player.app.profile->rpgLevel = 2;
  // Taken before the save, because the file also gets values worked out for other readers, and
  // those must not show up in the live profile.
  const VnUserProfile before = *player.app.profile;
  player.app.SaveLocalProfile();
  player.app.FinishSaves();
  CHECK(Equal(before, *player.app.profile));
}

TEST_CASE("a burst of changes is written once, after a quiet second") {
  SignedIn player;
  for (int i = 1; i <= 10; ++i) {
    player.app.profile->avatarId = i;
    player.app.MarkProfileChange(ProfileSyncTag::Profile, true);
    // Each change comes 0.2 seconds after the last and starts the wait anew. The ten take two
    // seconds together, longer than the quiet second, and still nothing may be written.
    player.loop.Pass(0.2f);
    CHECK(player.KeptAvatar() == 0);
  }
  player.loop.Pass(1);
  CHECK(player.KeptAvatar() == 10);

  player.app.profile->avatarId = 11;
  player.app.MarkProfileChange(ProfileSyncTag::Profile, false);  // not worth a write so soon after the last one
  player.loop.Pass(2);
  CHECK(player.KeptAvatar() == 10);
}

TEST_CASE("a player's file never gets the profile of the next one") {
  SignedIn player;
  player.app.profile->avatarId = 3;
  player.app.MarkProfileChange(ProfileSyncTag::Profile, true);
  // The write for player 7 is still due when profile and id are swapped. Their file must end up
  // with the 3, neither missing nor filled from the new, empty profile.
  player.app.profile = std::make_shared<VnUserProfile>();
  player.app.id = "8";
  player.loop.Pass(1.1f);
  CHECK(player.KeptAvatar() == 3);
}

TEST_CASE("a change of the last second is kept when the app leaves the screen") {
  SignedIn player;
  player.app.profile->avatarId = 3;
  player.app.MarkProfileChange(ProfileSyncTag::Profile, true);
  // No time passes between the mark and the check, so only the pause can have caused the write,
  // and it must be complete when the call returns. The same goes for CloseAll below.
  TellPause(true);
  CHECK(player.KeptAvatar() == 3);
  player.app.profile->avatarId = 4;
  player.app.MarkProfileChange(ProfileSyncTag::Profile, true);
  CloseAll();
  CHECK(player.KeptAvatar() == 4);
}

TEST_CASE("a damaged profile counts as missing, whichever byte is wrong") {
  ExpectError("Could not load local profile");
  SignedIn player;
  player.app.profile->avatarId = 5;
  player.app.SaveLocalProfile();
  player.app.FinishSaves();
  const std::string whole = *Files::Read(player.Path());
  for (size_t i = 0; i < whole.size(); ++i) {
    std::string damaged = whole;
    // Flips two bits, so the byte is certain to differ. Either nothing loads, which gives 0, or
    // the true 5 does; another number would mean that damaged content was accepted.
    damaged[i] ^= 0x41;
    Files::Write(player.Path(), damaged);
    const int kept = player.KeptAvatar();
    CHECK((kept == 0 || kept == 5));  // a few bytes of the format mean nothing
  }
  // An empty file, one cut in half, and plain JSON without the compression that the file normally
  // has.
  for (const std::string& text : {std::string(), whole.substr(0, whole.size() / 2), ToJson(*player.app.profile)}) {
    Files::Write(player.Path(), text);
    CHECK(player.KeptAvatar() == 0);
  }
}

TEST_CASE("somebody without an account plays with one hero, and finds them again") {
  SignedIn player;
  Preferences::SetText("remoteuserid", "phone20250101");
  player.app.CreateDefaultProfile();
  CHECK(player.app.id == "phone20250101");
  CHECK(player.app.AvatarId() == 1);
  CHECK(player.app.PlatformId() == 1);
  CHECK(player.app.Version() == "1.0.0");
  REQUIRE(player.app.profile->heroes.size() == 1);
  CHECK(player.app.profile->team->slot1HeroId == 1);
  CHECK(player.app.profile->currencies[1].amount == 30);
  player.app.profile->heroes[0].level = 9;
  player.loop.Pass(1.1f);
  // With the profile gone from memory, level 9 can come only from the file, found again under the
  // id in the preferences. The 1.1 seconds before gave the write its time.
  player.app.profile = nullptr;
  player.app.CreateDefaultProfile();
  CHECK(player.app.profile->heroes[0].level == 9);
}

TEST_CASE("small values are kept for those who are signed in") {
  SignedIn player;
  player.app.SetString("greeting", "hello");
  player.app.SetBool("hasClaimDiscord", true, true);
  CHECK(player.app.GetString("greeting") == "hello");
  CHECK(player.app.GetBool("hasClaimDiscord", false));
  // A text that can't be read as the type asked for gives the caller's default, here true;
  // likewise "hello" read as a number gives 3 below.
  player.app.profile->datas["hasClaimDiscord"] = "maybe";
  CHECK(player.app.GetBool("hasClaimDiscord", true));

  player.app.SetInt("TowerBoss", 12);
  CHECK(player.app.GetInt("TowerBoss", 3) == 12);
  CHECK(player.app.GetInt("greeting", 3) == 3);
  // Reading a missing value with a default also stores that default, so the next call finds
  // chapter 1 without being given one.
  CHECK(player.app.GetSerialize("place", RpgIndex(7, 1, 2, 5)).chapter == 1);
  CHECK(player.app.GetSerialize<RpgIndex>("place").chapter == 1);  // from then on
  // An empty etag serves as a detector: storing an equal value must not set it again.
  player.app.profile->etag = {};
  player.app.SetSerialize("place", RpgIndex(7, 1, 2, 5), false);  // nothing new
  CHECK(!player.app.profile->etag);
  player.app.isLoggedIn = false;
  player.app.SetString("greeting", "bye");
  CHECK(player.app.GetString("greeting") == "hello");
}

TEST_CASE("a profile outlives power cuts whole") {
  SignedIn player;
  auto save = [&](int avatarId) {
    player.app.profile->avatarId = avatarId;
    player.app.SaveLocalProfile();
    player.app.FinishSaves();
  };
  save(1);
  // Runs the second save with the power failing at one point after another and notes what can be
  // read afterwards. The earliest cut leaves the old 1, the last entry has the new 2, and no cut
  // between them may give 0, which would be an unreadable file.
  auto found = LoadAfterPowerCuts([&] { save(2); }, [&] { return std::to_string(player.KeptAvatar()); });
  CHECK(found.front() == "1");
  CHECK(found.back() == "2");
  for (const std::string& one : found) CHECK((one == "1" || one == "2"));
}
