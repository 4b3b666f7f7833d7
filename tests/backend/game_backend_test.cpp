/// The services against the game's own backend: each side understands what the other one says.
#include "server/backend.h"

#include <set>

#include "engine/net/web_request.h"
#include "game/backend/backend_settings.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/core/files/cache_helper.h"
#include "game/data/saves/core_data.h"
#include "tests/backend/network_frame.h"
#include "tests/data/filled.h"
#include "tests/drivers/few_or_many.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

namespace {

/// A phone at a backend of its own.
class Player : public DataFolder, public TestLoop {
public:
  // The backend has to run before its address is asked for, and the settings need that address
  // before the first call. Without hasSetName the client would hold back calls that need a
  // signed-in player.
  Player() {
    backend.Start();
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http";
    settings.rootUrl = backend.Address();
    NewNode("core")->Add<CoreData>()->globalData.hasSetName = true;
    Frame();
  }
  // The settings outlive the test, so the address of a backend that is about to go is taken out of
  // them.
  ~Player() { BackendSettings::Get().rootUrl = ""; }

  // Keeps the game and the network going, frame by frame, until the task has ended. There is no
  // limit: a task that never ends hangs the test.
  template <class T>
  T Await(Task<T> task) {
    while (!task.IsDone()) RunFrameWithNetwork();
    return task.await_resume();
  }
  void SignInWithProfile(const std::string& device) {
    SignIn(device);
    REQUIRE(Await(app.profileService.GetProfile()));
  }
  // The device's name serves as both ids, so the same name brings back the same player and a new
  // name makes another one. The session is put into the app by hand here; without an answer the
  // old one stays.
  std::optional<UserLoginResponse> SignIn(const std::string& device) {
    UserLoginCommand command;
    command.provider = "local";
    command.cloudPlayerId = command.localUserId = device;
    command.cloudTokenId = BackendSettings::Get().localToken;
    command.knownPlayer = 0;
    auto answer = Await(app.authService.Login(command));
    if (answer) app.sessionId = answer->sessionId;
    return answer;
  }

  /// With a castle, and a bridge to land at.
  void Settle(const std::string& name) {
    Await(app.profileService.SetupProfile(name, 1, {{{}, ModuleType::Castle, {}, "castle_1"}}, {{0, -15}},
                                          {{{}, 1, 1, {6, 6}, ModuleType::Castle, true}}));
  }

  // The bases are built before this member and taken down after it, so the folder is there for as
  // long as the backend is. It gets the key and the token from the settings that the app uses, so
  // that both sides agree on them.
  Server::Backend backend{{Files::Persistent() + "/backend",
                           0,
                           0,
                           {BackendSettings::Get().apiKey, BackendSettings::Get().localToken, "word"}}};
  QovApp& app = QovApp::Instance();
};

}  // namespace

TEST_CASE_FIXTURE(Player, "each member of the profile that a phone changes is there at the next sign-in") {
  // The backend knows these by itself, and the last three are in other places by now.
  const std::set<std::string> notFromPhones = {"initialized",      "star",          "gachaBoxes",
                                               "battlePassTrophy", "hasBattlePass", "trainingHeroData"};
  SignInWithProfile("device 1");
  app.OnCompleteLogin();
  // A copy, because the profile itself is overwritten next.
  const VnUserProfile before = *app.profile;
  *app.profile = Filled<VnUserProfile>();
  // Each part is marked, or the upload would leave out what nobody reported as changed.
  for (ProfileSyncTag part : ProfileParts()) app.MarkProfileChange(part, true);
  REQUIRE(Await(app.FinishUploads()));
  // Asked for directly, since the app's own profile holds the filled values whether or not they
  // arrived.
  const auto kept = Await(app.httpClient.GetDataAsync<VnUserProfile>(QovHttpPathConst::GetProfileRoute)).data;
  REQUIRE(kept);
  for (const Field& field : TypeOf<VnUserProfile>().fields) {
    INFO(field.name);
    // This works both ways: a member that phones send must differ from before, and one in the list
    // must not. A new member of the profile therefore fails here until it is either uploaded or
    // listed. That the value has changed is all this compares, not what it has become.
    CHECK(Equal(*field.type, field.In(&*kept), field.In(&before)) == notFromPhones.contains(field.name));
  }
}

TEST_CASE_FIXTURE(Player, "a player stays signed in for as long as the backend knows them") {
  const auto login = SignIn("device 1");
  REQUIRE(login);
  CHECK(!login->sessionId.IsEmpty());
  auto isServed = [&] { return Await(app.leagueService.GetUserLeague()).has_value(); };
  CHECK(isServed());

  // After a day the access token is no longer taken, but the player can still get a new one.
  backend.PassTime(TimeSpan::FromDays(1));
  const std::string old = app.httpClient.AccessToken();
  // Both calls begin before either is awaited, so both go out with the old token and have to share
  // the renewal.
  auto first = app.leagueService.GetUserLeague(), second = app.leagueService.GetUserLeague();
  CHECK(Await(std::move(first)));
  CHECK(Await(std::move(second)));
  CHECK(app.httpClient.AccessToken() != old);

  app.isLoggedIn = false;
  CHECK(Await(app.authService.StartNewSession()).data->id == login->id);
  // After this long the renewal is refused as well, and only a sign-in with the device helps. It
  // leads to the same player as before.
  backend.PassTime(TimeSpan::FromDays(1000));
  CHECK(!isServed());
  CHECK(Await(app.authService.StartNewSession()).error->code == 401);
  CHECK(SignIn("device 1")->id == login->id);
  CHECK(SignIn("device 2")->id != login->id);
}

TEST_CASE_FIXTURE(Player, "what was played without an account comes along, and accounts can be linked") {
  // The phone claims 70 points, here and again in the call that registers; the backend still
  // starts the player at 50.
  app.profile->currencies = {{{}, int(CurrencyType::LeaguePoint), 70}};
  UserRegisterCommand command;
  command.provider = "local";
  command.cloudPlayerId = "device 1";
  command.cloudTokenId = BackendSettings::Get().localToken;
  const auto response = Await(app.authService.Register(command, 70, "Ann"));
  REQUIRE(response);
  CHECK(response->isSuccess);
  CHECK(app.nickName == "Ann");
  CHECK(Await(app.leagueService.GetUserLeague())->currentPlayer->star == 50);  // whatever the wallet says
  CHECK(!Await(app.authService.MigrateAccount("forged", "somebody", false, "google"))->isSuccess);
  CHECK(Await(app.authService.UnlinkAccount()));
  CHECK(!Await(app.authService.MigrateGooglePlayAccount("device 1", 7)));
}

TEST_CASE_FIXTURE(Player, "the shop sells, and what it makes is the player's") {
  SignIn("device 1");
  CHECK(!Await(app.shopService.GetIapPacksAsync())->AllPacks().empty());
  const auto gears = Await(app.shopService.CreateGears({11, 11}));
  REQUIRE(gears);
  REQUIRE(gears->size() == 2);
  // One of these ids was just made and the other belongs to nothing, so a single gear comes back.
  CHECK(Await(app.shopService.ValidateGearStatus({gears->at(0).id, 12345}))->size() == 1);
  const auto opened = Await(app.shopService.OpenGachaBox(1, 3));
  REQUIRE(opened);
  CHECK(opened->resources.size() == 3);
  CHECK(opened->openCount == 3);
}

TEST_CASE_FIXTURE(Player, "raids are fought, logged and rewarded") {
  SignInWithProfile("device 1");
  Settle("Ann");
  const auto match = Await(app.battleService.StartPvpMatch());
  REQUIRE(match);
  CHECK(match->defender->nickName != "");
  CHECK(!match->playerFormation->buildings.empty());
  SubmitBattleResultCommand result;
  result.matchId = match->matchId;
  result.status = GameMatchStatus::WIN;
  result.completePercentage = 1;
  result.heroes = {{{}, 1, 1, false, {}}};
  // The backend's clock is moved on between the start of the raid and its result, as if it had
  // been fought.
  backend.PassTime(TimeSpan::FromMinutes(2));
  const auto reward = Await(app.battleService.SubmitPvpMatch(result)).data;
  REQUIRE(reward);
  CHECK(!reward->rewards.empty());
  CHECK(app.star == reward->star);
  CHECK(Await(app.battleService.GetLatestAttackPvpRecords())->at(0).matchId == match->matchId);
  CHECK(!Await(app.battleService.GetOpponents())->empty());
  CHECK(!Await(app.battleService.StartPvpMatchWithUser("Nobody", {})));
  CHECK(Await(app.battleService.SubmitPveMatch({})));

  // Nobody has attacked yet, so there is nothing to collect; the hours that follow change that.
  CHECK(Await(app.battleService.GetDefenderCollectedSould()).empty());
  backend.PassTime(TimeSpan::FromHours(17));  // islanders come by
  const auto defences = Await(app.battleService.GetLatestDefensePvpRecords());
  REQUIRE(!defences.empty());
  CHECK(Await(app.battleService.SetClaimDefenseRewardAsync({defences[0].matchId})));
  // The log is asked for again, to see that the claim shows in it and not just in the answer to
  // the claim.
  CHECK(Await(app.battleService.GetLatestDefensePvpRecords())[0].isReceivedRewards);
  std::vector<std::string> souls;
  for (const auto& soul : Await(app.battleService.GetDefenderCollectedSould())) souls.push_back(soul.Id());
  CHECK(Await(app.battleService.ClaimedDefenderCollectedSould(souls)));
}

/// Two neighbours in turn; each call is made again until it is answered, as players do.
TEST_CASE_FIXTURE(Player, "whatever raids bring counts once each, however often the network fails") {
  const std::string neighbours[] = {"Ann", "Ben"};
  // What the backend should have counted, by player: raids won, souls that wait to be collected,
  // and raids suffered.
  Map<std::string, int> won, fallen, held;
  for (const std::string& name : neighbours) {
    SignInWithProfile(name);
    Settle(name);
  }
  // Makes a new call for each try, up to 31 in all. The backend may have done its part although
  // the answer was lost, so a repeated call is just where something could be counted twice.
  auto ask = [&](auto call) {
    auto answer = Await(call());
    for (int tries = 0; !answer && tries < 30; ++tries) answer = Await(call());
    REQUIRE(answer);
    return answer;
  };
  auto defences = [&] {
    // Otherwise the log could come from the phone's cache, which knows nothing of the raids since
    // or of the other neighbour's.
    CacheHelper::RemoveDataAsync(CacheHelper::CacheDefenseBattleLog);
    return Await(app.battleService.GetLatestDefensePvpRecords());
  };
  for (int raid = 0; raid < FewOrMany(12, 500); ++raid) {
    // The sign-in isn't repeated when it fails, so it gets a network without faults.
    backend.SetFaults({});
    const std::string &raider = neighbours[raid % 2], &raided = neighbours[1 - raid % 2];
    SignIn(raider);
    // The number of the raid is the seed, so that a failure can be had again by running the same
    // raids.
    backend.SetFaults({.dropped = 0.1, .lost = 0.3, .cut = 0.1, .refused = 0.1, .seed = uint32_t(raid)});

    for (const auto& defence : defences()) {
      if (defence.isReceivedRewards) continue;
      ask([&] { return app.battleService.SetClaimDefenseRewardAsync({defence.matchId}); });
    }
    // This list is asked for once only. If it comes back short, the souls wait for the player's
    // next turn, and the tally goes down just for those that were claimed.
    for (const auto& soul : Await(app.battleService.GetDefenderCollectedSould()))
      ask([&] { return app.battleService.ClaimedDefenderCollectedSould({soul.Id()}); }), --fallen[raider];

    SubmitBattleResultCommand result;
    result.matchId = ask([&] { return app.battleService.StartPvpMatchWithUser(raided, {}); })->matchId;
    // Raids 0, 3, 6 and so on are lost, half done, and their hero falls, which leaves a soul to
    // the raided player. The others are won completely.
    result.status = raid % 3 ? GameMatchStatus::WIN : GameMatchStatus::LOSE;
    result.completePercentage = raid % 3 ? 1 : 0.5f;
    result.heroes = {{{}, 1, 0, raid % 3 == 0, {}}};
    result.receivedChests[11] = 1;
    // Puts the start of all raids far back and the count of the day to zero, so that hundreds of
    // them fit in without moving the clock.
    backend.ActAs(
        0, [](Server::Call& call) { call.data.Run("UPDATE raids SET begun = 0; UPDATE players SET raids_today = 0"); });
    // Only the data is handed on, as ask needs something that is empty on failure. The coroutine
    // uses what the lambda captured, so the lambda has to live until it ends; ask holds it that
    // long.
    const auto answer = ask([&]() -> Task<std::optional<SubmitBattleResultResponse>> {
      co_return (co_await app.battleService.SubmitPvpMatch(result)).data;
    });
    CHECK(answer->rewards.front().amount >= 52 + 6);
    won[raider] += raid % 3 != 0, fallen[raided] += raid % 3 == 0, ++held[raided];
  }
  backend.SetFaults({});
  for (const std::string& name : neighbours) {
    SignInWithProfile(name);
    // With 12 raids Ann attacks in the even ones and loses 0 and 6, which leaves four wins: 50 +
    // 12 * 4 = 98 stars. A win counted twice would make it 110.
    CHECK(Await(app.leagueService.GetUserLeague())->currentPlayer->star == 50 + 12 * won[name]);
    CHECK(int(Await(app.battleService.GetDefenderCollectedSould()).size()) == fallen[name]);
    // The log goes back 30 raids at most. With 500 raids each neighbour has suffered 250 and still
    // sees 30.
    CHECK(int(defences().size()) == std::min(held[name], 30));
  }
}

TEST_CASE_FIXTURE(Player, "seasons, boards and codes are understood") {
  SignIn("device 1");
  const auto league = Await(app.leagueService.GetActiveLeague());
  REQUIRE(league);
  CHECK(Await(app.leagueService.ClaimLeagueRewards(league->id, {GameLeagueRank::Unranked})));
  // The same claim for a season that isn't the active one is refused.
  CHECK(!Await(app.leagueService.ClaimLeagueRewards(league->id + 1, {GameLeagueRank::Unranked})));
  CHECK(Await(app.battlePassService.GetActiveBattlePass()).data->milestones.size() > 1);
  // The backend's own record is changed and sent back, so everything but the trophies is as it
  // was.
  BattlePassParticipantDto progress = Await(app.battlePassService.GetUserLeague()).data.value();
  progress.trophy = 30;
  Await(app.battlePassService.SyncBattlePass(progress));
  CHECK(Await(app.leaderboardService.GetTopPlayer())->topPlayerLeaderboard.size() > 0);
  CHECK(Await(app.battlePassService.GetUserLeague()).data->trophy == 30);
}

TEST_CASE_FIXTURE(Player, "a claim whose answer is lost on the way is paid all the same, once") {
  const int64_t player = SignIn("device 1")->id, letter = -1;
  backend.LeaveNotice(player, {{}, letter, {}, "Sorry", "We broke something."});
  const auto code = Await(app.giftCodeService.RetrieveGiftCodeAsync("varnholt"));
  REQUIRE(code);
  CHECK(code->consumable);
  // About half of the answers get lost after the backend has done its work; the seed settles
  // which. The client then repeats the request by itself, and the repeat has to be answered like
  // the first.
  backend.SetFaults({.lost = 0.5, .seed = 4});
  CHECK(Await(app.giftCodeService.ConsumeGiftCodeAsync(code->id)));
  CHECK(Await(app.noticeBoardService.ClaimPlayerNoticeBoard(letter)));
  backend.SetFaults({});
  // Minutes later the same claims are refused, which shows that they were paid before.
  backend.PassTime(TimeSpan::FromMinutes(6));
  CHECK(!Await(app.giftCodeService.ConsumeGiftCodeAsync(code->id)));
  CHECK(!Await(app.noticeBoardService.ClaimPlayerNoticeBoard(letter)));
}

TEST_CASE_FIXTURE(Player, "a box whose answer is lost on the way is opened once") {
  SignIn("device 1");
  for (int bought = 1; bought <= 2; ++bought) {
    // No answer gets through until the requests under way have ended. Then the faults stop, and
    // the client's next try is answered. Had that try opened another box, the count would be 2 in
    // the first round already.
    backend.SetFaults({.lost = 1});
    auto opened = app.shopService.OpenGachaBox(1, 1);
    while (RequestsUnderWay() > 0) Frame();
    backend.SetFaults({});
    CHECK(Await(std::move(opened))->openCount == bought);
  }
}

TEST_CASE_FIXTURE(Player, "a backend that comes back is found again") {
  SignIn("device 1");
  backend.Kill();
  auto asked = app.leagueService.GetActiveLeague();
  while (RequestsUnderWay() > 0) Frame();
  // The settings aren't touched again, so this relies on the backend coming back at the same
  // address. The call was made while it was down and gets through with one of its later tries.
  backend.Start();
  CHECK(Await(std::move(asked)));
}
