/*
 * Tests which tips may come up for a chapter: those that list it, else those without a chapter,
 * else any of them.
 */
#include <set>

#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/tooltip_manager.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a tip fits the chapter, or any") {
  TestLoop loop;
  TooltipManager panel;
  auto shownIn = [&](const char* chapter) {
    std::set<int> ids;
    // The choice is random, so many draws are collected to find all the tips that can come.
    for (int i = 0; i < 60; ++i) ids.insert(panel.GetTooltipToShow(chapter)->id);
    return ids;
  };
  panel.tooltips = {{1, "a", "1,2"}, {2, "b", "3, 4"}, {3, "c", ""}};
  CHECK(shownIn("3") == std::set{2});
  CHECK(shownIn("4") == std::set{3});  // " 4" is another text
  CHECK(shownIn("5") == std::set{3});
  panel.tooltips.pop_back();
  CHECK(shownIn("5") == std::set{1, 2});
  panel.tooltips.clear();
  CHECK(!panel.GetTooltipToShow("1"));
  CHECK(loop.errors == std::vector<std::string>{"Tooltip list is empty!"});
}
