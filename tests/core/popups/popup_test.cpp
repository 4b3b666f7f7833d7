/*
 * Shows and closes popups in different styles and reads place, scale, alpha and lifetime at chosen
 * moments. The fixture builds an inactive popup; Show sets the style and callback, then activates
 * the node, which starts the showing. Some cases stop or speed up the game time to tell what
 * follows it from what doesn't.
 */
#include "tests/core/popups/popup_test.h"

#include "tests/engine/ui/interface.h"

using namespace Varnholt;

/// A popup with a background and a window, not yet shown.
struct PopupTest : TestInterface {
  PopupTest() {
    node = NewNode("Popup", canvas);
    // Stays inactive until Show, so the popup isn't enabled before its background, window and
    // style are set.
    node->SetActive(false);
    node->Add<Rectangle>();
    popup = node->Add<TestPopup>();
    back = &Add("Back", {100, 100}, {}, node.Get());
    window = Add("Window", {50, 50}, {}, node.Get()).node;
    popup->backGround = back;
    popup->window = window;
  }
  void Show(PopUpAnimate animate) {
    popup->animate = animate;
    popup->onDone = [this] { ++done; };
    node->SetActive(true);
  }

  Ref<Node> node;
  TestPopup* popup;
  Panel* back;
  Node* window;
  int done = 0;
};

TEST_CASE_FIXTURE(PopupTest,
                  "popups come and go while the game is paused; one that slid out is freed when it goes on") {
  using enum PopUpAnimate;
  struct Kind {
    PopUpAnimate animate;
    // Seconds from showing to onDone, give or take: with 1.3 the count is still 0 at 1.26 s and
    // must be 1 at 1.36 s.
    float doneAfter;
    bool leavesWhilePaused;
  };
  for (auto [animate, doneAfter, leavesWhilePaused] :
       {Kind{SLIDEDOWN, 1, false}, {FADEIN, 1.3f, true}, {SCALE, 1, true}, {FADE_SLIDE, 1.3f, false}}) {
    CAPTURE(int(animate));
    // Each kind gets a popup of its own, because closing frees it.
    PopupTest test;
    Time::SetScale(0);
    test.Show(animate);
    CHECK(TestPopup::instance == test.popup);
    test.Pass(0.36f);
    CHECK(test.window->IsActive());
    CHECK(test.window->LocalPosition().y == 0);
    CHECK(test.window->LocalScale() == Vec3(1));
    CHECK(test.back->Alpha() == 1);
    test.Pass(doneAfter - 0.4f);
    CHECK(test.done == 0);
    test.Pass(0.1f);
    CHECK(test.done == 1);

    test.popup->Close();
    test.Pass(0.4f);
    // The Ref turns empty when its node is freed. FADEIN and SCALE get that far at scale 0; the
    // two sliding kinds need the time to run again.
    CHECK(bool(test.node) != leavesWhilePaused);
    Time::SetScale(1);
    test.Pass(0.4f);
    CHECK(!test.node);
    CHECK(!TestPopup::Instantiated());
  }
}

TEST_CASE_FIXTURE(PopupTest, "without a window the popup itself slides, and its background stays as it is") {
  popup->window = nullptr;
  popup->destroyOnClose = false;
  popup->Close();  // not active: nothing happens
  back->SetAlpha(0.5f);
  Show(PopUpAnimate::AUTO_CLOSE);
  CHECK(node->LocalPosition().y == 1000);
  Pass(0.4f);
  CHECK(node->LocalPosition().y == 0);
  CHECK(back->Alpha() == 0.5f);
  Time::SetScale(0);
  Pass(6);
  CHECK(node->IsActive());  // closes by itself in game time only
  Time::SetScale(1);
  Pass(5.1f);
  CHECK(!node->IsActive());
}

TEST_CASE_FIXTURE(PopupTest, "a kept popup that slid out fades in at its place again") {
  popup->destroyOnClose = false;
  for (float scale : {1.0f, 3.0f, 1.0f}) {  // a fast game hides it while it still slides
    Time::SetScale(scale);
    Show(PopUpAnimate::FADE_SLIDE);
    Pass(0.4f);
    // From the second round on this fails if the slide out left the window away from its place.
    CHECK(window->LocalPosition().y == 0);
    popup->Close();
    while (node->IsActive()) Frame();
  }
}

TEST_CASE_FIXTURE(PopupTest, "a popup that shows again while it leaves stays") {
  popup->destroyOnClose = false;
  Show(PopUpAnimate::SCALE);
  Pass(0.5f);
  // The first way calls OnEnable on a node that is still active, the second goes through the node.
  const std::function<void()> ways[] = {[this] { popup->OnEnable(); }, [this] { node->SetActive(true); }};
  for (const auto& show : ways)
    for (float since : {0.1f, 0.0f}) {
      popup->Close();
      Pass(since);
      show();
      // Long enough for the interrupted closing to have ended, so a leftover of it would hide the
      // popup by now.
      Pass(1);
      CHECK(node->IsActive());
      CHECK(window->LocalScale() == Vec3(1));
    }
}

TEST_CASE("the buttons of a panel close it in its own way") {
  TestInterface test;
  auto* panel = test.canvas->Add<TestPanel>();
  for (const char* name : {"cross", "back"}) panel->closeButtons.push_back(&test.Add<Button>(name, {100, 100}));
  test.Frame();
  for (const Ref<Button>& button : panel->closeButtons) button->Click();
  CHECK(panel->closes == 2);
  // The qualified call goes past the counting override to the base, which hides the node.
  panel->BasePopup::Close();
  CHECK(!test.canvas->IsActive());
}
