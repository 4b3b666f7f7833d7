/*
 * Starts the loading again and again on a simulated phone and checks which files it asks a local
 * server for, which balance the game ends up with, and whether it gets through. Phone describes
 * the installed app and what the server offers; Start puts that into the assets and settings,
 * loads the scene and runs frames until the scene switches itself off or a message box shows. What
 * a start keeps on the device is there for the next one, so the order of starts within a test
 * matters. The balance is read from a global cache and belongs to the latest start.
 */
#include "game/startup/loading_scene.h"

#include <map>
#include <mutex>
#include <set>

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/net/web_request.h"
#include "engine/services/analytics.h"
#include "engine/ui/controls/control.h"
#include "game/backend/backend_settings.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/string_format.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/version_metadata.h"
#include "game/pve/level_design.h"
#include "game/startup/cloud_manager.h"
#include "game/startup/compress_utility.h"
#include "game/startup/loading_config.h"
#include "tests/backend/network_frame.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;

namespace {

std::string BuiltInText(std::string_view table) { return GetAsset<TextAsset>(table).text; }

// Takes the key and vector from the game's own loading asset, so that the loading can decrypt the
// result.
std::string Encrypted(const std::string& text) {
  const LoadingConfig& config = GetAsset<LoadingConfig>("loading");
  return CompressUtility::EncryptString(text, config.AesKey(), config.AesIV());
}

/// A phone on which the game is started again and again, and what the server has for it by then.
struct Phone : DataFolder {
  std::string appVersion = "1.0.0";
  bool hasNewerContent = false;  // under the same version
  std::vector<std::string> tables = {"completed_ftue_rewards", "game_gacha"};
  std::string version = "1", date = "1";  // of the tables
  std::string design = BuiltInText("battle_design");
  std::string rewards = Gems(7);  // the table completed_ftue_rewards
  bool isOnline = true, carriesTables = false;
  bool isSentElsewhere = false;  // by the remote values
  std::string answer;            // instead of everything

  // The amount works as a mark: each test tells by it which edition of the table the game is
  // using.
  static std::string Gems(int gems) {
    return R"([{"itemCategory": 0, "id": 2, "amount": )" + std::to_string(gems) + "}]";
  }
  std::string Metadata() const {
    GameVersionMetadata metadata;
    metadata.version = version;
    metadata.dataVersion = 2;
    // All tables share one date, so changing it marks all of them as changed.
    for (const std::string& name : tables) metadata.configs.push_back({{}, name, date, "/tables/" + name, ""});
    // Only the first table travels inside the metadata, zipped and in Base64. The loading then has
    // no need to request it.
    if (carriesTables) metadata.configs.front().value = ToBase64(Gzip(rewards));
    return ToJson(metadata);
  }
  // One table is served as plain text and the rest encrypted, so both kinds have to be understood.
  // The second metadata file is the one that the remote values point to.
  std::map<std::string, std::string> Files() const {
    return {{"0.0.1.json", Encrypted(Metadata())},
            {"0.0.2.json", Encrypted(Metadata())},
            {"dev.json", Encrypted(design)},
            {"game_gacha", BuiltInText("game_gacha")},
            {"completed_ftue_rewards", Encrypted(rewards)}};
  }
};

/// One start of the game, from the loading on.
struct Start : TestServer {
  explicit Start(const Phone& phone) {
    Device::SetAppVersion(phone.appVersion);
    // One more space leaves the data the same but changes the text, which is enough to count as
    // new content.
    if (phone.hasNewerContent)
      for (const auto& [key, kept] : builtIn) GetAsset<TextAsset>(key).text += " ";
    files = phone.Files();
    server.Get("/(data/game|tables)/.*",
               [this, answer = phone.answer](const httplib::Request& request, httplib::Response& response) {
                 std::scoped_lock hold(mutex);
                 const std::string name = request.path.substr(request.path.rfind('/') + 1);
                 // Noted before the lookup, so a request for an unknown file counts too. For such
                 // a name files.at throws, which httplib turns into an error status.
                 asked.insert(name);
                 response.set_content(answer.empty() ? files.at(name) : answer, "application/octet-stream");
               });
    Qov::BackendSettings& backend = Qov::BackendSettings::Get();
    backend.scheme = "http";
    // Offline means a local port where no server is expected, so requests fail without leaving the
    // machine. Otherwise the scheme is cut from the root, as it is set separately.
    backend.rootUrl = phone.isOnline ? root.substr(root.rfind('/') + 1) : "127.0.0.1:1";
    // Creates the managers whose instances are used in the next lines, so it has to come first.
    Copy(GetAsset<Node>("core/managers"));
    Qov::RemoteConfigData& values = Qov::RemoteConfigSDK::Instance()->remoteConfigData;
    values.useRemoteMetadataUrl = phone.isSentElsewhere;
    values.MetadataUrl = "/data/game/config/versions/0.0.2.json";
    // Declares the remote values loaded without asking for them. They have to be filled in before
    // this.
    Qov::RemoteConfigSDK::Instance()->EndLoad();
    CloudManager::instance->initialized = true;  // what is reported goes out
    LoadScene("InitialScene");
    Run();
  }
  // The settings are global and would otherwise still point to this server after it has gone.
  ~Start() override { Qov::BackendSettings::Get().rootUrl = ""; }

  /// Until the login scene takes over, or the player is asked something.
  void Run() {
    // Can be called again once a message box has closed, to follow the same loading further.
    while (!isLoaded && !NotificationController::instance->IsShowing()) {
      RunFrameWithNetwork();
      isLoaded = LoadingScene::Exists() && !LoadingScene::Instance()->node->ActiveSelf();
    }
  }
  // The set sorts the names and holds each once, so the result shows neither order nor repetition.
  // Expected texts must be alphabetical and end with a space.
  std::string Asked() {
    std::scoped_lock hold(mutex);
    std::string all;
    for (const std::string& one : asked) all += one + " ";
    return all;
  }
  /// How often each step of the loading was reported.
  static std::map<std::string, int> Steps() {
    std::map<std::string, int> steps;
    // "splash_scene_" has 13 characters, so "splash_scene_load_config" is counted as
    // "load_config".
    for (const Analytics::Entry& entry : Analytics::Get().Events())
      if (entry.event.starts_with("splash_scene_load")) ++steps[entry.event.substr(13)];
    return steps;
  }
  static int Gems() { return CacheGameConfigs::Get().completeFtueRewards.at(0).amount; }
  static size_t Designs() { return CacheGameConfigs::Get().campaignCustomDataMonsterDtos.size(); }
  // Compares only the number of campaigns with that of the built-in asset.
  static bool HasAllDesigns() {
    return Designs() == FromJson<LevelDesignWrapper>(BuiltInText("battle_design")).campaigns.size();
  }

  // Held as long as the start lasts, so that the texts changed by the constructor are the ones
  // that the loading finds.
  const std::map<std::string, Load<TextAsset>> builtIn = {{"versions", LoadAsset<TextAsset>("versions")},
                                                          {"battle_design", LoadAsset<TextAsset>("battle_design")}};
  bool isLoaded = false;
  std::mutex mutex;
  std::map<std::string, std::string> files;
  std::set<std::string> asked;
};

// Two tables are listed in the metadata, hence two reports of load_config.
const std::map<std::string, int> stepsOfStart = {{"load_remote_config", 1},
                                                 {"load_gameversion_metadata", 1},
                                                 {"load_battle_design_metadata", 1},
                                                 {"load_config", 2},
                                                 {"load_configs_done", 1}};
constexpr const char* everything = "0.0.1.json completed_ftue_rewards dev.json game_gacha ";
// Without the battle design, which is not fetched again just because the tables are due.
constexpr const char* tables = "0.0.1.json completed_ftue_rewards game_gacha ";

/// As if the last start were so long ago.
void PassMinutes(int minutes) {
  // A negative number puts the last fetch into the future: -600 makes it ten hours ahead, as after
  // a clock that was turned back.
  const DateTime then = DateTime::UtcNow() - TimeSpan::FromMinutes(minutes);
  Preferences::SetText("LastFetchMetadata",
                       StringFormat::DateTimeToString(then, StringFormat::DateTimeFormat::DateAndTime));
  Preferences::Flush();
}

}  // namespace

TEST_CASE("balance is downloaded when it is due, and kept in between") {
  Phone phone;
  // Each start builds on what the earlier ones kept, so the rows cannot be reordered. In the
  // second, the server already has 8 gems, but nothing is requested and 7 remain. In the third,
  // everything listed is fetched again although the dates are the same.
  struct {
    const char* story;
    std::function<void()> before;
    std::string asked;
    int gems;
  } starts[] = {
      {"the first one", [] {}, everything, 7},
      {"soon after", [&] { phone.rewards = Phone::Gems(8); }, "", 7},
      {"a while later", [] { PassMinutes(16); }, tables, 8},
      {"the clock was turned back", [&] { PassMinutes(-600), phone.rewards = Phone::Gems(9); }, tables, 9},
      {"a table changed, but nobody asks yet", [&] { phone.date = "2", phone.rewards = Phone::Gems(10); }, "", 9},
      {"it is asked for", [] { PassMinutes(16); }, tables, 10},
      {"the app was updated", [&] { phone.appVersion = "1.0.1"; }, everything, 10},
      {"only its content was", [&] { phone.hasNewerContent = true, phone.rewards = Phone::Gems(12); }, everything, 12},
      {"the metadata carries a table",
       [&] { PassMinutes(16), phone.carriesTables = true, phone.rewards = Phone::Gems(11); }, "0.0.1.json game_gacha ",
       11},
  };
  CHECK(LoadingScene::IsNewUser());
  for (const auto& one : starts) {
    CAPTURE(one.story);
    one.before();
    Start start(phone);
    // Only the first row is compared with the full list of steps, as later starts ask for less.
    if (&one == starts) CHECK((start.Steps() == stepsOfStart));
    CHECK(start.isLoaded);
    CHECK(start.Asked() == one.asked);
    CHECK(Start::Gems() == one.gems);
    CHECK(Start::HasAllDesigns());
  }
  CHECK(Preferences::GetInt("day_diff") == 1);  // all on one day
}

TEST_CASE("without a network the latest balance holds, but none from before an update of the app") {
  Phone phone;
  // A single campaign tells the downloaded design from the built-in one, so HasAllDesigns is false
  // while the download is in use.
  phone.design = R"({"campaigns": [{"mapIdx": 1}]})";
  {
    Start first(phone);
  }
  phone.isOnline = false;
  // The new version starts twice, as the old balance must not return at the second start either.
  for (const auto& [version, isLatest] : {std::pair("1.0.0", true), {"1.0.1", false}, {"1.0.1", false}}) {
    CAPTURE(version);
    // Makes a fetch due, so that the latest balance has to survive a failed attempt and not just a
    // start that asks for nothing.
    if (isLatest) PassMinutes(16);
    phone.appVersion = version;
    Start start(phone);
    CHECK(start.isLoaded);
    CHECK((Start::Gems() == 7) == isLatest);
    CHECK(Start::HasAllDesigns() != isLatest);
  }
}

TEST_CASE("an updated app forgets what was kept before, also when it was sent to other tables first") {
  Phone phone;
  {
    Start earlier(phone);
  }
  phone.appVersion = "1.0.1";
  phone.isSentElsewhere = true;
  {
    Start updated(phone);
  }
  phone.isSentElsewhere = phone.isOnline = false;  // nobody hears of it without a network
  Start start(phone);
  CHECK(start.isLoaded);
  // Both metadata files lead to 7 gems, so another amount shows that neither download is in use.
  CHECK(Start::Gems() != 7);
}

TEST_CASE("whatever the network does, the game starts, and nothing bad is kept") {
  ExpectError("Cannot decrypt string");
  ExpectError("Exception: line 1, column");
  ExpectError("Exception: there is nothing in it");
  struct {
    const char* story;
    std::function<void(Phone&)> spoil;
  } faults[] = {
      {"the server is gone", [](Phone& phone) { phone.isOnline = false; }},
      {"somebody else answers", [](Phone& phone) { phone.answer = "<html>Sign in to this network</html>"; }},
      {"answers are JSON, but something else", [](Phone& phone) { phone.answer = R"({"Error": "busy"})"; }},
      {"answers are cut", [](Phone& phone) { phone.answer = Encrypted(phone.Metadata()).substr(0, 120); }},
      {"a table is damaged", [](Phone& phone) { phone.rewards = "[{]"; }},
      {"a table is empty", [](Phone& phone) { phone.rewards = "[]"; }},
  };
  for (const auto& fault : faults) {
    CAPTURE(fault.story);
    Phone phone, broken;
    fault.spoil(broken);
    {
      const double before = Time::Real();
      Start start(broken);
      CHECK(start.isLoaded);
      // Measured in real time, so waiting for a hopeless network counts as well.
      CHECK(Time::Real() - before < 10);
      CHECK(Start::HasAllDesigns());
      // Tells something only as long as the built-in table has an amount other than 7.
      CHECK(Start::Gems() != 7);
    }
    Start again(phone);
    CHECK(again.isLoaded);
    CHECK(Start::Gems() == 7);
    CHECK(Start::HasAllDesigns());
  }
}

TEST_CASE("what is kept on the device may be damaged anywhere") {
  ExpectError("Cannot decrypt string");
  ExpectError(" is damaged: ");
  Phone phone;
  {
    Start first(phone);
  }
  std::vector<std::string> kept;
  // The metadata, the design and one table. The version of the tables names the folder, and the
  // date ends the file name.
  for (const char* name : {"/prod_0.0.1.json", "/battle-design-dev.json", "/prod_1/prod_completed_ftue_rewards _ 1"})
    kept.push_back(Files::Persistent() + name);
  for (int i = 0; i < 6; ++i) {
    CAPTURE(i);
    for (const std::string& path : kept) {
      std::string bytes = Files::Read(path).value();
      // Rounds 0 and 3 cut the files to nothing and to half. The others flip one bit: round 1
      // flips bit 1 a sixth of the way in, round 5 bit 5 at five sixths.
      const size_t place = bytes.size() * i / 6;
      if (i % 3 == 0)
        bytes.resize(place);
      else
        bytes[place] = char(bytes[place] ^ (1 << i % 7));
      Files::Write(path, bytes);
    }
    Start start(phone);
    CHECK(start.isLoaded);
    // Only the damaged files are fetched again. The table game_gacha was left alone and is not
    // requested.
    CHECK(start.Asked() == "0.0.1.json completed_ftue_rewards dev.json ");
    CHECK(Start::Gems() == 7);
    CHECK(Start::HasAllDesigns());
  }
}

TEST_CASE("names from afar never lead out of the folder") {
  Phone phone;
  // Version and date both become part of paths on the device, so each of them could climb out of
  // the folder.
  phone.version = "/../../out";
  phone.date = "1/../../out";
  Start start(phone);
  CHECK(start.isLoaded);
  CHECK(Start::Gems() == 7);
  // Files may still be written in the background, and the checks below would miss those.
  Files::FinishBackground();
  for (const Files::Entry& entry : Files::List(Files::Persistent())) CHECK(entry.name.find("out") == std::string::npos);
  CHECK(!Files::Exists(Files::Persistent() + "/../out"));
}

TEST_CASE("a table that nobody has stops the loading until it is there") {
  ExpectError("the game came without the table brand_new");
  Phone phone;
  phone.tables.push_back("brand_new");
  Start start(phone);
  CHECK(!start.isLoaded);
  {
    // The server is still running and reads the same map under this lock.
    std::scoped_lock hold(start.mutex);
    start.files["brand_new"] = "{}";
  }
  NotificationController::instance->node->GetInChildren<Button>()->Click();
  // The box needs some frames to close. While it shows, Run would return at once.
  start.Pass(0.5f);
  start.Run();
  CHECK(start.isLoaded);
}
