/*
 * Checks the bar's rounded text, its timed run and its callback on the real loading bar.
 */
#include "game/core/scenes/loading_bar.h"

#include "engine/ui/label.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

TEST_CASE("the loading bar runs after its target and tells when it is there") {
  TestInterface test;
  auto& bar = *Copy(GetAsset<Node>("startup/loading_bar"), test.canvas)->Get<LoadingBar>();
  auto shown = [] { return FindNode("Percent")->Get<Label>()->Text(); };
  // Halves go to the even number: 12.5 becomes 12, 1.5 becomes 2 and 2.5 becomes 2.
  for (auto [part, text] : {std::pair{0.125f, "12%"}, {0.015f, "2%"}, {0.025f, "2%"}, {1.0f, "100%"}}) {
    bar.SetCurrentPercent(part);
    CHECK(shown() == text);
  }

  int arrived = 0;
  bar.SetPercent("Maps", 0);
  bar.RunToPercent("Heroes", 0.5f, [&] { ++arrived; });
  test.Pass(0.1f);
  CHECK(arrived == 0);
  CHECK(FindNode("Status")->Get<Label>()->Text() == "Heroes");
  test.Pass(2);
  CHECK(arrived == 1);
  CHECK(shown() == "50%");
  bar.RunToPercent(1, [&] { ++arrived; });
  // Replaces the run just begun, whose callback must then never come: arrived stays 1.
  bar.RunToPercent(1, 0.0f);  // stands still
  test.Pass(2);
  CHECK(shown() == "50%");
  CHECK(arrived == 1);
}
