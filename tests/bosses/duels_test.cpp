/// Whether a boss can be read: who leaves the places that it marks mostly wins, who stands still mostly loses.
#include <doctest/doctest.h>

#include "tests/drivers/few_or_many.h"
#include "tests/drivers/fights/duels.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

constexpr int heroLevel = 14;  // without gear and cards, as strong as those who come so far

// Fights all its duels in one game, with the hero playing in the same manner throughout, and
// returns how many he won. Each duel adds a line to the diary, which shows what hurt him when a
// check fails.
static int Wins(const std::string& boss, const std::string& manner, int tries, std::string& diary) {
  int wins = 0;
  Testbed game("--scene hero_range --size 54x96");
  game.Do("frame-rate 20\nplays mortal first\nplays " + manner);
  for (int i = 0; i < tries; ++i) {
    const Duel duel = Duel::Fight(game, boss, heroLevel);
    wins += duel.isWon;
    diary += manner + (duel.isWon ? ": won after " : ": lost after ") + std::to_string(duel.seconds) + " s, boss at " +
             std::to_string(duel.bossHealthLeft) + " %; hurt by" + duel.hurtBy + "\n";
  }
  return wins;
}

// Lets the same number of duels be fought in both manners and compares the wins. The diary of both
// is shown only if a check fails.
static void Meet(const std::string& boss) {
  const int tries = FewOrMany(1, 20);
  std::string diary;
  const int walking = Wins(boss, "walking", tries, diary);
  // One duel says nothing about odds, so the short run asks only that it ends, whoever wins.
  if (tries == 1) return;  // it came to an end
  const int standing = Wins(boss, "standing", tries, diary);
  INFO(diary);
  MESSAGE(boss, ": ", walking, " of ", tries, " won by leaving what is marked, ", standing, " by standing still");
  // Whole numbers instead of shares: at least three quarters must be won by walking and at most
  // one quarter by standing. Of 20 duels that is 15 or more and 5 or fewer.
  CHECK(walking * 4 >= tries * 3);
  CHECK(standing * 4 <= tries);
}

// Each becomes an entry of its own.
TEST_CASE("duels: chopping_bone_boss" * doctest::skip()) { Meet("chopping_bone_boss"); }
// The skip decorator keeps the duels out of an ordinary run of doctest; they are fought only when
// skipping is switched off.
TEST_CASE("duels: sand_blader_boss" * doctest::skip()) { Meet("sand_blader_boss"); }
TEST_CASE("duels: sand_blader_mega" * doctest::skip()) { Meet("sand_blader_mega"); }
TEST_CASE("duels: rhino_boss" * doctest::skip()) { Meet("rhino_boss"); }
TEST_CASE("duels: dancing_bone_boss" * doctest::skip()) { Meet("dancing_bone_boss"); }
TEST_CASE("duels: assassin_boss" * doctest::skip()) { Meet("assassin_boss"); }
TEST_CASE("duels: shaman_boss" * doctest::skip()) { Meet("shaman_boss"); }
TEST_CASE("duels: shaman_mega" * doctest::skip()) { Meet("shaman_mega"); }
TEST_CASE("duels: lich_boss" * doctest::skip()) { Meet("lich_boss"); }
TEST_CASE("duels: harpy_boss" * doctest::skip()) { Meet("harpy_boss"); }
TEST_CASE("duels: griffin" * doctest::skip()) { Meet("griffin"); }
TEST_CASE("duels: sandworm_boss" * doctest::skip()) { Meet("sandworm_boss"); }
TEST_CASE("duels: kabone" * doctest::skip()) { Meet("kabone"); }
TEST_CASE("duels: cross_bone_boss" * doctest::skip()) { Meet("cross_bone_boss"); }
