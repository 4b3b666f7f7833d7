/// Whether somebody who plays sensibly, and no better, gets on: Arthur alone at level 1 in the first two chapters, and
/// then with what the chapters before have paid. Those from 7 on are measured by tools/measure_road.py.
#include <doctest/doctest.h>

#include "tests/drivers/chapter_run.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

static void WinMostTries(const std::string& chapter) {
  const int tries = FewOrMany(1, 20);
  int wins = 0;
  std::string diaries;
  for (int seed = 1; seed <= tries; ++seed) {
    Testbed game("--player chapter-" + chapter + " --size 54x96 --seed " + std::to_string(seed));
    game.Do("frame-rate 20\nwait Heroes 60\nplays mortal first\nenter battle 60");
    const ChapterRun run = ChapterRun::Play(game);
    wins += run.isWon;
    diaries += run.diary + (run.isWon ? "won\n" : "lost\n");
  }
  INFO(diaries);
  MESSAGE("chapter ", chapter, ": ", wins, " of ", tries, " tries won");
  CHECK(wins * 2 > tries);
}

// Each has an entry of its own in CMakeLists.txt. Chapters count as the home screen counts.
TEST_CASE("mortal runs: chapter 1" * doctest::skip()) { WinMostTries("1"); }
TEST_CASE("mortal runs: chapter 2" * doctest::skip()) { WinMostTries("2"); }
TEST_CASE("mortal runs: chapter 3" * doctest::skip()) { WinMostTries("3"); }
TEST_CASE("mortal runs: chapter 4" * doctest::skip()) { WinMostTries("4"); }
TEST_CASE("mortal runs: chapter 5" * doctest::skip()) { WinMostTries("5"); }
TEST_CASE("mortal runs: chapter 6" * doctest::skip()) { WinMostTries("6"); }
