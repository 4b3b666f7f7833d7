/*
 * Drives a copied notice banner through three queued texts, reading the labels by node name as
 * time passes. Texts wait their turn, and the banner node is gone before the first and after the
 * last.
 */
#include "game/core/popups/popup_scheduler.h"

#include "engine/ui/label.h"
#include "tests/engine/ui/interface.h"

using namespace Varnholt;

TEST_CASE("notices show one after the other, and stand while the game is paused") {
  TestInterface test;
  auto* notices = Copy(GetAsset<Node>("trials/notice_banner"), test.canvas)->Get<PopUpScheduler>();
  test.Frame();
  CHECK(!FindNode("Banner"));
  for (const char* text : {"One", "Two"}) notices->SchedulePopup(text);
  auto text = [] { return FindNode("Notice")->Get<Label>()->Text(); };
  test.Pass(0.6f);
  CHECK(text() == "One");
  CHECK(FindNode("Banner")->Get<Rectangle>()->AnchoredPosition().y == -60);
  Time::SetScale(0);
  test.Pass(10);
  CHECK(text() == "One");
  Time::SetScale(1);
  // This makes 2.8 s of running time, as the 10 s at scale 0 don't count.
  test.Pass(2.2f);
  notices->SchedulePopup("Three");  // while the first slides out
  test.Pass(0.5f);
  CHECK(text() == "Two");
  test.Pass(3.1f);
  CHECK(text() == "Three");
  test.Pass(3.1f);
  CHECK(!FindNode("Banner"));
}
