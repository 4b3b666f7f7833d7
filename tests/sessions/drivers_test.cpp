/*
 * Tests the tools that the other tests rely on: prepared players, the audit, the clocks, the moods
 * and the damager. Each test brings about a known state or mistake and compares what the tool
 * reports, often word for word, so a changed message has to be changed here too. The backend can
 * be reached directly through ActAs, which lets a test alter or read its side without the game's
 * knowledge.
 */
#include <doctest/doctest.h>

#include "engine/codecs/codecs.h"
#include "engine/files/device.h"
#include "engine/files/files.h"
#include "engine/services/marketing.h"
#include "game/backend/qov_app.h"
#include "game/core/files/cache_helper.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/roguelike/relics/relic_database.h"
#include "server/backend.h"
#include "server/players/profile.h"
#include "tests/drivers/audit.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/home/earned_player.h"
#include "tests/drivers/moods.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/expected_errors.h"

using namespace Varnholt;
using Qov::QovApp;

namespace {

struct PlayerAtHome : Testbed {
  explicit PlayerAtHome(const std::string& name) : Testbed("--size 135x240 --player " + name) { Do("wait Start 60"); }
};

// Gives the text of the Problem that the work throws, or "none" if it throws nothing, so a mistake
// that goes unnoticed fails the comparison. Other exceptions pass through.
std::string ProblemOf(const std::function<void()>& work) try { return work(), "none"; } catch (const Problem& problem) {
  return problem.what();
}

}  // namespace

TEST_CASE("a prepared player comes home with what the file says") {
  PlayerAtHome game("veteran");
  game.Do("see Chapter 14 \n wallet Gem 8000 \n wallet Stamina 30 \n audit");
  const VnUserProfile& profile = *QovApp::Instance().profile;
  CHECK(profile.heroes.size() == 7);
  CHECK(profile.heroes[0].level == 45);
  CHECK(profile.team->slot3HeroId == 3);
  // Equal when the rewards of the completed stages have been claimed.
  CHECK(profile.MaxClaimRpgIndex().index == profile.CompleteRpgIndex().index);
  CHECK(GearManager::Instance()->GetAllItemGear().size() == 9);
  CHECK(GearManager::Instance()->GetGearByOwner(1).size() == 4);
  CHECK(RelicDatabase::RootData().revivalFirstHeroDie);
}

TEST_CASE("who is prepared for a chapter at a share of the planned strength has that share of its power") {
  // The game lives only within the call, so the players are measured one after the other and never
  // side by side.
  auto powerOf = [](const std::string& name) {
    PlayerAtHome game(name);
    return double(ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower());
  };
  const double planned = powerOf("chapter-13-at-100");
  CHECK(powerOf("chapter-13") / planned == doctest::Approx(PlannedFortunes().at(12).strength).epsilon(0.03));
  CHECK(powerOf("chapter-13-at-60") / planned == doctest::Approx(0.6).epsilon(0.03));
}

TEST_CASE("relics that were gained reach the backend, and are there after a restart") {
  PlayerAtHome game("regular");
  RelicDatabase::Instance()->UnlockAllRelic();
  // The audit comes before the restart and fails if the backend lacks a relic that the game has.
  game.Do("audit \n restart \n wait Start 60");
  CHECK(RelicDatabase::Instance()->GetRelicUnlockedLevel(1) == 3);
  CHECK(RelicDatabase::RootData().revivalFirstHeroDie);
}

TEST_CASE("every prepared player can be made, and a mistake in one names its cure") {
  // Preparing a player needs the backend only, so the game stays closed.
  Testbed game("--closed");
  for (const std::string& name : PreparedPlayerNames()) CHECK_NOTHROW(PreparePlayer(game.Backend(), name));
  CHECK(ProblemOf([&] { PreparePlayer(game.Backend(), "vetran"); }).find("veteran") != std::string::npos);

  // Each file stands beside the beginning of its message. Only the beginning is compared, so the
  // lists of names may go on after it. Arthur is owned without being named, which is why he can
  // wear gear here and Lunar can't.
  const std::pair<const char*, const char*> mistakes[] = {
      {R"({"chapter": 0})", "the chapter goes from 1 to"},
      {R"({"heroes": {"Artur": {}}})", "there is no hero \"Artur\"; take one of: Arthur, Lunar, Ariel, Ice Bear"},
      {R"({"heroes": {"Lunar": {"star": 6}}})", "the star of Lunar goes from 1 to 5, not to 6"},
      {R"({"gear": [{"name": "Sword"}]})", "there is no gear \"Sword\"; take one of: Militia Sword"},
      {R"({"gear": [{"name": "Storm Rod", "wornBy": "Lunar"}]})",
       "there is no owned hero \"Lunar\"; take one of: Arthur"},
      {R"({"gear": [{"name": "Storm Rod", "wornBy": "Arthur"}, {"name": "Frost Spear", "wornBy": "Arthur"}]})",
       "Arthur wears something in the place of Frost Spear already"},
      {R"({"relics": {"Phoenix Egg": 2}})", "the level of Phoenix Egg goes from 1 to 1"}};
  for (const auto& [file, cure] : mistakes) {
    PreparedPlayer* player = NewAsset<PreparedPlayer>();
    FromValue(TypeOf<PreparedPlayer>(), player, ParseJson(file));
    const std::string problem = ProblemOf([&] { PreparePlayer(game.Backend(), *player); });
    CHECK_MESSAGE(problem.starts_with(cure), problem);
  }
}

TEST_CASE("a prepared player never moves into somebody's data folder") {
  const std::string folder = Files::Persistent() + "/lived_in", file = folder + "/varnholt/preferences.json";
  // A file of somebody else's makes the folder a lived-in one. It must still read the same after
  // the refusal.
  Files::Write(file, "{}");
  CHECK(ProblemOf([&] { Testbed("--player beginner --data " + folder); }).starts_with("somebody else plays in"));
  CHECK(Files::Read(file) == "{}");
}

TEST_CASE("the audit says what differs, and where") {
  PlayerAtHome game("regular");
  QovApp& app = QovApp::Instance();
  // Starts from no differences, so that what is reported below comes from the changes made here.
  REQUIRE(Audit(game) == "");

  GearData& sword = *GearManager::Instance()->GetAllItemGear().front();
  // Raises the level in the game's own gear alone, and is taken back before the next step.
  ++sword.level;
  CHECK(Audit(game) == "gear " + std::to_string(sword.uniqueID) +
                           " Level: 7 in the game, 6 in its profile, 6 in its files, 6 at the backend\n");
  --sword.level;

  ++app.profile->rpgRound;  // and nobody is told
  // The raised round is written to the files and then lowered in memory, so the files alone hold
  // 1. A 0 is reported as none.
  app.FinishSaves();
  --app.profile->rpgRound;
  CHECK(Audit(game) == "RpgRound: none in the game, none in its profile, 1 in its files, none at the backend\n");
  // Writes the lowered round, so the files agree again.
  app.FinishSaves();

  // Changes the backend's copy alone: the list is taken out, altered and set again as a whole.
  game.Backend().ActAs(SignedInPlayer(), [](Server::Call& call) {
    Server::Profile kept(call.data, call.player);
    auto heroes = kept.Get(&VnUserProfile::heroes);
    heroes[1].level = 10;
    kept.Set(&VnUserProfile::heroes, heroes);
  });
  CHECK(ProblemOf([&] { game.Do("audit"); }) ==
        "audit: \nhero 2 Level: 9 in the game, 9 in its profile, 9 in its files, 10 at the backend\n");

  // Without a network the 100 coins stay on the device: 2400 + 100 are 2500 in three places and
  // 2400 at the backend. The hero from the step before still differs too, so only the start and
  // the end of the report are compared.
  game.Do("mood network away");
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, 100, "", "");
  const std::string unsent = Audit(game);
  CHECK(unsent.starts_with("the uploads don't come to rest\n"));
  CHECK(
      unsent.ends_with("wallet Coin: 2500 in the game, 2500 in its profile, 2500 in its files, 2400 at the backend\n"));
}

TEST_CASE("the clocks of device, game and backend move together: tokens run out, caches grow stale") {
  PlayerAtHome game("beginner");
  // Shared with the tamperer, which stays with the backend and may count requests while the game
  // closes, after this variable is gone.
  auto requests = std::make_shared<Map<std::string, int>>();
  game.Backend().SetTamperer([requests](const Server::Request& request, Server::Reply&) {
    // Counted by the last part of the path: "a/b/records" counts as "records".
    ++(*requests)[request.path.substr(request.path.rfind('/') + 1)];
  });
  /// How many of each it takes.
  auto askForDefences = [&] {
    // The audit lets the uploads come to rest first, so that they are not counted among the
    // requests that follow.
    game.Do("audit");
    requests->Clear();
    const auto log = QovApp::Instance().battleService.GetLatestDefensePvpRecords();
    REQUIRE(game.RunUntil([&] { return log.IsDone(); }, 60));
    return *requests;
  };
  auto showAll = [&](DateTime time) {
    DateTime atBackend;
    game.Backend().ActAs(0, [&](Server::Call& call) { atBackend = call.now; });
    // The clocks run on while the game works, so ten minutes of difference are allowed.
    for (const DateTime& clock : {DateTime::UtcNow(), WorldTimeAPI::GetCurrentUtcDateTime(), atBackend})
      CHECK(std::abs((clock - time.ToUtc()).TotalMinutes()) < 10);
  };

  CHECK(askForDefences().Size() == 1);
  // After half an hour the kept answer still serves, with no request at all. After 0.6 hours more,
  // 1.1 in total, the game asks again and has a new refresh token.
  game.Do("wait-hours 0.5");
  CHECK(askForDefences().IsEmpty());
  const std::string token = QovApp::Instance().httpClient.RefreshToken();
  game.Do("wait-hours 0.6");
  CHECK(!askForDefences().IsEmpty());
  CHECK(QovApp::Instance().httpClient.RefreshToken() != token);

  game.Do("clock 2031-06-01 12:00");
  showAll(DateTime(2031, 6, 1, 12));
  // The days pass while the game is closed: June 1 and 3 days make June 4, at the same hour.
  game.Do("close \n wait-days 3 \n open \n wait Start 60");
  showAll(DateTime(2031, 6, 4, 12));
}

TEST_CASE("moods outlast a restart and a kill, and one takes the place of the other") {
  Testbed game("--closed --scene kit");
  // The moods are set before the game opens, and have to hold through opening, restart and kill.
  game.Do("mood ads left-early \n mood network away \n open \n restart \n kill");
  CHECK(AdMediation::Get().playerSkips);
  CHECK(Device::GetReachability() == Device::Reachability::None);
  game.Do("mood ads dawdles \n mood network flaky");
  // The new mood must also clear what the old one had set.
  CHECK(!AdMediation::Get().playerSkips);
  CHECK(AdMediation::Get().mood == ServiceMood::Slow);
  CHECK(Device::GetReachability() != Device::Reachability::None);
  CHECK(ProblemOf([&] { SetMood(game, "app", "away"); }) == "there is no mood \"away\"; take one of: current, old");
}

TEST_CASE("the damager does each kind of harm, the same for the same seed") {
  const Value whole = ParseJson(R"({"Heroes": [{"HeroId": 1, "Level": 2}], "Datas": {"run": "{\"gold\":3}"}})");
  Set<std::string> seen;
  for (int seed = 0; seed < 500; ++seed) {
    // A new Damager for each call, since the same seed has to give the same harm from its first
    // use.
    CHECK(Damager(seed).To(WriteJson(whole)) == Damager(seed).To(WriteJson(whole)));
    seen.Add(Damager(seed).To(WriteJson(whole)));
    seen.Add(WriteJson(Damager(seed).Members(whole)));
  }
  // Each sign is the trace of one harm: an emptied list, a lost member, text for a number, an
  // unknown id, the largest int, and a number changed inside JSON that is itself kept as a string.
  // 500 seeds have to show each at least once.
  for (const char* sign : {R"("Heroes":[],)", R"([{"Level":2}])", R"("Level":"text")", R"("HeroId":9999,)",
                           R"("Level":2147483647)", R"({\"gold\":2000000000})"})
    CHECK_MESSAGE(std::ranges::any_of(seen, [&](const std::string& one) { return one.find(sign) != one.npos; }), sign);
  // The last harm is a text cut short: 2 to 8 characters that the whole begins with.
  CHECK(std::ranges::any_of(seen, [&](const std::string& one) {
    return one.size() > 1 && one.size() < 9 && WriteJson(whole).starts_with(one);
  }));
}
