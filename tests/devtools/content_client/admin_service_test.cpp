/// The content tools' requests against the game's own backend.
#include "game/devtools/content_client/admin_service.h"

#include "engine/assets/files.h"
#include "engine/format/clock_ahead.h"
#include "game/backend/backend_settings.h"
#include "game/data/tables/version_metadata.h"
#include "game/roguelike/cards/card_db.h"
#include "game/startup/compress_utility.h"
#include "game/startup/loading_config.h"
#include "tests/backend/network_frame.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"
#include "tests/server/phone.h"

using namespace Qov;

namespace {

// Runs a real backend in a scratch folder and points the AdminService at it through the shared
// BackendSettings. DataFolder comes first among the bases because the folder member is worked out
// from Files::Persistent(). Tests call the service through Await, look into asked to see which
// requests arrived, and set tamper to bend the replies.
struct Tools : DataFolder, TestLoop {
  Tools() {
    // The backend has to run before its address is copied into the settings.
    backend.Start();
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http";
    settings.adminRootUrl = backend.Address();
    settings.adminApiKey = "key of the tools";
    settings.cardSheetId = "design";
    // The path is recorded before tamper is called, so inside tamper asked.size() is the number of
    // the current request, starting at 1. The reply is already filled in by then and can be read
    // or overwritten.
    backend.SetTamperer([this](const Server::Request& request, Server::Reply& reply) {
      asked.push_back(request.path);
      if (tamper) tamper(request, reply);
    });
  }
  ~Tools() override {
    // Stopped first, since the tamperer uses members of this object. The settings outlive the
    // test, so the address, key and sheet are emptied for the next one.
    backend.Kill();
    BackendSettings& settings = BackendSettings::Get();
    settings.adminRootUrl = settings.adminApiKey = settings.cardSheetId = "";
  }

  // Runs frames with the network until the task is done, as nothing else would move it on. There
  // is no time limit. await_resume passes on an exception from the task, which CHECK_THROWS relies
  // on.
  template <class T>
  T Await(Task<T> task) {
    while (!task.IsDone()) RunFrameWithNetwork();
    return task.await_resume();
  }
  /// As somebody without a key gets it.
  std::string Download(const std::string& address) {
    // A failed connection and any status but 200 both become "none", so that tests can compare
    // plain strings.
    auto answer = httplib::Client("http://" + backend.Address()).Get(address);
    return answer && answer->status == 200 ? answer->body : "none";
  }
  // Published tables are encrypted, and are read here with the key and vector from the game's own
  // LoadingConfig.
  std::string DownloadTable(const std::string& address) {
    const LoadingConfig& loading = GetAsset<LoadingConfig>("loading");
    return CompressUtility::DecryptString(Download(address), loading.AesKey(), loading.AesIV());
  }
  /// With every table that the game knows, each of which names itself.
  void WriteDocument(const std::string& document) {
    // The names come from the packed version list, so a table added to the game is written here
    // without a change to the test.
    const Bytes known = PackedFile("tables/versions").value();
    const Value list = ParseJson({reinterpret_cast<const char*>(known.data()), known.size()});
    // A table holds the names of its document and of itself, such as ["design","cards"], which
    // later shows where a published copy came from.
    for (const Value& table : list["Configs"].Items())
      WriteTable(document, table["Name"].Text(), WriteJson(Value::List{document, table["Name"]}));
  }
  // The backend of these tests finds its documents as files, one folder for a document and one
  // file for a table.
  void WriteTable(const std::string& document, const std::string& table, const std::string& json) {
    Files::Write(folder + "/documents/" + document + "/" + table, json);
  }
  bool WasAsked(const std::string& part) {
    return std::ranges::any_of(asked, [&](const std::string& path) { return path.find(part) != path.npos; });
  }

  std::string folder = Files::Persistent() + "/backend";
  std::vector<std::string> asked;
  std::function<void(const Server::Request&, Server::Reply&)> tamper;
  // The fourth string is the tools' key and has to equal the adminApiKey set above. Declared after
  // folder, asked and tamper, so it is built from a finished folder and destroyed before the
  // members that its tamperer uses.
  Server::Backend backend{{folder, 0, 0, {"key of the game", "local token", "word", "key of the tools"}}};
  AdminService service;
};

// Three different documents, so that a mix-up between characters, buildings and the other tables
// would show.
const ImportExportAllGameConfigsViewModel everything{{}, "design", "0.2", 1, "heroes", "houses"};

}  // namespace

TEST_CASE_FIXTURE(Tools, "a bot that was made is dumped with its base, and met by whoever is as strong as it says") {
  const AdminService::Modules modules{{{}, ModuleType::Castle, {3, 4}, "castle_1", {1, 2}}};
  const AdminService::Buildings buildings{{{}, 7, 1, {6, 6}, ModuleType::Castle, true}};
  Server::Phone ann(backend, "device 1");
  const int64_t player = ann.SignIn("device 1")["Id"].Integer();
  auto meet = [&] { return ann.Post("api/v1/game/battle/pvp/start"); };

  asked.clear();
  // Only the first reply becomes a 503, which the service must answer by asking again.
  tamper = [&](const Server::Request&, Server::Reply& reply) { reply.status = asked.size() == 1 ? 503 : 200; };
  CHECK(Await(service.CreateMap("Old Tom", 0, 1, 3, modules, {{1, -13}}, buildings, 2)));
  CHECK(asked.size() == 2);
  tamper = nullptr;
  const auto made = Await(service.DumpMap());
  // One bot, although the creation was sent twice: the repeated request must not make another.
  REQUIRE(made.size() == 1);
  CHECK(made[0].nickName == "Old Tom");
  CHECK(made[0].castleLevel == 3);
  // Compared as JSON, which covers all the fields that are written out, nested ones too.
  CHECK(ToJson(made[0].moduleDatas) == ToJson(modules));
  CHECK(ToJson(made[0].buildings) == ToJson(buildings));
  const Value raid = meet();
  CHECK(raid["Defender"]["NickName"].Text() == "Old Tom");
  CHECK(raid["defenderFormation"]["Castle"]["VariantId"].Text() == "castle_1");
  CHECK(raid["defenderFormation"]["Bridges"].Size() == 1);

  // The id of a real player is refused, so the tools can change bots only.
  CHECK(!Await(service.UpdateMap(player, "Robbed", 0, 1, 1, {}, {}, {}, 1)));
  // An empty name keeps the old one, and INT_MAX puts the bot's strength far beyond this player's,
  // so it should no longer be met.
  CHECK(Await(service.UpdateMap(made[0].id, "", INT_MAX, 1, 9, modules, {{2, -13}}, buildings, 2)));
  // After a restart the change can only come from what was stored on disk.
  backend.Kill();
  backend.Start();
  const auto changed = Await(service.DumpMap());
  REQUIRE(changed.size() == 1);
  CHECK(changed[0].id == made[0].id);
  CHECK(changed[0].nickName == "Old Tom");
  CHECK(changed[0].castleLevel == 9);
  CHECK(changed[0].bridgePositions == std::vector<SerializedVector2>{{2, -13}});
  // This bot has no modules or buildings at all, and must not be offered as an opponent.
  CHECK(Await(service.CreateMap("Homeless", 0, 1, 1, {}, {}, {}, 1)));
  // Eight raids instead of one make it likelier that a wrong choice of opponent shows.
  for (int i = 0; i < 8; ++i) {
    const std::string name = meet()["Defender"]["NickName"].Text();
    CHECK(name != "Old Tom");
    CHECK(name != "Homeless");
  }
}

TEST_CASE_FIXTURE(Tools, "all tables go from their documents to where games can download them") {
  for (const char* document : {"design", "heroes", "houses"}) WriteDocument(document);
  auto sync = service.SyncAllData(everything);
  // Runs only until the first request is answered, which leaves the job begun and the task
  // waiting. The restart below then falls in the middle of the job, and both the job and the
  // waiting client have to get over it.
  do RunFrameWithNetwork();
  while (RequestsUnderWay() > 0);
  REQUIRE(WasAsked("background"));
  backend.Kill();
  backend.Start();
  const auto published = Await(std::move(sync));
  REQUIRE(published);
  // Both addresses must lead to the same content.
  CHECK(Download(published->realtimeUrl) == Download(published->versionUrl));
  const auto set = FromJson<GameVersionMetadata>(DownloadTable(published->versionUrl));
  CHECK(set.version == "0.2");
  CHECK(set.configs.size() == 24);
  for (const GameVersionConfig& table : set.configs) {
    // Characters and buildings have documents of their own, and the remaining tables come from the
    // design document.
    const char* document = table.name == "characters" ? "heroes" : table.name == "buildings" ? "houses" : "design";
    CHECK(DownloadTable(table.path) == WriteJson(Value::List{document, table.name}));
  }
}

TEST_CASE_FIXTURE(Tools, "a table is exported only once it was imported") {
  WriteDocument("design");
  struct {
    // The three methods share this signature, so one loop can call them through a pointer to
    // member.
    Task<std::string> (AdminService::*sync)(std::string gSheetId, std::string version);
    const char* table;
  } const cases[] = {{&AdminService::SyncAllCharacter, "characters"},
                     {&AdminService::SyncAllBuildings, "buildings"},
                     {&AdminService::SyncAllCards, "cards"}};
  for (const auto& [sync, table] : cases) {
    CAPTURE(table);
    asked.clear();
    // No such document was written, so the import fails; the single request and the missing export
    // show that the service stops there.
    CHECK(Await((service.*sync)("nowhere", "1")).empty());
    CHECK(asked.size() == 1);
    CHECK(!WasAsked("export"));
    CHECK(DownloadTable(Await((service.*sync)("design", "1"))) == WriteJson(Value::List{"design", table}));
  }
  // Writes the card into the sheet named by cardSheetId, which is the "design" document, so the
  // next import reads back what was just sent.
  Await(service.SyncAllCardsToGoogleSheet({{{}, 0, "power_strike", "Power Strike"}}));
  const Value cards = ParseJson(DownloadTable(Await(service.SyncAllCards("design", "2"))));
  CHECK(cards[0]["Slug"].Text() == "power_strike");
}

TEST_CASE_FIXTURE(Tools, "a job is asked about for five minutes, until it has failed for good, or not at all") {
  for (const char* document : {"design", "heroes", "houses"}) WriteDocument(document);
  // A lone bracket is not valid JSON, so a job that needs this table can't succeed.
  WriteTable("design", "gears", "[");
  Set<int64_t> states;
  // Collects the statuses that the client is told, and moves the backend ten seconds on with each
  // request, so that waiting for the job does not take real minutes.
  tamper = [&](const Server::Request& request, Server::Reply& reply) {
    if (request.method == "GET") states.Add(ParseJson(reply.body)["JobStatus"].Integer());
    backend.PassTime(TimeSpan::FromSeconds(10));
  };
  CHECK(!Await(service.SyncAllData(everything)));
  CHECK(WasAsked("background/"));
  CHECK(states.Contains(int64_t(AdminJobStatus::Failed)));

  asked.clear();
  tamper = [](const Server::Request& request, Server::Reply& reply) {
    if (request.method != "GET") return;
    // The job's status stays the same for good, so only the time limit can end the asking. With
    // three seconds added each time, five minutes allow 300 / 3 = 100 questions, and the request
    // that began the job makes 101. The lower bound leaves room for the real time that passes as
    // well.
    reply.body = R"({"JobStatus": 2})";
    SetClockAhead(ClockAhead() + TimeSpan::FromSeconds(3));
  };
  CHECK(!Await(service.SyncAllData(everything)));
  CHECK(asked.size() > 90);
  CHECK(asked.size() <= 101);

  asked.clear();
  // The very first reply can't be read, so there is no job to ask about and the service gives up
  // after one request.
  tamper = [](const Server::Request&, Server::Reply& reply) { reply.body = "soon"; };
  CHECK(!Await(service.SyncAllData(everything)));
  CHECK(asked.size() == 1);

  tamper = [](const Server::Request& request, Server::Reply& reply) {
    // This result has a VersionUrl and nothing else, and it ends in an exception, unlike the empty
    // answers above.
    if (request.method == "GET") reply.body = R"({"JobStatus": 3, "JobResult": {"VersionUrl": "/a"}})";
  };
  CHECK_THROWS(Await(service.SyncAllData(everything)));
}

TEST_CASE_FIXTURE(Tools, "names lead nowhere but into the folders of the tools") {
  WriteDocument("design");
  // Shows first that a folder, digits, a dash, an underscore and a dot are allowed, so that the
  // refusals below are not simply a refusal of everything.
  CHECK(Download(Await(service.ExportToS3("maps/one-1_a.json", "{}"))) == "{}");
  Files::Write(folder + "/characters", "[]");
  // Covers the empty name, steps upwards, absolute paths, empty or dotted parts, a backslash, a
  // space and excessive length. The length of 4 keeps the zero byte in "out\0", where the string
  // would otherwise end before it.
  for (std::string name :
       {std::string(), std::string("../out"), std::string("/out"), std::string("maps/../../out"),
        std::string("maps//out"), std::string("out/"), std::string("."), std::string(".out"), std::string("out\\.."),
        std::string("a b"), std::string("out\0", 4), std::string(300, 'a')}) {
    CAPTURE(name);
    CHECK(Await(service.ExportToS3(name, "{}")).empty());
    CHECK(Await(service.SyncAllCharacter(name, "1")).empty());
    // The version is held to the same rule as the document name.
    CHECK(Await(service.SyncAllCharacter("design", name)).empty());
    asked.clear();
    auto command = everything;
    command.buildingSheetId = name;
    CHECK(!Await(service.SyncAllData(command)));
    // One bad name among three good ones is enough to refuse the whole command at once, with no
    // job to ask about.
    CHECK(asked.size() == 1);
    BackendSettings::Get().cardSheetId = name;
    Await(service.SyncAllCardsToGoogleSheet({}));
  }
  CHECK(!Files::Exists(folder + "/out"));
  CHECK(!Files::Exists(folder + "/cards"));
  // Only the export at the top of this case has left anything in the storage.
  CHECK(Files::List(folder + "/storage").size() == 1);
  CHECK(Download("/storage/../backend.db") == "none");
  // %2e%2e is the encoded form of two dots, and must lead out of the storage no more than the
  // plain one.
  CHECK(Download("/storage/%2e%2e/backend.db") == "none");
}

TEST_CASE_FIXTURE(Tools, "only the key of the tools opens their routes, and without one nobody gets in") {
  // The shop is not empty for the right key, so the empty answers further down do mean a refusal.
  CHECK(!Await(service.DumpShop()).AllPacks().empty());
  // The other direction: the tools' key does not open the routes that phones use.
  Server::Phone phone(backend.Address(), "key of the tools", "local token");
  phone.SignIn("device 1");
  CHECK(phone.status == 403);
  // Set up without a fourth string, so this backend has no key for the tools.
  Server::Backend closed{{folder + "-closed", 0, 0, {"key of the game", "local token", "word"}}};
  closed.Start();
  // An empty key must fail on both backends, above all on the one whose own tools' key is missing,
  // where a plain comparison of two empty strings would match.
  struct {
    const Server::Backend& backend;
    const char* key;
  } const cases[] = {{backend, ""}, {backend, "key of the game"}, {closed, ""}, {closed, "key of the game"}};
  for (const auto& [server, key] : cases) {
    BackendSettings::Get().adminRootUrl = server.Address();
    BackendSettings::Get().adminApiKey = key;
    CHECK(Await(service.DumpShop()).AllPacks().empty());
    CHECK(!Await(service.CreateMap("Eve", 0, 1, 1, {}, {}, {}, 1)));
    CHECK(Await(service.ExportToS3("a.json", "{}")).empty());
    CHECK(!Await(service.SyncAllData(everything)));
  }
  BackendSettings::Get().adminRootUrl = backend.Address();
  BackendSettings::Get().adminApiKey = "key of the tools";
  // With the right key again the list is empty, so none of the refused calls made a bot in this
  // backend.
  CHECK(Await(service.DumpMap()).empty());
  backend.Kill();
  // With the backend gone the service answers with an empty list instead of throwing.
  CHECK(Await(service.DumpMap()).empty());
}
