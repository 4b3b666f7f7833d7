/*
 * Types lines into the developer console the way a keyboard would, and checks the wallet and
 * whether the console stays open. Tab opens it and Return hands in the line. A line that was dealt
 * with closes the console, while one with missing or unreadable arguments to boss, cards or speed
 * leaves it open with its text. The add command is the exception and closes even when it changes
 * nothing.
 */
#include "game/devtools/console/ultimate_cheat_controller.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "game/core/scenes/transition_fx.h"
#include "game/economy/currency_manager.h"
#include "game/economy/stamina_manager.h"
#include "tests/engine/add_with.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

struct Console : AtHome {
  Console() : AtHome(3) { SetDeveloperRun(true); }

  // A frame runs while the key is down and another after it is up, so that the press is noticed
  // and the next strike counts as a new one.
  void Strike(Key key) {
    Keyboard::Press(key);
    Frame();
    Keyboard::Release(key);
    Frame();
  }
  void Enter(const std::string& line) {
    Strike(Key::Tab);
    // Stops the case here if Tab did not open the console, as the typed text would mean nothing
    // then.
    REQUIRE(console.showConsole);
    Keyboard::Type(line);
    Frame();
    Strike(Key::Return);
  }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

  UltimateCheatController& console = AddWith<UltimateCheatController>(*NewNode("Console"), "{}");
};

}  // namespace

TEST_CASE_FIXTURE(Console, "a typed line fills the wallet, and closes the console whatever it says") {
  constexpr int most = std::numeric_limits<int>::max();
  // Amounts are added to a wallet of 1000 and kept between 0 and the largest int: taking
  // 2147483648 leaves 0, and adding 2147483647 stops at the top instead of wrapping round.
  // 99999999999 does not fit an int and is ignored, as are two spaces in a row, an unknown
  // currency and ADD in capitals.
  const struct {
    const char* line;
    CurrencyType type;
    int held;  // after 1000
  } lines[] = {{"add gem 500", CurrencyType::Gem, 1500},
               {"add gold_ticket 3", CurrencyType::GoldRushTicket, 1003},
               {"add soul -400", CurrencyType::Soul, 600},
               {"add soul -2147483648", CurrencyType::Soul, 0},
               {"add coin 2147483647", CurrencyType::Coin, most},
               {"add coin 99999999999", CurrencyType::Coin, 1000},
               {"add gem  500", CurrencyType::Gem, 1000},
               {"add gem", CurrencyType::Gem, 1000},
               {"add", CurrencyType::Gem, 1000},
               {"add diamond 5", CurrencyType::Gem, 1000},
               {"ADD gem 5", CurrencyType::Gem, 1000},
               {" ", CurrencyType::Gem, 1000}};
  for (const auto& [line, type, held] : lines) {
    CAPTURE(line);
    // Adds the difference to 1000, because the wallet carries over from one line to the next; from
    // 1500 gems this takes away 500.
    CurrencyManager::Instance()->AddCurrency(type, 1000 - Held(type), "", "");
    Enter(line);
    CHECK(Held(type) == held);
    CHECK_FALSE(console.showConsole);
  }
  // Stamina is not set to 1000 first, so the check goes by what was held before.
  const int stamina = Held(CurrencyType::Stamina);
  Enter("add stamina 7");
  CHECK(Held(CurrencyType::Stamina) == stamina + 7);
}

TEST_CASE_FIXTURE(Console, "a line that can't be read stays to be mended, and changes nothing") {
  const VnUserProfile& profile = *Qov::QovApp::Instance().profile;
  for (const char* line :
       {"boss 2", "boss 2 x", "boss 2 30 golden 1", "boss 2 30 epic", "boss 2 30 ", "cards", "speed ten"}) {
    CAPTURE(line);
    Enter(line);
    CHECK(console.showConsole);
    // One Backspace for each character empties the line, and Return on the empty line then closes
    // the console.
    for (size_t i = 0; line[i]; ++i) Keyboard::Press(Key::Backspace);
    Frame();
    Strike(Key::Return);
    CHECK_FALSE(console.showConsole);
  }
  // These can be read, so they close the console, even where the boss number has no match.
  for (const char* line : {"boss 0 10", "boss -1 10", "boss 99 10", "cards 3", "speed 1", "home"}) {
    CAPTURE(line);
    Enter(line);
    CHECK_FALSE(console.showConsole);
  }
  Pass(2);
  // AtHome(3) set this level, and neither a boss line nor home may have changed it or begun a
  // transition.
  CHECK(profile.rpgLevel == 3);
  CHECK_FALSE(TransitionFX::Instance()->isShowing);
}
