/*
 * Checks how a text is looked up among the sights on screen. The source hands out whatever the
 * test puts into shown, and the x of each place serves as its mark, with 0 for not found.
 */
#include "engine/input/sight.h"

#include <doctest/doctest.h>

using namespace Engine;

static std::vector<Sight> shown;
static const SightSource source(0, [](std::vector<Sight>& sights) {
  sights.insert(sights.end(), shown.begin(), shown.end());
});

TEST_CASE("a finger finds the frontmost text it can reach") {
  auto text = [](const char* text, float x, bool isReachable = true) {
    return Sight{nullptr, text, {x, 0}, isReachable};
  };
  shown = {text("Buy", 1, false), text("Buy", 2), text("Buy", 3), text("Gems:\n 1,250 ", 4), text("Buy all", 5)};
  auto placeOf = [](const char* name, int number = 1) {
    auto sight = FindToTouch(name, number);
    return sight ? sight->place.x : 0;
  };
  // The first "Buy" cannot be reached and is not counted, so number 1 is the one at 2 and there is
  // no number 3.
  CHECK(placeOf("Buy") == 2);
  CHECK(placeOf("Buy", 2) == 3);
  CHECK(placeOf("Buy", 3) == 0);
  // Line breaks and runs of spaces count as one space, and those at the end not at all. Dots stand
  // for text left out at their end of the name.
  CHECK(placeOf("Gems: 1,250") == 4);
  CHECK(placeOf("Gems...") == 4);
  CHECK(placeOf("...all") == 5);
  CHECK(placeOf("buy") == 0);
  CHECK(IsTextOnScreen("...1,2..."));
  CHECK_FALSE(IsTextOnScreen("1,250"));
  shown.clear();
}
