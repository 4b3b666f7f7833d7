/*
 * Plays the league's managers and screens against a small season whose backend is the Answer
 * method. The League fixture builds the managers, Stand writes the player's stars and unclaimed
 * ranks into the reply, Open loads the scene and waits until it shows, and CountSent tells how
 * many requests went out since the record was last taken. Tests switch isAway and refusesClaims
 * between steps; Answer reads them at each request, so a change holds from the next one on. What
 * was paid is read from the wallet through Coins.
 */
#include "engine/assets/text_asset.h"
#include "engine/graphics/window.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/pvp/data_league_manager.h"
#include "game/pvp/league/data_leaderboard_attack_power_manager.h"
#include "game/pvp/league/my_player_league.h"
#include "game/pvp/league/player_board.h"
#include "game/pvp/league/top_player_league_manager.h"
#include "tests/backend/test_backend.h"

using namespace Qov;
using enum GameLeagueRank;

namespace {

constexpr int longestOpening = 2000;  // frames

bool Shows(const char* name) { return FindNode(name) && FindNode(name)->IsActive(); }
std::string TextOf(const char* name) { return FindNode(name)->GetInChildren<Label>()->Text(); }

/// A season in which each rank takes 50 stars more and pays 100 coins, and a player who stands in it.
struct League : TestBackend {
  League() {
    Window::Resize({1080, 1920});
    app.profile = std::make_shared<VnUserProfile>();
    app.profile->nickName = "Ada";
    Node* managers = NewNode("managers");
    // Kept inactive until the whole set is in place, so that none starts before the others exist.
    managers->SetActive(false);
    managers->Add<LocalizationManager>()->localizedTextData = &GetAsset<TextAsset>("localization");
    managers->Add<ChestDataManager>();
    managers->Add<CurrencyManager>();
    managers->Add<HeroCollectionManager>();
    managers->Add<ServiceContainer>();
    managers->Add<SoundManager>();
    managers->Add<AddressableSceneManager>();
    managers->Add<DataLeagueManager>();
    managers->SetActive(true);
    Copy(GetAsset<Node>("core/pictures"));
    Frame();

    season.id = 3;
    season.endedAt = DateTime::UtcNow() + TimeSpan::FromDays(2);
    // Rank n covers 50n to 50n + 50 stars: Unranked starts at 0, Wood at 50, and the last one,
    // Legend1, at 1400.
    for (int rank = 0; rank <= int(Legend1); ++rank)
      season.ranks.push_back({{}, GameLeagueRank(rank), rank * 50, rank * 50 + 50, {{ItemCategory::Currency, 1, 100}}});
    answer = [this](const Sent& sent) { return Answer(sent); };
  }

  void Stand(int stars, std::vector<GameLeagueRank> unclaimed) {
    CurrentLeagueParticipantViewModel& own = standing.currentPlayer.emplace();
    own.playerId = 7, own.star = stars, own.rank = 2;
    for (GameLeagueRank rank : unclaimed) own.participantRanks.push_back({{}, rank, {}});
    // Comes last because it copies the own entry, which has to be complete by then. The other
    // player leads and the own row is second.
    standing.currentPlayerLeaderboard = {{{}, 1, 8, 2, "Bo", 9000, 0, 0, 0.125f}, own};
  }

  Reply Answer(const Sent& sent) const {
    const auto with = [](const auto& data) { return Reply{R"({"Data": )" + ToJson(data) + "}"}; };
    if (sent.path.ends_with("leagues/active")) return isAway ? Reply{"", 400} : with(season);
    if (sent.path.ends_with("leagues/active/self")) return isAway ? Reply{"", 400} : with(standing);
    return Reply{.status = refusesClaims ? 400 : 200};
  }

  int CountSent(std::string_view path) {
    // TakeSent empties the record, so each count starts where the last one ended, and two paths
    // can't be counted over the same stretch.
    return int(std::ranges::count_if(TakeSent(), [&](const Sent& one) { return one.path.ends_with(path); }));
  }
  int Coins() const { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin); }
  void Open() {
    AddressableSceneManager::LoadSceneAddictive(SceneName::LeagueScene);
    for (int frame = 0; frame < longestOpening && !Shows("Season"); ++frame) RunFrameWithNetwork();
    REQUIRE(Shows("Season"));
    FinishRequests();
  }

  LeagueSeasonViewModel season;
  PlayerLeagueResponse standing;
  bool isAway = false, refusesClaims = false;
};

}  // namespace

TEST_CASE_FIXTURE(League, "the league is asked for once a minute, and stands in when it can't be had") {
  DataLeagueManager& league = *DataLeagueManager::Instance();
  isAway = true;
  Await(league.GetDataAsync());
  // A failed request still leaves a table to look ranks up in, but no place and no membership.
  CHECK(league.GetCurrentPlayerTableLeague().rank == -1);
  CHECK(!league.IsUserInLeague());
  CHECK(league.GetPlayerInfoRankTable(450).rank == Bronze1);

  isAway = false;
  Stand(50, {});
  CHECK(CountSent("self") > 0);
  Await(league.GetDataAsync());
  Await(league.GetDataAsync());
  // The first call asks because the failure wasn't kept as an answer; the second is served from
  // what the first brought.
  CHECK(CountSent("self") == 1);
  CHECK(league.IsUserInLeague());
  // A range ends before its upper bound: 49 is still Unranked and 50 is Wood. Stars beyond the
  // last range stay in Legend1.
  const std::pair<int, GameLeagueRank> ranks[] = {{0, Unranked},   {49, Unranked},  {50, Wood},
                                                  {1399, Legend2}, {1400, Legend1}, {90000, Legend1}};
  for (const auto& [stars, rank] : ranks) CHECK(league.GetPlayerInfoRankTable(stars).rank == rank);

  league.LoadData(season, std::nullopt);  // what came with the profile is an answer too
  Await(league.GetDataAsync());
  CHECK(CountSent("self") == 0);
  CHECK(!league.IsUserInLeague());
}

TEST_CASE_FIXTURE(League, "ranks up to the own tier are paid at once, chests once each and only when granted") {
  Stand(750, {Silver1, Gold, Gold3});  // the tier lies between 650 and 850
  Open();
  CHECK(TextOf("Range") == "650-850");
  CHECK(FindNode("Way")->Get<Bar>()->Value() == doctest::Approx(0.52f));
  // Silver1 and Gold are paid at once, 100 each, in a single request; Gold3 waits in a chest.
  CHECK(Coins() == 200);
  CHECK(CountSent("claims") == 1);
  CHECK(TextOf("RankName") == "Silver I");

  refusesClaims = true;
  Node& chest = *FindNode("Chest1");
  chest.Get<Button>()->Click();
  // The chest opens on the tap, before any answer, and a refusal closes it again without coins.
  CHECK(chest.FindChild("Open")->IsActive());
  FinishRequests();
  CHECK(chest.FindChild("Closed")->IsActive());
  CHECK(Coins() == 200);
  CHECK(Qov::UnpaidClaims::OfKind("league").IsEmpty());  // else it would be paid once another phone has claimed it

  refusesClaims = false;
  TakeSent();
  for (int tap = 0; tap < 3; ++tap) chest.Get<Button>()->Click();
  // The claim is still under way when its screen goes, so the payment can't depend on the screen.
  DestroyNow(FindNode("League"));  // the player is faster than the answer
  FinishRequests();
  CHECK(CountSent("claims") == 1);
  CHECK(Coins() == 300);
}

TEST_CASE_FIXTURE(League, "a claim whose answer was lost when the season ended is paid in the next one, once") {
  Stand(50, {Wood});
  standing.claimedBefore = {{{}, 2, Wood3}};
  // Season 2, ranks 2 and 3: Wood3 is rank 2 and stands in claimedBefore, so it is paid; the other
  // isn't confirmed and brings nothing.
  Await(Qov::UnpaidClaims::Note({{"league 2 2", ""}, {"league 2 3", ""}}));  // the second was never heard
  for (int visit = 0; visit < 2; ++visit) {
    Await(DataLeagueManager::Instance()->GetDataAsync());
    FinishRequests();
    CHECK(Coins() == 100);
  }
}

TEST_CASE_FIXTURE(League, "who is not in the league reads what it takes") {
  SUBCASE("once that is known") {
    Stand(12, {});
    Open();
    CHECK(Shows("Condition"));
    CHECK(TextOf("Range") == "0-50");
  }
  SUBCASE("not while the backend can't be asked") {
    isAway = true;
    Open();
    CHECK(!Shows("Condition"));
  }
}

TEST_CASE_FIXTURE(League, "a board shows the signed-in player as this device knows them") {
  Stand(750, {});
  Open();
  CHECK(TextOf("MyPlayer") != "");
  const Node& own = *FindNode("MyPlayer");
  // Stand sets no name on the own entry, so this one comes from the profile.
  CHECK(own.FindChild("PlayerName")->Get<Label>()->Text() == "Ada");
  CHECK(own.FindChild("Second")->IsActive());
  const Node& first = *FindNode("8-Bo");
  // 0.125 is 12.5 %, shown without the half.
  CHECK(first.FindChild("WinRate")->Get<Label>()->Text().ends_with("12%"));
  CHECK(first.FindChild("First")->IsActive());
}

TEST_CASE_FIXTURE(League, "the board of strength is asked for once a minute, and again once the player has grown") {
  DataLeaderboardAttackPowerManager& board = *NewNode("board")->Add<DataLeaderboardAttackPowerManager>();
  for (EventID growth : {EventID::ChangeGear, EventID::UpdateGear, EventID::LevelUpHero, EventID::LimitBreakHero}) {
    Task<std::optional<LeaderboardResponse>> first = board.GetDataAsync(), second = board.GetDataAsync();
    CHECK(Await(std::move(second)));
    CHECK(Await(std::move(first)));
    CHECK(CountSent("attack-power") == 1);
    // Makes the board kept so far out of date; without it the next round would find 0 requests
    // instead of 1.
    EventDispatcher::PostEvent(growth);
  }
}

TEST_CASE_FIXTURE(League, "the own row stays in sight over the season's best players") {
  Stand(750, {});
  Copy(GetAsset<Node>("trials/top_players"));
  Find<TopPlayerLeagueManager>()->InitListRank(standing.currentPlayerLeaderboard, season);
  Frame();
  // The season ends two days after the fixture was built, and a moment of that has already passed.
  CHECK(TextOf("TimeLeft").starts_with("Ends in: 1d 23h"));
  const auto rows = FindNode("Rows")->GetAllInChildren<ItemUIPlayerLeague>();
  REQUIRE(rows.size() == 2);
  MyPlayerLeague& pinned = *Find<MyPlayerLeague>();
  const float place = rows[1]->node->Position().y;
  // The pinned row is held between bottom and top: it lies on its place when that is in sight, on
  // the bottom edge when its place is below, and on the top edge when it is above.
  for (const auto& [top, bottom, seen] : {std::tuple{place + 50, place - 50, place},
                                          {place + 50, place + 20, place + 20},
                                          {place - 30, place - 90, place - 30}}) {
    pinned.SetData("Ada", 2, 750, 0, 1, rows[1], top, bottom);
    Frame();
    CHECK(pinned.node->Position().y == doctest::Approx(seen));
  }
}
