/*
 * Checks which tips a panel may pick for a chapter, first with a small list made by hand, then
 * with the real panel, its arrows and its table. Picks vary, so the cases draw many times and
 * judge the set of results.
 */
#include <set>

#include "engine/assets/files.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/scenes/tooltip_manager.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a tip fits the chapter, or any") {
  TestLoop loop;
  TooltipManager panel;
  auto shownIn = [&](const char* chapter) {
    std::set<int> ids;
    for (int i = 0; i < 60; ++i) ids.insert(panel.GetTooltipToShow(chapter)->id);
    return ids;
  };
  panel.tooltips = {{1, "a", "1,2"}, {2, "b", "3, 4"}, {3, "c", ""}};
  // Tip 3 has no chapter and must stay out as long as another one fits.
  CHECK(shownIn("3") == std::set{2});
  CHECK(shownIn("4") == std::set{3});  // " 4" is another text
  CHECK(shownIn("5") == std::set{3});
  panel.tooltips.pop_back();
  // With no fitting tip and none without a chapter, all that are left may be shown.
  CHECK(shownIn("5") == std::set{1, 2});
  ExpectError("Tooltip list is empty!");
  panel.tooltips.clear();
  CHECK(!panel.GetTooltipToShow("1"));
}

TEST_CASE("without the table of tips a panel keeps its text") {
  TestLoop loop;
  // Loaded before the files are turned away, so that only the table of tips is missing when the
  // panel is copied.
  Node& model = GetAsset<Node>("core/tip_panel");
  ExpectError("Tooltip JSON not found!");
  ExpectError("Tooltip not found!");
  UseLooseFiles("/nowhere");
  Node* panel = Copy(model);
  UseLooseFiles("");
  CHECK(panel->FindChild("Row/Tip")->Get<Label>()->Text().empty());
}

TEST_CASE("each arrow shows another tip") {
  TestLoop loop;
  Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
  // Level 2 stands for chapter 3, which the tips are checked against at the end.
  Qov::QovApp::Instance().profile->currentRpgLevel = 2;
  Node* panel = Copy(GetAsset<Node>("core/tip_panel"));
  auto& tips = *panel->Get<TooltipManager>();
  for (const TooltipConfigDTO& tip : tips.tooltips) CHECK(tip.HasChapter());  // else it waits until no other has one
  Label& shown = *panel->FindChild("Row/Tip")->Get<Label>();
  std::set<std::string> seen{shown.Text()};
  for (int i = 0; i < 40; ++i) {
    const std::string before = shown.Text();
    panel->FindChild(i % 2 ? "Row/Left" : "Row/Right")->Get<Button>()->Click();
    CHECK(shown.Text() != before);
    seen.insert(shown.Text());
  }
  // More than three texts, so the arrows don't just go to and fro between two.
  CHECK(seen.size() > 3);
  for (const std::string& text : seen) {
    auto tip = std::find_if(tips.tooltips.begin(), tips.tooltips.end(), [&](auto& one) { return one.text == text; });
    REQUIRE(tip != tips.tooltips.end());
    CHECK(tip->ContainsChapter("3"));
  }
}
