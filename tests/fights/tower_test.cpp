/// Whether the boss tower is worth climbing: squads as strong as a floor expects win most tries, and not all.
#include <doctest/doctest.h>

#include <cmath>

#include "game/battle/battle_controller.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/fights/mode_runs.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

constexpr int floors = 40, firstChapter = 9, highestChapter = 29;  // that they are made for, as the home screen counts
constexpr int opensIn = 11;

// It has an entry of its own in CMakeLists.txt.
TEST_CASE("tower: by equals" * doctest::skip()) {
  int won = 0, all = 0;
  for (int floor = 1; floor <= floors; floor += FewOrMany(19, 1)) {
    const float share = float(floor - 1) / (floors - 1);
    const int chapter = firstChapter + int(std::lround(share * (highestChapter - firstChapter)));
    Testbed game("--player chapter-" + std::to_string(std::max(chapter, opensIn)) + "-at-100 --size 54x96 --seed 1");
    game.Do("frame-rate 20\nwait Heroes 60\npass 1\nplays mortal first\nplays gives-up");
    EnterLevel(game, "tower", floor);
    game.Do("await fight 60\nfight battle 900");
    ++all, won += !BattleController::IsGameOver();
  }
  MESSAGE(won, " of ", all, " floors won");
  if (all < floors) return;  // they came to an end
  CHECK(won * 2 >= all);
  CHECK(won * 5 <= all * 4);
}
