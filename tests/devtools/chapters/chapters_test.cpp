/*
 * Plays the developer menus for chapters in a whole game, started by Testbed and steered by lines
 * of script that tap, wait and look for texts. After each walk the tests read the profile and the
 * run data directly. The first case is one long journey in which each step starts from the
 * position that the step before has left.
 */
#include <doctest/doctest.h>
#include <map>

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/popups/notification_controller.h"
#include "game/devtools/chapters/complete_chapter_shortcut.h"
#include "game/devtools/chapters/data_chapter_cheat_config.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/hand.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;
using Qov::QovApp;

namespace {

// The map sorts by hero id, so the comparison does not depend on the order in the profile.
std::map<int, int> HeroLevels() {
  std::map<int, int> levels;
  for (const PlayerHeroViewModel& hero : QovApp::Instance().profile->heroes) levels[hero.heroId] = hero.level;
  return levels;
}

// Both numbers count from 0: chapter 7 before its first round is {6, 0}.
std::pair<int, int> Position() {
  const VnUserProfile& profile = *QovApp::Instance().profile;
  return {profile.currentRpgLevel, profile.currentRpgRound};
}

}  // namespace

TEST_CASE("a chapter's heroes join in the catalogue's order and reach its level, and the player stands before it") {
  Testbed game("--dev --player regular --size 540x960", [] {
    // Chapter 7 lies within the row's 5 to 8, and gives the 4 heroes and level 20 that are checked
    // below.
    GetAsset<DataChapterCheatConfig>("data_chapter_cheat_config").cheatData = {{5, 8, 4, 20}};
    GetAsset<CompleteChapterShortcut>("complete_chapter_shortcut").data = {{0, "from here"}, {1, "to there", 3, 2}};
  });
  game.Do("wait Heroes 60\npass 2\ntap Opener\npass 0.6\ntap Chapters\ntap 7\ntap Prepare\nwait Chapter 7 30\npass 3");
  // The fourth hero is 10, not 4, because heroes are taken by their place in the catalogue.
  CHECK(HeroLevels() == std::map<int, int>{{1, 20}, {2, 20}, {3, 20}, {10, 20}});
  CHECK(Position() == std::pair(6, 0));

  // No row covers chapter 2, so a message comes up and the player stays where they were.
  game.Do("tap Opener\npass 0.6\ntap Chapters\ntap 2\ntap Prepare\nwait Nhap lai Chapter! 2\ntap OK\npass 1");
  CHECK(Position() == std::pair(6, 0));

  // A run that was kept, and a raid that is about to begin.
  NotificationController::instance->ShowStartMatchMakingWithUser("Lady Quillon");
  game.Do("pass 1");
  PVEDataManager::Instance()->SaveData(17, 0, 0, 2, {}, {}, {}, {"stout_heart_1"});
  game.Do("tap OnBtn\npass 0.6\ntap btnbGame\ntap from here\ntap to there\ntap Go there");
  game.Do("wait Confirm 30\nsee Chapter 3\ntap Confirm\nawait fight 60");
  // The shortcut's 3 and 2 count from 1, so they become chapter 2 and round 1 here.
  CHECK(Position() == std::pair(2, 1));
  // The saved run must not be taken up again: the fight begins without kills.
  CHECK(BattleController::instance->KillCount() == 0);

  // Winning twice moves on by one chapter only, from {2, 1} to {3, 0}.
  for (int twice = 0; twice < 2; ++twice) game.Do("tap OnBtn\npass 0.6\ntap btnbGame\ntap Win chapter\npass 10");
  CHECK(Position() == std::pair(3, 0));
  game.Do("tap OnBtn\npass 0.6\ntap btnbGame\ntap Go there\nwait Chapter 1 30\npass 3\naudit");
  CHECK(Position() == std::pair(0, 0));
  CHECK(PVEDataManager::CurrentData().isNewData);
}

TEST_CASE("a tap where the button was brings the controls back into a clean picture") {
  Testbed game("--dev --player regular --size 540x960");
  game.Do("wait Heroes 60\npass 2");
  // The place is noted while the button can still be found, since the clean picture hides it and
  // the later tap has to go by position.
  const Vec2 button = Hand::PlaceOf("Opener");
  game.Do("tap Opener\npass 0.6\ntap Player\ntap Clean picture\npass 0.6\nnot Start");
  Hand::Tap(game, button);
  game.Do("pass 0.3\nsee Start\nnot Clean picture");
}
