/*
 * Plays the campaign map in the full game through the commands of Testbed, from the home screen
 * over the map into a battle and back. Outcomes are read from the screen, the wallet and the
 * profile. The player begins with 30 stamina and a battle costs 5, so a wallet of 25 means that
 * exactly one was paid. Chapters count from 0 in the code and from 1 on the screen: Choose(3)
 * picks "Chapter 4".
 */
#include "game/pve/chapter_map/pve_ui_manager.h"

#include <doctest/doctest.h>

#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/service_container.h"
#include "game/economy/stamina_manager.h"
#include "game/pve/pve_data_manager.h"
#include "tests/drivers/testbed.h"

#include <set>

using namespace Varnholt;

namespace {

/// At home, with four chapters won.
struct Voyage {
  Voyage() { game.Do("frame-rate 20\nwait Heroes 60\npass 1"); }
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static Button& StartButton() { return *FindNode("SetSail")->Get<Button>(); }
  // Clicks the button itself, so it doesn't matter where on the map the island lies or whether
  // something covers it.
  static void Choose(int chapter) {
    for (PVEMilestoneUI* island : FindAll<PVEMilestoneUI>())
      if (island->Chapter() == chapter) island->Get<Button>()->Click();
  }
  // The wait at the end lets the ship dock; before that, islands don't react to a choice.
  void OpenMap() { game.Do("tap Map\nwait Cleared 2\npass 3"); }
  // The profile is read once the battle exists, as the start is what writes the chosen place into
  // it.
  void ExpectBattleAt(int chapter, int stage) {
    REQUIRE(game.RunUntil([] { return bool(BattleController::instance); }, 20));
    CHECK(std::pair(Profile().currentRpgLevel, Profile().currentRpgRound) == std::pair(chapter, stage));
  }

  Testbed game{"--player regular --size 54x96"};
};

}  // namespace

TEST_CASE_FIXTURE(Voyage, "once the ship has docked, an open island can be chosen, and its start is paid once") {
  game.Do("tap Map\nwait Cleared 2");
  // The ship is still under way, so this choice is lost and the map stays with Chapter 5.
  Choose(3);
  game.Do("pass 3\nsee Chapter 5");
  CHECK(Preferences::GetInt("ship_complete_chapter4") == 1);
  // With four chapters won, index 4 is the newest open island. Index 5 is closed, and choosing it
  // changes nothing.
  Choose(5);
  game.Do("see Chapter 5");
  Choose(0);
  game.Do("see Chapter 1");
  CHECK(!StartButton().IsInteractable());

  game.Do("tap 4. ...\nsee Chapter 4\ntap Start");
  // A second start and another island, both after the first start was tapped. The battle must
  // still be the one at index 3, and the wallet must show 25 instead of 20.
  StartButton().Click();
  Choose(4);
  ExpectBattleAt(3, 0);
  game.Do("wallet Stamina 25\naudit");
  CHECK(!StaminaManager::Instance()->Pause);

  // That battle never began, and without a stage won there is nothing to go on with: the home screen leads to the
  // newest chapter again, for the price of one battle.
  game.Do("kill\nwait Heroes 60\npass 1\ntap Adventure\nwait Cleared 2\nnot Start");
  ExpectBattleAt(4, 0);
  game.Do("wallet Stamina 25");
  CHECK(!GameEventManager::Instance()->hasAutoStartPve);  // whoever opens the map next has not asked for that
}

TEST_CASE_FIXTURE(Voyage, "without stamina nothing starts, and there is always a way home") {
  game.Do("tap Adventure\nwait Cleared 2");
  // 30 - 26 leaves 4, one less than a battle costs. The offer of energy appears instead, on the
  // way over the map as well as straight from the home screen, and the 4 stay untouched.
  StaminaManager::Instance()->MinusStamina(26, "", "");
  game.Do("wait Start 6\ntap Start\nwait Energy 2\npass 1\ntap Exit\npass 1\ntap Close\nwait Quests 2\npass 1");
  CHECK(!Find<PVEUIManager>());
  CHECK(MainCamera());
  game.Do("tap Adventure\nwait Energy 2\npass 1\ntap Exit\npass 1\nwallet Stamina 4");

  // At the highest level there is no newer chapter to lead to, and both the map and the home
  // screen have to settle on Chapter 29.
  Profile().SetRpg(ServiceContainer::instance->campaignData->HighestLevel(), 0);
  OpenMap();
  game.Do("see Chapter 29\ntap Close\nwait Quests 2\npass 1\nsee Chapter 29");
}

TEST_CASE_FIXTURE(Voyage, "chapters bring their themes to the map, and have their names in the text table") {
  std::set<int> themes;
  for (const PVELevel& chapter : ServiceContainer::instance->campaignData->levelData) {
    themes.insert(chapter.themeId);
    // A chapter's name stands in the campaign table and in the text table, so a change to one
    // needs the same change in the other.
    CHECK(Localized(chapter.NameKey()) == chapter.name);
  }
  CHECK(themes.size() >= 5);
}

TEST_CASE_FIXTURE(Voyage, "whoever comes home is asked about a run that was broken off") {
  Profile().UpdateCurrentRpg(2, 1);
  // The 17 kills are the mark by which the old run is known again after the restart.
  PVEDataManager::Instance()->SaveData(17, 0, 0, 2, {}, {}, {}, {});
  game.Do("restart\nwait You have a battle in progress... 60\npass 1");
  SUBCASE("going on is free") {
    game.Do("tap Confirm");
    // The battle is at the place of the broken run, not in the newest chapter, and the wallet
    // keeps its 30.
    ExpectBattleAt(2, 1);
    CHECK(PVEDataManager::CurrentData().KillCount == 17);
    game.Do("wallet Stamina 30");
  }
  SUBCASE("a new one has nothing of it") {
    game.Do("tap Cancel\npass 0.5\ntap Adventure");
    // Declining leads to the newest chapter with a fresh run, which is paid for like any other: 30
    // - 5 = 25.
    ExpectBattleAt(4, 0);
    CHECK(PVEDataManager::CurrentData().isNewData);
    game.Do("wallet Stamina 25");
  }
}
