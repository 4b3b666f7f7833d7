/*
 * Drives the relic screen by pressing its buttons and checks what a roll costs, grants and shows.
 * AmongRelics sets the coin balance and opens the screen; the checks then read coins and relic
 * levels from the live managers and look up nodes by name. Opening goes through the Battle tab
 * first, so calling Open again leaves the relic screen and comes back to it.
 */
#include "game/roguelike/relics/relic_card_canvas.h"

#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

constexpr int firstRelic = 1;
constexpr float longestShow = 8;  // seconds

struct AmongRelics : AtHome {
  RelicDatabase& relics = *RelicDatabase::Instance();

  explicit AmongRelics(int coins) : AtHome(9) {
    // Adds the difference to the present balance, so exactly `coins` remain whatever the home
    // scene began with.
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, coins - Coins(), "", "");
    Open();
  }
  void Open() {
    for (const char* tab : {"Battle", "Relics"}) Press(tab);
    Pass(0.5f);
  }
  int Coins() const { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin); }
  bool Shows(std::string_view name) const { return FindNode(name) && FindNode(name)->IsActive(); }
  // A roll that grants one level raises this sum by one, whether the relic is new or already
  // owned.
  int Levels() const {
    int sum = 0;
    for (const Ref<BaseRelicCard>& card : relics.relicCardDB->relicCards) sum += relics.GetRelicUnlockedLevel(card->id);
    return sum;
  }
};

}  // namespace

TEST_CASE("a roll is paid once and brings one relic, however often it is tapped and whenever the player leaves") {
  DataFolder device;
  AmongRelics game(1'000'000);
  int paid = 0;
  for (int rolled = 1; rolled <= 3; ++rolled) {
    CAPTURE(rolled);
    // Read before the taps, since the price can change with the number of rolls; three taps must
    // then cost it once.
    paid += game.relics.GetRollPrice();
    for (int tap = 0; tap < 3; ++tap) Press("Roll");
    CHECK(game.Coins() == 1'000'000 - paid);
    CHECK(game.Levels() == rolled);
    game.Pass(float(rolled));  // in the middle of the show
    game.Open();
    CHECK(!game.Shows("Show"));
  }
  Press("Roll");
  CHECK(game.Within(longestShow, [&] { return game.Shows("Continue"); }));
  Press("Continue");
  CHECK(game.Within(1, [&] { return !game.Shows("Show"); }));
}

TEST_CASE("nothing is rolled without the coins for it, nor when every relic is at its highest level") {
  DataFolder device;
  AmongRelics game(1);
  Press("Roll");
  CHECK(NotificationController::instance->IsShowing());
  CHECK(game.relics.numRolled == 0);
  NotificationController::instance->Hide();

  // With each card at its maximum no relic is left to roll. The coins added next rule out lack of
  // money as the reason for the refusal.
  for (const Ref<BaseRelicCard>& card : game.relics.relicCardDB->relicCards)
    while (game.relics.GetRelicUnlockedLevel(card->id) < card->maxLevel) card->Unlock();
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, 1'000'000, "", "");
  Press("Roll");
  CHECK(NotificationController::instance->IsShowing());
  CHECK(game.Coins() == 1'000'001);
  game.Open();
  CHECK(game.Shows("Complete"));
  CHECK(!game.Shows("Roll"));
}

TEST_CASE("a new player's first roll is free and brings what it was meant to") {
  DataFolder device;
  AmongRelics game(1);
  PlayerPrefsData::SetFtueStep("Relic", 1);
  game.Open();
  Press("Battle");  // something else has taken the screen
  CHECK(!game.Shows("GuidedButton"));
  game.Open();
  CHECK(FindNode("Price")->Get<Label>()->Text() == "Free");
  Press("GuidedButton");
  CHECK(game.relics.GetRelicUnlockedLevel(firstRelic) == 1);
  CHECK(game.Levels() == 1);
  CHECK(game.Coins() == 1);
  CHECK(PlayerPrefsData::GetFtueStep("Relic") == 3);
  CHECK(FindNode("Price")->Get<Label>()->Text() != "Free");
}
