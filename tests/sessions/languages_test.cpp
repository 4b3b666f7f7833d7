/*
 * Visits home, heroes, battle and the seven carnival days in each supported language, checking the
 * letters on each page.
 */
#include <doctest/doctest.h>

#include "game/core/texts/localization_manager.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

TEST_CASE("home, heroes and the party's pages read well in every language") {
  Testbed game("--player veteran --size 135x315");
  game.Do("wait Heroes 60\npass 2\nevent done");
  const auto look = [&](const std::string& thing) { game.Do("tap " + thing + "\npass 1\nletters from 24"); };
  // Looping over a copy keeps the loop valid even if changing the language touches the manager's
  // list.
  for (const std::string& language : std::vector(LocalizationManager::instance->SupportedList())) {
    game.Do("speak " + language);  // which reads whatever comes
    look("Heroes");
    look("Battle");
    look("Carnival");
    for (int day = 1; day <= 7; ++day) look(Localized("DAY_NUMBER", {day}));
    game.Do("tap Leave\npass 1");
  }
}
