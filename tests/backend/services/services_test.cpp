/*
 * Runs the game's services against a scripted backend. A test sets `answer` to choose the replies,
 * awaits a service call, and then checks the requests that went out and what changed in the app's
 * state. Taking the sent requests also empties their record, so a check sees just the traffic
 * since the last one. Calls that hand back no task need FinishRequests before their request is
 * looked at.
 */
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "tests/backend/test_backend.h"

using namespace Qov;

namespace {

struct ServicesTest : TestBackend {
  /// What went out, as "POST route body".
  template <class T>
  std::string After(Task<T> task) {
    // Awaiting a void task gives no value to discard. For other tasks the result is dropped on
    // purpose, because these checks are about the request alone.
    if constexpr (std::is_void_v<T>)
      Await(std::move(task));
    else
      static_cast<void>(Await(std::move(task)));
    return LastSent();
  }
  std::string LastSent() {
    const auto requests = TakeSent();
    // Any other count comes back as text, such as "0 requests", so a failed comparison tells what
    // happened and requests[0] is not read from an empty list.
    if (requests.size() != 1) return std::to_string(requests.size()) + " requests";
    return requests[0].method + " " + requests[0].path + (requests[0].body.empty() ? "" : " " + requests[0].body);
  }
};

const std::string match = "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10";
// Parses the text above, so the same id can be passed as an argument and be found again in a route
// or a body.
Guid Match() {
  Guid id;
  TextForm<Guid>::FromText(id, match);
  return id;
}

}  // namespace

TEST_CASE_FIXTURE(ServicesTest, "every service asks the backend in its own words") {
  // One error reply without data does for every call here, whatever its result type, since only
  // the outgoing side is compared.
  answer = [](const Sent&) { return Reply{R"({"Data": null, "Error": {"Code": 1}})"}; };
  const std::string none = "00000000-0000-0000-0000-000000000000";

  // Unset optional fields are written as null, not left out, and the email as an empty string.
  // Bodies are compared as text, so the order of the fields counts too.
  CHECK(After(app.authService.StartNewSession()) ==
        R"(POST api/v1/game/auth/new-session {"Version":"1.0.0","CloudTokenId":null,"CloudPlayerId":null,)"
        R"("Provider":null,"LocalUserId":null,"Email":"","KnownPlayer":null})");
  CHECK(After(app.authService.MigrateAccount("token", "player", true, "google")) ==
        R"(POST api/v1/game/auth/link-account {"TargetCloudPlayerId":"player",)"
        R"("TargetCloudPlayerAccessToken":"token","Override":true,"Provider":"google"})");
  CHECK(After(app.authService.UnlinkAccount()) == "POST api/v1/game/auth/unlink-account {}");
  CHECK(After(app.authService.MigrateGooglePlayAccount("device", 7)) ==
        R"(POST api/v1/game/auth/migrate-account/google-play {"LocalUserId":"device","UserId":7})");

  BattleService& battle = app.battleService;
  CHECK(After(battle.StartPvpMatch()) == "POST api/v1/game/battle/pvp/start {}");
  // The nickname doubles as an id if it reads as a number: " 12" gives 12 despite the space in
  // front, while the nickname itself is sent unchanged.
  CHECK(After(battle.StartPvpMatchWithUser(" 12", Match())) ==
        R"(POST api/v1/game/battle/pvp/start/user-specific {"NickName":" 12","Id":12,"RevengeMatchId":")" + match +
            "\"}");
  // 99999999999 is above 2147483647, the largest 32-bit integer, so Id becomes null instead of a
  // wrapped number. The empty match id is sent as zeros, not as null.
  CHECK(After(battle.StartPvpMatchWithUser("99999999999", {})) ==
        R"(POST api/v1/game/battle/pvp/start/user-specific {"NickName":"99999999999","Id":null,"RevengeMatchId":")" +
            none + "\"}");
  // The match id of the command also goes into the route, so it has to be set before submitting.
  SubmitBattleResultCommand result;
  result.matchId = Match();
  CHECK(After(battle.SubmitPvpMatch(result)) == "POST api/v3/game/battle/pvp/" + match + "/submit " + ToJson(result));
  CHECK(After(battle.SubmitPveMatch({})) ==
        "POST api/v1/game/battle/pve/submit " + ToJson(SubmitPveBattleResultCommand()));
  CHECK(After(battle.GetOpponents()) == "GET api/v1/game/battle/opponents/availables");
  CHECK(After(battle.GetLatestAttackPvpRecords()) == "GET api/v1/game/battle/pvp/history/attack");
  CHECK(After(battle.GetLatestDefensePvpRecords()) == "GET api/v3/game/battle/pvp/history/defense");
  CHECK(After(battle.SetClaimDefenseRewardAsync({Match()})) ==
        R"(POST api/v1/game/battle/pvp/history/claimed {"MatchIds":[")" + match + "\"]}");
  CHECK(After(battle.GetDefenderCollectedSould()) == "GET api/v1/game/battle/pvp/history/collected-souls");
  // A soul has no id of its own: it is put together from the match id, an underscore and the 12
  // given here.
  const DefenderCollectedHeroSoulViewModel soul{{}, Match(), 12};
  CHECK(After(battle.ClaimedDefenderCollectedSould({soul.Id()})) ==
        R"(POST api/v1/game/battle/pvp/history/collected-souls {"SoulIds":[")" + match + "_12\"]}");

  CHECK(After(app.battlePassService.GetActiveBattlePass()) == "GET api/v1/game/battle-passes/active");
  CHECK(After(app.battlePassService.GetUserLeague()) == "GET api/v1/game/battle-passes/active/self");
  // This call returns no task to await, so the request is run to its end before LastSent looks for
  // it. The same goes for the reset below and for sending a review.
  app.battlePassService.SyncBattlePass(BattlePassParticipantDto{{}, 3, 40, true, {}});
  FinishRequests();
  CHECK(LastSent() == R"(POST api/v1/game/battle-passes/active/self {"SeasonId":3,"Trophy":40,)"
                      R"("IsPremiumActived":true,"Milestones":[]})");
  app.battlePassService.ResetUserBattlePass(3);
  FinishRequests();
  CHECK(LastSent() == R"(POST api/v1/game/battle-passes/active/reset {"SeasonId":3})");

  CHECK(After(app.leagueService.GetActiveLeague()) == "GET api/v1/game/leagues/active");
  CHECK(After(app.leagueService.GetUserLeague()) == "GET api/v1/game/leagues/active/self");
  // Ranks travel as numbers, not names: Wood as 1 and Legend1 as 28. Renumbering the enum would
  // change what the backend is told.
  CHECK(After(app.leagueService.ClaimLeagueRewards(2, {GameLeagueRank::Wood, GameLeagueRank::Legend1})) ==
        R"(POST api/v1/game/leagues/claims {"LeagueSeasonId":2,"Ranks":[1,28]})");
  CHECK(After(app.leagueService.AddLeaguePoint(5)) ==
        R"(POST api/v1/game/leagues/league-points/add {"LeaguePoint":5})");
  CHECK(After(app.leaderboardService.GetTopPlayer()) == "GET api/v1/game/leaderboard/attack-power");

  CHECK(After(app.shopService.GetIapPacksAsync()) == "GET api/v1/shop/");
  CHECK(After(app.shopService.GetShareIapPacksAsync()) == "GET api/v1/shop/");
  // The repeated id must be kept: [3,3] asks for two pieces of the same gear.
  CHECK(After(app.shopService.CreateGears({3, 3})) == R"(POST api/v1/shop/gear {"GearIds":[3,3]})");
  CHECK(After(app.shopService.ValidateGearStatus({81})) == R"(POST api/v1/shop/gear/validate {"PlayerGearIds":[81]})");
  CHECK(After(app.shopService.OpenGachaBox(2, 10)) == R"(POST api/v2/shop/gacha/consume {"GachaBoxId":2,"Amount":10})");
  // An error reply ends the purchase before payment, so no callback is needed here.
  CHECK(After(app.shopService.PurchaseBuildingAsync(6, nullptr)) ==
        R"(POST api/v1/shop/purchase/building {"BuildingId":6})");

  CHECK(After(app.giftCodeService.RetrieveGiftCodeAsync("SUMMER")) ==
        R"(POST api/v1/game/giftcode/check {"GiftCode":"SUMMER"})");
  // Five billion doesn't fit into 32 bits. The id must come out whole in the route here, and in
  // the body of the next call.
  CHECK(After(app.giftCodeService.ConsumeGiftCodeAsync(5'000'000'000)) ==
        "POST api/v1/game/giftcode/5000000000/mark-claim {}");
  CHECK(After(app.noticeBoardService.ClaimPlayerNoticeBoard(5'000'000'000)) ==
        R"(POST api/v1/game/notice-board/claim-player {"PlayerNoticeBoardId":5000000000})");
  CHECK(After(app.noticeBoardService.ClaimGlobalNoticeBoard(4)) ==
        R"(POST api/v1/game/notice-board/claim-global {"GlobalNoticeBoardId":4})");
  app.reviewService.SendReviewAsync("Great!");
  FinishRequests();
  CHECK(LastSent() == R"(POST api/v1/game/reviews/ {"Message":"Great!"})");
}

TEST_CASE_FIXTURE(ServicesTest, "signing in makes the session the player's, and a refusal changes nothing") {
  // The four replies are an error, no data, data without a refresh token, and data without a
  // player id. The last two do carry an access token, but a session needs all three values, so
  // even these must leave the old token and id in place.
  for (const char* refusal :
       {R"({"Data": null, "Error": {"Message": "User is ban", "Code": 51}})", R"({"Data": null})",
        R"({"Data": {"Id": 8, "AccessToken": "a"}})", R"({"Data": {"AccessToken": "a", "RefreshToken": "r"}})"}) {
    answer = [&](const Sent&) { return Reply{refusal}; };
    CHECK(!Await(app.authService.Login({})));
    CHECK(app.httpClient.AccessToken() == "access1");
    CHECK(app.id == "7");
  }

  answer = [](const Sent&) {
    return Reply{R"({"Data": {"AccessToken": "a", "RefreshToken": "r", "Id": 5000000000, "UserName": "Ann",
                 "Initialized": true, "SessionId": "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10", "PlayerFeatureStatus": 11}})"};
  };
  // Cleared first, so that the check below can't pass on an old value. The id in the reply is
  // wider than 32 bits and is kept as text.
  app.isLoggedIn = false;
  const auto response = Await(app.authService.Login({}));
  REQUIRE(response);
  CHECK(response->sessionId == Match());
  CHECK(app.isLoggedIn);
  CHECK(app.isUserInitialized);
  CHECK(app.id == "5000000000");
  CHECK(app.nickName == "Ann");
  CHECK(int(app.playerFeatureStatus) == 11);
  CHECK(app.httpClient.AccessToken() == "a");
  CHECK(app.httpClient.RefreshToken() == "r");
}

TEST_CASE_FIXTURE(ServicesTest,
                  "whoever signs out leaves their profile in its file, and the device goes on with its own") {
  // The files are found by player id, so the id is set before anything is saved. The test itself
  // saves just the extended part; the avatar must be in the other file after LogOut all the same.
  app.id = "5";
  app.profile = std::make_shared<VnUserProfile>();
  app.profile->avatarId = 4;
  app.extendPlayerProfile.ftueStep = 6;
  app.SaveExtendLocalProfile();
  app.sessionId = Match();
  app.LogOut();
  CHECK(app.LoadLocalProfile("5")->avatarId == 4);
  CHECK(app.LoadExtendProfile("5").ftueStep == 6);
  // From here on the device's own player is expected, with avatar 1 and tutorial step 0, and
  // nothing left over from player 5.
  CHECK(app.id == CoreData::Instance()->GetRemoteUserId());
  CHECK(app.AvatarId() == 1);
  CHECK(app.extendPlayerProfile.ftueStep == 0);
  CHECK(!app.isLoggedIn);
  CHECK(app.sessionId.IsEmpty());
  CHECK(app.httpClient.AccessToken() + app.httpClient.RefreshToken() == "");
}

TEST_CASE_FIXTURE(ServicesTest, "a registration brings what was played so far") {
  // The second 3 is to be dropped while the order of first appearance stays, so [3,1,3,2] is sent
  // as [3,1,2].
  app.profile->claimedAdventureProgressionLevels = {3, 1, 3, 2};
  // The two steps lie on either side of the tutorial's end: 98 is reported as not completed, 99 as
  // completed.
  for (int step : {98, 99}) {
    CoreData::Instance()->globalData.ftueStep = step;
    // The refusal is enough here, as the request is what counts. The nickname is written into the
    // profile even though the registration fails.
    answer = [](const Sent&) { return Reply{"", 400}; };
    CHECK(!Await(app.authService.Register({}, 50, "Ann")));
    CHECK(app.profile->nickName == "Ann");
    const Value sent = ParseJson(TakeSent().at(0).body);
    CHECK(WriteJson(sent["ClaimedAdventureProgressionLevels"]) == "[3,1,2]");
    CHECK(sent["IsCompletedFtue"].Bool() == (step == 99));
    CHECK(sent["LeaguePoint"].Integer() == 50);
    CHECK(sent["DefenderRound"].Integer() == 1);
    CHECK(sent["LoginData"]["InitialStreak"].Integer() == 1);
    // The profile is written and parsed again before comparing, so that both sides have been
    // through the same JSON conversion.
    CHECK(sent["SetupData"] == ParseJson(WriteJson(app.profile->Document())));
  }
  answer = [](const Sent&) {
    return Reply{
        R"({"Data": {"AccessToken": "a", "RefreshToken": "r", "Id": 9, "IsSuccess": true, "Datas": {"gem": "5"}}})"};
  };
  const auto response = Await(app.authService.Register({}, 50, "Ann"));
  REQUIRE(response);
  CHECK(response->isSuccess);
  CHECK(response->datas.Get("gem") == "5");
  CHECK(app.id == "9");
}

TEST_CASE_FIXTURE(ServicesTest, "the log says why somebody was refused") {
  // Joins all messages with "|", so one comparison covers their text, their number and their
  // order.
  struct Listener : ::Engine::LogListener {
    void Hear(LogLevel, std::string_view message) override { (text += message) += "|"; }
    std::string text;
  };
  // A ban and an outdated version each add a second line of their own, while an error with no
  // special handling logs just its message.
  for (const auto& [error, lines] :
       {std::pair(ServiceError::UserIsBan, "User is ban|[QOV] User is banned|"),
        {ServiceError::VersionNotValid, "Please update game version.|[QOV] Show please upgrade version|"},
        {ServiceError("no", 400), "no|"}}) {
    // Made anew for each error, so the text of the one before isn't carried over.
    Listener log;
    app.HandleDomainServiceError(error);
    CHECK(log.text == lines);
  }
}

TEST_CASE_FIXTURE(ServicesTest, "a link that fails is told as one") {
  // A refused link still yields a result, with isSuccess false and an empty nickname, so the
  // caller can tell it from no result at all. Unlinking reports a plain false.
  answer = [](const Sent&) { return Reply{"", 400}; };
  const auto result = Await(app.authService.MigrateAccount("token", "player", false, "google"));
  REQUIRE(result);
  CHECK(!result->isSuccess);
  CHECK(result->accountLinkedNickName == "");
  CHECK(!Await(app.authService.UnlinkAccount()));
  // Without a sign-in the two differ: linking yields no result, whereas unlinking counts as done.
  app.isLoggedIn = false;
  CHECK(!Await(app.authService.MigrateAccount("token", "player", false, "google")));
  CHECK(Await(app.authService.UnlinkAccount()));
}

TEST_CASE_FIXTURE(ServicesTest, "a raid needs an opponent, and its result sets the player's stars") {
  // This reply has a match id but no formation. The service throws rather than start a raid
  // without an opponent.
  answer = [](const Sent&) { return Reply{R"({"Data": {"MatchId": "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10"}})"}; };
  CHECK_THROWS_WITH(Await(app.battleService.StartPvpMatch()),
                    "[Server] matchmaking not return corect pvp match response");
  // One reply serves both calls, each reading its own part: the start takes the formation, the
  // submit takes the stars, which are also copied into the app.
  answer = [](const Sent&) { return Reply{R"({"Data": {"defenderFormation": {"CastleLevel": 4}, "Star": 62}})"}; };
  CHECK(Await(app.battleService.StartPvpMatch())->playerFormation->castleLevel == 4);
  CHECK(Await(app.battleService.SubmitPvpMatch({})).data->star == 62);
  CHECK(app.star == 62);
  app.isLoggedIn = false;
  // Drops the requests made so far, so the empty record below proves that a submit without a
  // sign-in sends nothing.
  TakeSent();
  CHECK(!Await(app.battleService.SubmitPveMatch({})));
  CHECK(TakeSent().empty());
}

TEST_CASE_FIXTURE(ServicesTest, "the log of defences is asked for once, until it changes; a failure is not kept") {
  // Counts the records that the caller gets, whether they were fetched or kept from before;
  // TakeSent tells the two apart.
  auto count = [&] { return Await(app.battleService.GetLatestDefensePvpRecords()).size(); };
  answer = [](const Sent&) { return Reply{"", 400}; };
  CHECK(count() == 0);
  // The claim route gets the default body, and other routes get a list with one record.
  answer = [](const Sent& sent) {
    return Reply{sent.path.ends_with("claimed") ? Reply().body : R"({"Data": [{"Status": 1}]})"};
  };
  CHECK(count() == 1);
  CHECK(count() == 1);
  // Three counts made two requests: the failed one, and the one that brought the record. The third
  // was answered from the kept log. Had the failure been kept, the second count would have given
  // 0.
  CHECK(TakeSent().size() == 2);
  // Claiming throws the kept log away, so the next count fetches again. The two requests are the
  // claim, sent even for an empty list, and that fetch.
  Await(app.battleService.SetClaimDefenseRewardAsync({}));
  CHECK(count() == 1);
  CHECK(TakeSent().size() == 2);
  // Unlike the call above, an empty list succeeds here without a request; the check for no traffic
  // at the end covers this line too.
  CHECK(Await(app.battleService.ClaimedDefenderCollectedSould({})));
  // The log is still kept at this point, but signed out the count must be 0, with no request made.
  app.isLoggedIn = false;
  CHECK(count() == 0);
  CHECK(TakeSent().empty());
}

TEST_CASE_FIXTURE(ServicesTest, "milestones of the battle pass rise, and are claimed once for each track") {
  // The milestones arrive out of order, and 2 comes twice. They must be handed out ascending, both
  // entries for 2 kept, with trophy 1 before trophy 2. A missing RequiredTrophy reads as 0.
  answer = [](const Sent&) {
    return Reply{R"({"Data": {"Milestones": [{"Milestone": 3}, {"Milestone": 2, "RequiredTrophy": 1},
                 {"Milestone": 2, "RequiredTrophy": 2}, {"Milestone": 1}]}})"};
  };
  const auto season = Await(app.battlePassService.GetActiveBattlePass());
  std::string order;
  for (const auto& one : season.data->milestones)
    order += std::to_string(one.milestone) + "/" + std::to_string(one.requiredTrophy) + " ";
  CHECK(order == "1/0 2/1 2/2 3/0 ");
  // A reply without an error but also without a season doesn't count as success.
  answer = [](const Sent&) { return Reply{R"({"Data": null})"}; };
  CHECK(!Await(app.battlePassService.GetActiveBattlePass()).Succeeded());

  auto claim = [&] { return Await(app.battlePassService.ClaimClaimedAdventureProgressionLevels({2, 5, 5}, true)); };
  // There is no participant yet, so there is nowhere to note a claim, and the call throws.
  CHECK_THROWS(claim());
  // Milestone 2 starts with just its premium reward claimed. The claim then sets Freemium on that
  // entry and leaves Premium alone, and adds 5 once although it was passed twice.
  app.extendPlayerProfile.battlePassParticipant.emplace().milestones = {{{}, 2, false, true}};
  CHECK(claim());
  CHECK(ToJson(app.extendPlayerProfile.battlePassParticipant->milestones) ==
        R"([{"Milestone":2,"Freemium":true,"Premium":true},{"Milestone":5,"Freemium":true,"Premium":false}])");
}

TEST_CASE_FIXTURE(ServicesTest, "progress in the battle pass that did not arrive is sent again") {
  // Without a participant there is nothing to send, so no request may start.
  app.battlePassService.SyncBattlePass(std::nullopt);
  CHECK(RequestsUnderWay() == 0);
  // After status 200 the tag must be absent. After 400 it must be set, as that is what makes the
  // progress due for another upload.
  for (int status : {200, 400}) {
    answer = [&](const Sent&) { return Reply{"{}", status}; };
    app.battlePassService.SyncBattlePass(BattlePassParticipantDto());
    FinishRequests();
    CHECK(app.SyncTags().Contains(ProfileSyncTag::BattlePass) == (status == 400));
  }
}

TEST_CASE_FIXTURE(ServicesTest, "a building is paid for and the player's in one stretch, or neither") {
  NewNode("services")->Add<ServiceContainer>();
  auto map = std::make_shared<MapDataManagementService>();
  // The purchase reaches the map through this instance, so it has to be in place before the first
  // reply that adds a building.
  ServiceContainer::instance->mapService = map;
  app.profile->buildings = {{{}, 1, 6, {}, ModuleType::Castle, true}};
  int paid = 0;
  bool canPay = false;
  // Stands in for the payment: `canPay && ++paid` counts just the payments that go through, so a
  // refused one leaves `paid` alone.
  const auto buy = [&] { return app.shopService.PurchaseBuildingAsync(6, [&] { return canPay && ++paid; }); };
  // No data, an empty list, and a list with just the building already owned under id 1: none of
  // them brings anything new. Payment would be possible, yet it must not be taken; the check of
  // `paid` further down covers these rounds too.
  for (const char* nothing : {R"({"Data": null})", R"({"Data": []})", R"({"Data": [{"Id": 1, "BuildingId": 6}]})"}) {
    canPay = true;
    answer = [&](const Sent&) { return Reply{nothing}; };
    CHECK(!Await(buy()));
  }
  // Id 1 is in the profile already, here with a different BuildingId, so id 2 is the one new
  // building in this reply.
  answer = [](const Sent&) {
    return Reply{R"({"Data": [{"Id": 1, "BuildingId": 7, "Active": true}, {"Id": 2, "BuildingId": 6}]})"};
  };
  canPay = false;  // it was spent meanwhile
  CHECK(!Await(buy()));
  CHECK(paid == 0);
  CHECK(app.profile->buildings.size() == 1);

  canPay = true;
  CHECK(Await(buy()));
  CHECK(paid == 1);
  REQUIRE(app.profile->buildings.size() == 2);
  CHECK(app.profile->buildings[0].buildingId == 6);  // the player's own is newer
  CHECK(app.profile->buildings[1].id == 2);
  CHECK(map->GetListOwnedBuildings()->size() == 2);

  // The purchase is started, but awaited after the player has changed. With the list cleared,
  // buildings 1 and 2 would both look new to player 8, so it is the changed id that must stop both
  // the payment and the delivery.
  Task<bool> late = buy();
  app.id = "8";  // somebody else, without any
  app.profile->buildings.clear();
  CHECK(!Await(std::move(late)));
  CHECK(app.profile->buildings.empty());
  CHECK(paid == 1);
}

TEST_CASE_FIXTURE(ServicesTest, "notices come one at a time, the player's own first") {
  NoticeBoardService& board = app.noticeBoardService;
  CHECK(!board.AnyNotice());
  // The global notice is set first on purpose: the order of claims must come from the service, not
  // from the order of filling.
  board.globalNoticeBoards = {{{}, 4}};
  board.playerNoticeBoards = {{{}, 1}, {{}, 2}};
  std::string claimed;
  // An empty result ends the loop once both lists have run dry.
  while (auto notice = board.DequeueNoticeBoard()) {
    CHECK(Await(board.ClaimNotice(notice)));
    // The shared start of the route is cut off, which leaves "player" or "global" and the body.
    // LastSent also makes sure that each notice was claimed with exactly one request.
    claimed += LastSent().substr(std::strlen("POST api/v1/game/notice-board/claim-")) + " ";
  }
  CHECK(claimed ==
        R"(player {"PlayerNoticeBoardId":1} player {"PlayerNoticeBoardId":2} global {"GlobalNoticeBoardId":4} )");
  // Having no notice to claim counts as success.
  CHECK(Await(board.ClaimNotice(std::nullopt)));
  // Status 400 is an answer, so the claim is settled and isn't noted. Status 0 means that none
  // came and the outcome is open, so the claim is noted as unpaid. The refusal has to be tried
  // first, because both use the same claim and the second try leaves its note behind.
  answer = [](const Sent&) { return Reply{"", 400}; };
  CHECK(!Await(board.ClaimNotice(NoticeBoardViewModel())));
  CHECK(!UnpaidClaims::IsNoted(NoticeBoardViewModel().Claim()));
  answer = [](const Sent&) { return Reply{"", 0}; };
  CHECK(!Await(board.ClaimNotice(NoticeBoardViewModel())));
  CHECK(UnpaidClaims::IsNoted(NoticeBoardViewModel().Claim()));
}

TEST_CASE("the shop's packs are those over the whole width, then the groups") {
  // The names spell the expected order: the full-width pack a, then b and c of the first group,
  // then d of the second. The period "7.00:00:00" has its days before the dot.
  auto shop = FromJson<GetShopDataResponse>(R"({"ListPackFullSize": [{"Name": "a"}], "ListPackGridGroups": [
      {"Packs": [{"Name": "b"}, {"Name": "c"}], "PeriodDuration": "7.00:00:00"}, {"Packs": [{"Name": "d"}]}]})");
  std::string names;
  for (const ShopPackData& pack : shop.AllPacks()) names += pack.name;
  CHECK(names == "abcd");
  CHECK(shop.listPackGridGroups[0].periodDuration == TimeSpan::FromDays(7));
  // A response without either list must give an empty result, not fail.
  CHECK(FromJson<GetShopDataResponse>("{}").AllPacks().empty());
}

TEST_CASE_FIXTURE(ServicesTest, "every version of the game may play") {
  // The answer is yes without asking the backend, which the empty record on the next line
  // confirms.
  CHECK(Await(app.gameConfigServiceProxy.CheckGameVersion()));
  CHECK(TakeSent().empty());
}
