/*
 * Checks what a season of 28 days leaves behind when it ends, and which clock the backend
 * believes. The tests give stars, then let time go by with PassTime or set the clock with
 * TurnClock, at times around a Kill and Start, and read season, standing and letters through the
 * phones. A jump of the clock counts after some minutes, which is why several tests wait six
 * minutes before they look.
 */
#include "server/raids/league.h"

#include "server/content/content.h"
#include "tests/server/earlier_store.h"
#include "tests/server/neighbours.h"

using namespace Server;

namespace {

struct League : Neighbours {
  void GiveStars(Phone& phone, int stars) {
    const int64_t player = Standing(phone)["PlayerId"].Integer();
    backend.ActAs(player, [&](Call& call) { SetStars(call, player, stars); });
  }
  // Signs both phones in again after the jump, so later calls carry new access tokens. The id of
  // the season that ends must be read before this.
  void EndSeason(int count = 1) {
    backend.PassTime(TimeSpan::FromDays(28 * count));
    SignIn();
  }
  static int64_t Season(Phone& phone) { return phone.Get("api/v1/game/leagues/active")["Id"].Integer(); }
  // Adds up repeated entries of a currency and gives 0 when there is none.
  static int64_t Amount(const Value& rewards, int currency) {
    int64_t amount = 0;
    for (const Value& one : rewards.Items())
      if (one["id"].Integer() == currency) amount += one["amount"].Integer();
    return amount;
  }
};

constexpr auto minutes = [](double count) { return TimeSpan::FromMinutes(count); };

}  // namespace

TEST_CASE_FIXTURE(League, "a season that has ended still pays what was reached, once, on whichever phone") {
  GiveStars(ada, 700);
  int seasonsAway = 1;
  SUBCASE("to whoever comes soon") {}
  SUBCASE("to whoever was away for long") { seasonsAway = 4; }
  // Ranks 1 and 2 are claimed while the season runs, so the letter must hold the total without
  // them: 14,300 - 700 = 13,600 of currency 1 and 140 - 20 = 120 of currency 2.
  ada.Post("api/v1/game/leagues/claims", Value::Table{{"LeagueSeasonId", Season(ada)}, {"Ranks", Value::List{1, 2}}});
  EndSeason(seasonsAway);
  Phone other(backend, "device 1");
  const Value letters = Letters(ada);
  REQUIRE(letters.Size() == 1);
  CHECK(letters == Letters(other));
  CHECK(Amount(letters[0]["Rewards"], 1) == 14'300 - 700);
  CHECK(Amount(letters[0]["Rewards"], 2) == 140 - 20);
  CHECK(Standing(ada)["Star"].Integer() == 50);
  CHECK(Letters(bo).Size() == 0);  // has won nothing

  const Value claim = Value::Table{{"PlayerNoticeBoardId", letters[0]["Id"]}};
  CHECK(ada.Post("api/v1/game/notice-board/claim-player", claim).IsTable());
  // The letter was paid to the first phone, so the second, which is the same player, gets null.
  CHECK(other.Post("api/v1/game/notice-board/claim-player", claim).IsNull());
  EndSeason();
  CHECK(Letters(ada).Size() == 0);
}

TEST_CASE_FIXTURE(League, "a phone is told what it had claimed when the season ended: the answer may have been lost") {
  GiveStars(ada, 100);
  const int64_t season = Season(ada);
  ada.Post("api/v1/game/leagues/claims", Value::Table{{"LeagueSeasonId", season}, {"Ranks", Value::List{2}}});
  auto claimed = [&] { return ada.Get("api/v1/game/leagues/active/self")["ClaimedBefore"]; };
  CHECK(claimed().Size() == 0);
  EndSeason();
  // Told just for the season that ended last: empty while it runs, rank 2 after its end, empty
  // again one season later.
  CHECK(claimed() == Value::List{Value::Table{{"LeagueSeasonId", season}, {"Rank", 2}}});
  EndSeason();
  CHECK(claimed().Size() == 0);
}

TEST_CASE_FIXTURE(League, "a clock that is off for a moment ends nothing") {
  GiveStars(ada, 700);
  const int64_t season = Season(ada);
  const Value pass = ada.Get("api/v1/game/battle-passes/active")["Id"];
  auto restart = [&] {
    backend.Kill();
    REQUIRE(backend.Start());
  };
  for (const bool isBetweenRuns : {false, true})
    for (const double days : {400.0, -400.0}) {
      CAPTURE(isBetweenRuns);
      CAPTURE(days);
      // 400 days are more than 14 seasons, forwards or backwards, yet the two minutes below are
      // too short for the jump to count.
      backend.TurnClock(TimeSpan::FromDays(days));
      if (isBetweenRuns) restart();
      backend.PassTime(minutes(2));
      Phone newcomer(backend, "newcomer");
      CHECK(Season(newcomer) == season);
      CHECK(Season(ada) == season);  // nobody was signed out
      CHECK(Standing(ada)["Star"].Integer() == 700);
      CHECK(ada.Get("api/v1/game/battle-passes/active")["Id"] == pass);
      backend.TurnClock(TimeSpan::FromDays(-days));
      if (isBetweenRuns) restart();
      CHECK(Standing(ada)["Star"].Integer() == 700);
      CHECK(!newcomer.Profile().IsNull());
    }
}

TEST_CASE_FIXTURE(League, "a clock that stands where it is counts after some minutes, and a season never comes back") {
  GiveStars(ada, 700);
  const int64_t season = Season(ada);
  backend.TurnClock(TimeSpan::FromDays(28));
  CHECK(Season(ada) == season);
  backend.PassTime(minutes(6));
  SignIn();
  CHECK(Season(ada) == season + 1);
  CHECK(Standing(ada)["Star"].Integer() == 50);
  GiveStars(ada, 120);
  // Back by a whole season and left there for six minutes: the season number stays, and so do the
  // 120 stars.
  backend.TurnClock(TimeSpan::FromDays(-28));
  backend.PassTime(minutes(6));
  SignIn();
  CHECK(Season(ada) == season + 1);
  CHECK(Standing(ada)["Star"].Integer() == 120);
}

TEST_CASE_FIXTURE(League,
                  "a season that ends between two runs has ended, as long as the machine and its clock went on") {
  const int64_t season = Season(ada);
  // The backend runs for six minutes and answers once before it is killed; the 28 days then pass
  // while it is down.
  backend.PassTime(minutes(6));
  Season(ada);
  backend.Kill();
  backend.PassTime(TimeSpan::FromDays(28));
  REQUIRE(backend.Start());
  SignIn();
  CHECK(Season(ada) == season + 1);
}

TEST_CASE_FIXTURE(League, "a store from when a season ended for all at once pays what it still knows") {
  GiveStars(ada, 700);
  backend.Kill();
  MakeEarlier(Files::Persistent() + "/backend");
  bool isOver = false;
  SUBCASE("in its season") {}
  SUBCASE("in the next one") { isOver = true; }
  if (isOver) backend.PassTime(TimeSpan::FromDays(28));
  REQUIRE(backend.Start());
  backend.PassTime(minutes(6));
  SignIn();
  CHECK(Standing(ada)["Star"].Integer() == (isOver ? 50 : 700));
  CHECK(Letters(ada).Size() == isOver);
}
