/*
 * Plays the adventure log through its screens: the scrolling route, the paged version, and the
 * ways into it from home and from the heroes. A fixture swaps the level rewards for gems, so that
 * a change in the gem balance tells which level paid. Tests reach a chapter, open the scene, let
 * time pass for the animations, press nodes by name and then read tile states, balances or the
 * visible page. Time matters, since tiles change state only some moments after opening.
 */
#include "game/progression/adventure/ui_adventure_log_manager.h"

#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/carousel.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/economy/reward_manager.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/home/home_ui.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/adventure/adventure_log_manager.h"
#include "game/progression/adventure/ui_adventure_log_manager_v2.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

/// Each level pays as many gems as its number says.
struct WithLog : AtHome {
  explicit WithLog(int chapter) : AtHome(chapter) {
    for (AdventureLogLevelData& level : Levels()) {
      level.listReward = {{{}, int(CurrencyType::Gem), level.level}};
      // Without features the tiles show nothing but the gems; the test about the island needs the
      // real features and therefore starts from AtHome instead.
      level.featureEnables.clear();
    }
  }
  static std::vector<AdventureLogLevelData>& Levels() {
    return ServiceContainer::instance->adventureLogData->adventureLogLevelData;
  }
  static void Reach(int chapter) { Qov::QovApp::Instance().profile->UpdateRpg(chapter, 0); }
  static int Gems() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem); }
  // Stops after 0.1 seconds, early enough to see the tiles before they open. Tests that want the
  // settled state pass more time themselves.
  void Open(const char* scene = SceneName::AdventureLogScene) {
    HomeUI::Instance()->HideContent();
    HomeUI::OpenOver(scene).Forget();
    Pass(0.1f);
  }
  void Close() {
    Press("Close");
    Pass(0.5f);
    CHECK(!UIAdventureLogManager::Instantiated());
  }
  /// Locked, New or Claimed.
  static std::string StateOf(int level) {
    // The first active mark wins in this order, and a tile with none of them gives an empty
    // string, which fails every comparison in these tests.
    for (const char* tag : {"Lock", "New", "Claimed"})
      if (Inside("Level " + std::to_string(level), tag).ActiveSelf()) return tag;
    return "";
  }
};

}  // namespace

TEST_CASE("what was passed since the last visit comes up locked, and opens when the way has grown") {
  DataFolder device;
  WithLog home(3);
  home.Open();
  home.Pass(2);
  CHECK(home.StateOf(3) == "New");
  CHECK(home.StateOf(4) == "Lock");
  // The bar's settled value at chapter 3, from which the next visit has to start.
  const float before = FindNode("Route")->Get<Bar>()->Value();
  home.Close();

  home.Reach(5);
  home.Open();
  CHECK(FindNode("Route")->Get<Bar>()->Value() == doctest::Approx(before).epsilon(0.01));
  for (int level : {4, 5}) CHECK(home.StateOf(level) == "Lock");
  CHECK(home.StateOf(3) == "New");
  home.Pass(1.2f);
  // After 1.2 more seconds the bar must have gone beyond 1.4 times its old value, and the levels 4
  // and 5 have opened with it.
  CHECK(FindNode("Route")->Get<Bar>()->Value() > before * 1.4f);
  for (int level : {4, 5}) CHECK(home.StateOf(level) == "New");
  CHECK(home.StateOf(6) == "Lock");
}

TEST_CASE("a level pays once, however often it is tapped, and not when another device was faster") {
  DataFolder device;
  WithLog home(3);
  home.Open();
  home.Pass(2);
  const int gems = home.Gems();
  // Level 2 pays 2 gems, so three taps must add 2 and not 6.
  for (int i = 0; i < 3; ++i) Press("Level 2");
  home.Pass(0.5f);
  CHECK(home.Gems() == gems + 2);
  Press("Level 4");
  // The claim is slipped into the profile while the screen is open and the tile still looks new.
  // The tap must check the profile again: it pays nothing and only turns the tile to "Claimed".
  // Level 4 lies beyond chapter 3 and pays nothing either.
  Qov::QovApp::Instance().profile->claimedAdventureProgressionLevels.push_back(3);
  Press("Level 3");
  home.Pass(0.5f);
  CHECK(home.Gems() == gems + 2);
  CHECK(home.StateOf(3) == "Claimed");
}

TEST_CASE("a hero who is claimed is the player's, and steps before them") {
  DataFolder device;
  WithLog home(3);
  home.Levels()[0].listReward = {{ItemCategory::Character, 10, 1}};
  home.Levels()[0].unlockChapter = 0;  // open from the start
  home.Open();
  home.Pass(2);
  Press("Level 1");
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(10));
  CHECK(RewardManager::Instance()->CheckUnlockHero());
}

TEST_CASE("\"Unlock\" leads to a hero who waits in the log, and to the shop for any other") {
  DataFolder device;
  WithLog home(12);
  home.Levels()[2].listReward = {{ItemCategory::Character, 10, 1}};
  // Index 14 is level 15, out of reach at chapter 12, so hero 11 can't be waiting in the log. Hero
  // 10 sits at index 2, which is level 3 and reached.
  home.Levels()[14].listReward = {{ItemCategory::Character, 11, 1}};  // not yet
  auto unlock = [&](int hero) {
    Press("Heroes");
    home.Pass(0.5f);
    HeroManagementUI::instance->OnClickedDetailButton(hero);
    home.Pass(0.5f);
    Press("Unlock");
    home.Pass(2);
  };
  unlock(11);
  CHECK(FindNode("ShopPanel"));
  unlock(10);
  CHECK(Inside("Level 3", "Page").IsActive());  // in sight
  CHECK(!Inside("Level 11", "Page").IsActive());
  Press("Level 3");
  home.Pass(0.5f);
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(10));
  // No level gives hero 0, and 0 is the answer for "none".
  CHECK(AdventureLogManager::LevelWithHero(0) == 0);
}

TEST_CASE("the log tells of the island when it is there, and what belongs to it has no padlock from then on") {
  DataFolder device;
  const int opens = Qov::RemoteConfigData().levelRpgUnlockWorldMap;
  // The last chapter without the island and the first one with it, to catch a padlock that opens
  // one chapter early or late.
  for (const int chapter : {opens - 1, opens}) {
    CAPTURE(chapter);
    AtHome home(chapter);
    HomeUI::OpenOver(SceneName::AdventureLogScene).Forget();
    home.Pass(2);
    int told = 0;
    for (const AdventureLogLevelData& level : WithLog::Levels())
      for (const std::string& feature : level.featureEnables) {
        CAPTURE(feature);
        CHECK(level.UnlockIndex().chapter >= opens);
        const Node& tile = Inside("Level " + std::to_string(level.level), "reward_tile(Clone)");
        CHECK(tile.FindChild("Lock")->ActiveSelf() == (chapter < opens));
        ++told;
      }
    // Guards against an empty loop: without features the checks above would pass unseen.
    CHECK(told == 4);
  }
}

TEST_CASE("the pages open at the first level that has something left, and turn after a claim") {
  DataFolder device;
  WithLog home(3);
  for (int level : {1, 2}) AdventureLogManager::ClaimReward(level).Forget();
  home.Open("adventure_pages");
  home.Pass(0.5f);
  const Carousel& book = *FindNode("Book")->Get<Carousel>();
  // Pages count from 0, so 2 is the page of level 3, the first one unclaimed.
  CHECK(book.Current() == 2);
  CHECK(FindNode("Claim")->IsActive());
  const int gems = home.Gems();
  // Both clicks come before any time passes, and level 3 still pays its 3 gems just once.
  for (int i = 0; i < 2; ++i) UIAdventureLogManagerV2::instance->OnClickClaimBtn();
  home.Pass(2);
  CHECK(home.Gems() == gems + 3);
  Press("Collect");
  home.Pass(1.5f);
  // The book has turned to level 4, which chapter 3 doesn't reach, hence no claim button.
  CHECK(book.Current() == 3);
  CHECK(!FindNode("Claim"));
}
