/// Whether the bases that come with the game are worth a raid: who is as strong as their owner wins most of them, and
/// everything that defends one hurts.
#include <doctest/doctest.h>

#include <cmath>
#include <set>

#include "tests/drivers/few_or_many.h"
#include "tests/drivers/fights/raids.h"
#include "tests/drivers/testbed.h"
#include "tests/engine/test_loop.h"
#include "tests/trials/trial_island.h"

using namespace Varnholt;

constexpr int lastChapter = 29, lastCastleLevel = 50;

/// In which a player has a castle like theirs, as the home screen counts.
static std::vector<int> ChaptersOfBases() {
  TestLoop loop;
  std::vector<int> chapters;
  for (const MatchMakingResponse& match : TrialOpponent::Matches())
    chapters.push_back(
        1 + int(std::lround(float((match.playerFormation->castleLevel - 1) * lastChapter) / (lastCastleLevel - 1))));
  return chapters;
}

struct Raids {
  int won = 0, all = 0, seconds = 0;
  std::set<std::string> hurtBy;
  std::string diary;
};

static Raids RaidBases(int chaptersAhead, size_t luck = 0) {
  const std::vector<int> chapters = ChaptersOfBases();
  Raids raids;
  for (size_t i = 0; i < chapters.size(); i += FewOrMany(15, 1)) {
    const int chapter = std::clamp(chapters[i] + chaptersAhead, 1, lastChapter);
    const std::string seed = std::to_string(luck * chapters.size() + i + 1);
    Testbed game("--player chapter-" + std::to_string(chapter) + "-at-100 --size 54x96 --seed " + seed);
    game.Do("frame-rate 20\nwait Heroes 60\nplays mortal first\nplays gives-up");
    const RaidRun run = RaidRun::Play(game, std::to_string(i + 1));
    ++raids.all, raids.won += run.isWon, raids.seconds += run.seconds;
    for (const auto& [name, lives] : run.hurtBy) raids.hurtBy.insert(name);
    raids.diary += run.diary + "\n";
  }
  MESSAGE(raids.diary, raids.won, " of ", raids.all, " won by squads ", chaptersAhead, " chapters ahead");
  return raids;
}

// Each has an entry of its own in CMakeLists.txt.
TEST_CASE("raids: by equals" * doctest::skip()) {
  const Raids raids = RaidBases(0);
  CHECK(raids.all >= 3);
  if (raids.all < 40) return;  // they came to an end
  CHECK(raids.won * 2 >= raids.all);
  CHECK(raids.won * 5 <= raids.all * 4);
  CHECK(raids.seconds / raids.all > 120);
  CHECK(raids.seconds / raids.all < 300);
  // Boulders miss whoever sees them roll, but not their fire.
  std::set<std::string> harmless{
      "archer_tower", "heavy_mortar", "sand_shaman", "turret_flower", "what lies on the ground",
      "land_mine",    "sandworm",     "footman",     "dancing_bone",  "cross_bone",
      "kaboone",      "rhino",        "lich",        "King",          "Griffin",
      "crossbowman",  "bone_soldier", "crab"};
  auto forgetThoseOf = [&](const Raids& some) {
    for (const std::string& kind : some.hurtBy) harmless.erase(kind);
  };
  forgetThoseOf(raids);
  // Three of four raids on bases with worms end before one bites.
  for (size_t luck = 1; luck <= 3 && !harmless.empty(); ++luck) forgetThoseOf(RaidBases(0, luck));
  for (const std::string& kind : harmless) FAIL_CHECK(kind, " hurts nobody");
}
TEST_CASE("raids: by the weaker" * doctest::skip()) {
  const Raids raids = RaidBases(-3);
  CHECK(raids.won * 3 <= raids.all * 2);
}
TEST_CASE("raids: by the stronger" * doctest::skip()) {
  const Raids raids = RaidBases(3);
  CHECK(raids.won * 4 >= raids.all * 3);
}
