/*
 * Fights or inserts many more raids than the history shows and checks that rows go while totals
 * stay. Count() looks at the whole table in the store, Logged() at the raids that a defender is
 * shown. The second test does so with a store that was turned into an earlier one while the
 * backend was stopped.
 */
#include "server/raids/old_raids.h"

#include "tests/drivers/few_or_many.h"
#include "tests/server/earlier_store.h"
#include "tests/server/neighbours.h"

using namespace Server;

namespace {

struct Veterans : Neighbours {
  int64_t Count() {
    int64_t count = 0;
    backend.ActAs(0, [&](Call& call) { count = *call.data.Number("SELECT count(*) FROM raids"); });
    return count;
  }
  static size_t Logged(Phone& phone) { return phone.Get("api/v3/game/battle/pvp/history/defense").Size(); }
};

}  // namespace

TEST_CASE_FIXTURE(Veterans, "what no screen shows any more is forgotten, and counts all the same") {
  const int raids = FewOrMany(150, 1000);
  Value first;
  for (int raid = 0; raid < raids; ++raid) {
    const Value match = Start(ada, "Bo");
    Submit(ada, match, won);
    if (raid == 0) first = match;
  }
  CHECK(Count() < 70);
  CHECK(Logged(bo) == 30);
  CHECK(ada.Get("api/v1/game/battle/pvp/history/attack").Size() == 30);
  CHECK(Standing(ada)["SuccessfulAttack"].Integer() == raids);
  // The row of the first raid may be gone by now; sending its result again must not count as
  // another win.
  CHECK(Submit(ada, first, won).IsNull());
  CHECK(ada.status == 400);

  for (int raid = 0; raid < 100; ++raid) Submit(ada, Start(ada, "Bo"), lost);
  CHECK(Standing(bo)["SuccessfulDefense"].Integer() == 100);
  CHECK(Count() >= 100);  // until Bo has been paid for them
}

TEST_CASE_FIXTURE(Veterans, "a store in which every raid was kept is brought over while players are there") {
  constexpr int raids = 3000;
  backend.ActAs(0, [](Call& call) {
    // Attacker and defender are the two lowest ids that aren't islanders, meant to be Ada and Bo.
    // The 3000 is written out here too and must match raids.
    call.data.Run(R"(INSERT INTO raids(id, attacker, defender, status, report)
      WITH RECURSIVE number(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM number WHERE n < 3000)
      SELECT 'old ' || n, (SELECT id FROM players WHERE is_islander = 0 ORDER BY id LIMIT 1),
        (SELECT id FROM players WHERE is_islander = 0 ORDER BY id LIMIT 1 OFFSET 1), 1, '{}' FROM number)");
  });
  backend.Kill();
  MakeEarlier(Files::Persistent() + "/backend");
  REQUIRE(backend.Start());
  CHECK(Standing(ada)["SuccessfulAttack"].Integer() == raids);
  Submit(ada, Start(ada, "Bo"), won);
  CHECK(Standing(ada)["SuccessfulAttack"].Integer() == raids + 1);
  CHECK(Logged(bo) == 30);
  // The clearing goes on while the backend serves, so this waits for it; the standing above had to
  // be right at once.
  CHECK(ComesTrue([&] { return Count() <= 70; }));
  CHECK(Logged(bo) == 30);
}
