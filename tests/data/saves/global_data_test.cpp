/*
 * Takes the settings, the local id and what hangs on them through first and later starts, signing
 * in, damaged files and power cuts. Each test runs on a `DataFolder`, and a start of the game is
 * played by a new node with `CoreData`. What must have reached the disk is read back through a
 * fresh `GlobalData` or a second `CoreData`, never from the object that saved it. Opponents for
 * play without a connection are picked by an index kept in the same settings.
 */
#include "game/data/saves/global_data.h"

#include <filesystem>

#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/files/file_helper.h"
#include "game/core/time/world_time_api.h"
#include "game/data/profile/battle_records.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/power_cut.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

// Starts from a default object, so whatever differs from the defaults has come from the file.
static GlobalData Loaded() {
  GlobalData data;
  GlobalData::Load(data);
  return data;
}

TEST_CASE_FIXTURE(DataFolder, "a first start makes settings and an id, a second one keeps them") {
  TestLoop loop;
  auto* core = NewNode("core")->Add<CoreData>();
  loop.Frame();
  std::string id = core->GetLocalUserId();
  CHECK(id.size() > 14);
  CHECK(ToJson(core->globalData) == ToJson(GlobalData()));
  core->globalData.isOffUltimateBanner = true;
  core->SaveAllData();
  // The first node has to go before the second start; the values found after that can only come
  // from what was saved.
  DestroyNow(core->node);

  core = NewNode("core")->Add<CoreData>();
  loop.Frame();
  CHECK(core->globalData.isOffUltimateBanner);
  CHECK(core->GetLocalUserId() == id);

  core->DeleteAllData();
  Preferences::DeleteAll();
  // Files and preferences are emptied first, so `ResetData` finds nothing to bring back. It must
  // still leave a usable id.
  core->ResetData();
  CHECK(!core->globalData.isOffUltimateBanner);
  CHECK(core->GetLocalUserId() != "");
}

TEST_CASE_FIXTURE(DataFolder, "the local id is a secret of its own, and outlives the preferences") {
  ExpectError("preferences.json can't be read and begins anew");
  const std::string preferences = Files::Persistent() + "/preferences.json";
  std::string id;
  // doctest runs the whole body once for each subcase. This one prepares nothing, so `id` stays
  // empty until the first start has made one.
  SUBCASE("on a new device") {}
  SUBCASE("where it still names the files") {
    id = "0123456789abcdef20250107080509";
    // Both preferences name the same id, and a profile with avatar 7 is saved under it. Finding
    // avatar 7 later shows that the player's files are still reached.
    Files::Write(preferences, WriteJson(Value::Table{{"localuserid", id}, {"remoteuserid", id}}));
    TestLoop loop;
    Qov::QovApp::Instance().CreateDefaultProfile();
    Qov::QovApp::Instance().profile->avatarId = 7;
    Qov::QovApp::Instance().FinishSaves();
  }
  const int avatar = id.empty() ? 1 : 7;
  struct : LogListener {
    std::string lines;
    void Hear(LogLevel, std::string_view line) override { lines += line; }
  } log;
  // The order matters: the start with whole preferences settles the id, and the two starts after
  // it must find the same one although the preferences are empty or cut.
  for (const std::string state : {"whole", "empty", "cut"}) {
    CAPTURE(state);
    if (state != "whole") Files::Write(preferences, state == "cut" ? R"({"localuserid":")" + id : "");
    TestLoop loop;
    auto* core = NewNode("core")->Add<CoreData>();
    // Pending saves are finished before the folder is listed, so the names checked below include
    // theirs.
    Qov::QovApp::Instance().FinishSaves();
    if (id.empty()) id = core->GetLocalUserId();
    CHECK(core->GetLocalUserId() == id);
    CHECK(Qov::QovApp::Instance().profile->avatarId == avatar);
    CHECK(id.find(Device::Id()) == id.npos);
    CHECK(log.lines.find(id) == id.npos);
    for (const Files::Entry& entry : Files::List(Files::Persistent())) CHECK(entry.name.find(id) == id.npos);
    // Only the owner may read, write or enter the folder.
    CHECK(std::filesystem::status(Files::Persistent()).permissions() == std::filesystem::perms::owner_all);
  }
}

TEST_CASE_FIXTURE(DataFolder, "signing in moves the settings to that player") {
  TestLoop loop;
  auto* core = NewNode("core")->Add<CoreData>();
  loop.Frame();
  core->MigrateRemoteData(LoginMethod::Guest, "7", "phone", 2);
  CHECK(core->globalData.IsUseLocalData());
  CHECK(core->globalData.userId == "7");
  CHECK(core->GetLocalUserId() == "phone");
  CHECK(core->globalData.ftueStep == 2);
  // The tutorial step goes to the preferences as well as to the settings.
  CHECK(PlayerPrefsData::GetFtueStep("Battle") == 2);
  auto& app = Qov::QovApp::Instance();
  // From here on the step is also passed to the extended profile, which is what the backend side
  // of the app holds.
  app.isLoggedIn = true;
  core->MigrateRemoteData(LoginMethod::Google, "7", "phone", 3);
  CHECK(app.extendPlayerProfile.ftueStep == 3);
  // A step as high as 99 counts as having finished the tutorial.
  core->MigrateRemoteData(LoginMethod::Google, "7", "phone", 99);
  CHECK(app.extendPlayerProfile.isCompletedFtue);
  // With the extended profile emptied, a repeated call with the same step must leave it empty,
  // since the settings already know that step.
  app.extendPlayerProfile = {};
  core->MigrateRemoteData(LoginMethod::Google, "7", "phone", 99);  // nothing new to tell
  CHECK(app.extendPlayerProfile.ftueStep == 0);
  core->OnMigrateUserSuccess();
  GlobalData kept = Loaded();
  CHECK(kept.IsRequireLogin());
  CHECK(kept.IsPassFTUE());
  CHECK(kept.isAccountLinked);
  CHECK(kept.loginMethod == LoginMethod::Google);
}

TEST_CASE_FIXTURE(DataFolder, "developers play by the device's clock") {
  TestLoop loop;
  auto* core = NewNode("core")->Add<CoreData>();
  loop.Frame();
  // A year long past, so the device's own clock can't be mistaken for the time that was set.
  WorldTimeAPI::SetCurrentUtc(DateTime(2001, 1, 1, 0, 0, 0, DateTime::Kind::Utc));
  CHECK(WorldTimeAPI::GetCurrentUtcDateTime().Year() == 2001);
  core->globalData.isDebug = true;
  CHECK(WorldTimeAPI::GetCurrentUtcDateTime().Year() > 2001);
}

TEST_CASE_FIXTURE(DataFolder, "opponents without a connection come in turn, and easier ones after a loss") {
  ExpectError("no opponents without a connection");
  TestLoop loop;
  GlobalData data;
  // There is no remote configuration yet, so there is no match either; text that isn't JSON ends
  // the same way further down.
  CHECK(!data.GetLocalMatch());
  auto* remote = NewNode("remote")->Add<Qov::RemoteConfigSDK>();
  loop.Frame();
  std::string opponents;
  for (const char* name : {"a", "b", "c", "d", "e"})
    opponents += std::string(opponents.empty() ? "" : ",") + "{\"Defender\":{\"NickName\":\"" + name + "\"}}";
  remote->remoteConfigData.defaultMatchData = "[" + opponents + "]";
  data.localMatchIndex = 7;
  // The index wraps around the list: 7 with five opponents is 7 % 5 = 2, the third one.
  CHECK(data.GetLocalMatch()->defender->nickName == "c");
  remote->remoteConfigData.defaultMatchData = "<html>";
  CHECK(!data.GetLocalMatch());

  struct Case {
    int before;
    bool isTut, isWin;
    int after;
  };
  // A win or a tutorial match moves on by one, 3 to 4. A loss steps back, 3 to 2, but at 0 and 1
  // it still moves on, to 1 and 2, so a player who keeps losing isn't held at the very first
  // opponents.
  for (auto [before, isTut, isWin, after] : {Case{0, false, false, 1},
                                             {1, false, false, 2},
                                             {3, false, false, 2},
                                             {3, true, false, 4},
                                             {3, false, true, 4}}) {
    data.localMatchIndex = before;
    data.CompleteLocalMap(isTut, isWin);
    CHECK(data.localMatchIndex == after);
  }
}

TEST_CASE_FIXTURE(DataFolder, "a power cut leaves the old settings or the new ones") {
  GlobalData data;
  data.userId = "old";
  data.Save();
  data.userId = "new";
  // The first function saves and the second loads what is there after each interruption. The first
  // result is the state before anything was written, the last that of a complete save; a
  // half-written file would show up between them as some other id.
  auto found = LoadAfterPowerCuts([&] { data.Save(); }, [] { return Loaded().userId; });
  CHECK(found.front() == "old");
  CHECK(found.back() == "new");
  for (const std::string& id : found) CHECK((id == "old" || id == "new"));
}

TEST_CASE_FIXTURE(DataFolder, "settings damaged in any byte still load") {
  ExpectError("Failed to deserialize");
  ExpectError("Exception when parse");
  GlobalData data;
  data.userId = "player";
  data.loginMethod = LoginMethod::Facebook;
  data.Save();
  std::string path = FileHelper::GetDataPath("GlobalData"), whole = *Files::Read(path);
  for (size_t i = 0; i < whole.size(); ++i) {
    std::string damaged = whole;
    // One byte at a time is changed, by turns in its lowest bit, its highest bit and all bits.
    // Only the absence of an exception is asked for, because some changes still give readable
    // settings with another value.
    damaged[i] ^= "\x01\x80\xFF"[i % 3];
    Files::Write(path, damaged);
    CHECK_NOTHROW(Loaded());
  }
  // Half a file can't be read at all and must give the defaults, not the part that was still
  // whole.
  Files::Write(path, whole.substr(0, whole.size() / 2));
  CHECK(Loaded().userId == "");
}
