/*
 * Feeds taps, drags and wheel turns to a TestInterface and checks which element they meet and what
 * that element does with them. The lower-level tests ask HitsAt and FrontAt about a pixel; the
 * others go through fingers and frames to buttons, scroll views and colliders in the world.
 * Positions are pixels, and most are offsets from the screen's middle at {540, 960}, with y
 * pointing up. Many numbers lie just inside or just outside an edge, so changing a size means
 * changing the offsets that probe it.
 */
#include "engine/input/sight.h"
#include "engine/physics/collider.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/hits.h"
#include "engine/ui/label.h"
#include "tests/engine/ui/interface.h"

using namespace Engine;

/// What content binds to a button.
class Visitor : public Component {
public:
  // Reached by its name through Button::Bind, so METHODS has to list it.
  void Enter() { ++visits; }
  int visits = 0;
  FIELDS(Visitor)
  METHODS(Visitor, Enter)
};

// Keeps the order of HitsAt, the frontmost first, so the tests can compare the whole stack at a
// pixel.
static std::vector<std::string> NamesAt(Vec2 pixel) {
  std::vector<std::string> names;
  for (Graphic* hit : HitsAt(pixel)) names.push_back(hit->node->name);
  return names;
}

using Names = std::vector<std::string>;

TEST_CASE("a finger meets what lies in front, over all canvases") {
  TestInterface ui;
  Vec2 middle{540, 960};
  Panel& low = ui.Add("low", {200, 200});
  // Added later, it lies in front. It reaches 50 to each side and "low" reaches 100, so 80 meets
  // only "low" and 101 meets nothing.
  ui.Add("high", {100, 100});
  CHECK(NamesAt(middle) == Names{"high", "low"});
  CHECK(NamesAt(middle + Vec2(80, 0)) == Names{"low"});
  CHECK(NamesAt(middle + Vec2(101, 0)).empty());

  SUBCASE("a canvas with a higher order lies over the others, and one in it can rise above all") {
    Node* behind = ui.AddCanvas(-5);
    ui.Add("behind", {100, 100}, {}, behind);
    ui.Add("before", {100, 100}, {}, ui.AddCanvas(5));
    CHECK(NamesAt(middle) == Names{"before", "high", "low", "behind"});
    // A canvas nested in another one takes its node out of the parent's order: "low" now lies over
    // even the canvas of order 5. Destroying it puts the node back between "high" and "behind",
    // with no frame needed.
    low.node->Add<Canvas>()->SetOrder(31000);
    CHECK(NamesAt(middle) == Names{"low", "before", "high", "behind"});
    Destroy(low.Get<Canvas>());
    CHECK(NamesAt(middle) == Names{"before", "high", "low", "behind"});
    // Switching off the canvas is enough to make its content untouchable; the node itself stays
    // active.
    behind->Get<Canvas>()->SetEnabled(false);
    CHECK(NamesAt(middle) == Names{"before", "high", "low"});
    CHECK(behind->IsActive());
  }
  SUBCASE("masks and groups") {
    Panel& window = ui.Add("window", {50, 50});
    // It reaches 150 to each side, but the mask cuts it to the window's 25, so at 40 only what
    // lies behind is met.
    ui.Add("inside", {300, 50}, {}, window.node);
    window.node->Add<Mask>();
    CHECK(NamesAt(middle) == Names{"inside", "window", "high", "low"});
    CHECK(NamesAt(middle + Vec2(40, 0)) == Names{"high", "low"});
    window.node->Add<AlphaGroup>()->stopsTouches = false;
    CHECK(NamesAt(middle) == Names{"window", "high", "low"});
  }
  SUBCASE("what is scaled away or inactive can't be met") {
    low.node->SetLocalScale(0);
    CHECK(NamesAt(middle) == Names{"high"});
    low.node->SetLocalScale(1);
    low.node->SetActive(false);
    CHECK(NamesAt(middle) == Names{"high"});
    // Coming back doesn't bring it to the front: "low" keeps its place behind "high".
    low.node->SetActive(true);
    CHECK(NamesAt(middle) == Names{"high", "low"});
    Destroy(low.node);
    CHECK(NamesAt(middle) == Names{"high"});
  }
}

TEST_CASE("a button clicks when it is pressed and released") {
  TestInterface ui;
  auto& button = ui.Add<Button>("button", {200, 100});
  ui.Add("icon", {50, 50}, {}, button.node);  // lies on it and belongs to it
  int clicks = 0;
  button.clicked.Add(&button, [&] { ++clicks; });

  ui.Tap({540, 960});
  CHECK(clicks == 1);
  CHECK(SelectedElement() == button.node);
  // The button reaches 100 to each side, so 70 still ends on it and counts as a click.
  ui.Drag({540, 960}, {70, 0});  // still on it
  CHECK(clicks == 2);
  // A click needs both ends on the button: the first drag leaves it, the second one only arrives
  // there. That second press begins on nothing, which also clears the selection.
  ui.Drag({540, 960}, {300, 0});
  ui.Drag({840, 960}, {-300, 0});
  CHECK(clicks == 2);
  CHECK(SelectedElement() == nullptr);
  Fingers::Press(0, {540, 960});
  ui.Frame();
  // Unlike a lift, a cancelled touch never clicks, even where it began.
  Fingers::Cancel(0);
  ui.Frame();
  CHECK(clicks == 2);

  SUBCASE("not while it is off, but code can") {
    button.SetInteractable(false);
    ui.Tap({540, 960});
    CHECK(clicks == 2);
    button.Click();
    CHECK(clicks == 3);
  }
  SUBCASE("nor while its group is off, or something lies before it") {
    // The group sits on the canvas, so it switches off all buttons below it. The check for 2 comes
    // after both taps and covers the group as well as the blocker.
    auto* group = ui.canvas->Add<AlphaGroup>();
    group->interactable = false;
    ui.Tap({540, 960});
    group->interactable = true;
    auto& blocker = ui.Add<Blocker>("blocker", {1080, 1920});
    ui.Tap({540, 960});
    CHECK(clicks == 2);
    blocker.node->SetActive(false);
    ui.Tap({540, 960});
    CHECK(clicks == 3);
  }
}

TEST_CASE("a thumb hits a small control without aiming, and takes nothing from its neighbours") {
  TestInterface ui;
  const Vec2 middle{540, 960};
  ui.Add("ground", {600, 600});
  ui.Add<Button>("card", {300, 300}, {0, 140});
  ui.Add<Button>("small", {60, 60});
  ui.Add<Button>("beside", {60, 60}, {80, 0});
  // The small button's own half width is 30, but it takes touches out to about 65: 64 still hits
  // it and 66 doesn't. Within that reach it wins over the larger card beneath. Between two small
  // buttons the nearer one wins: the gap runs from 30 to 50, so 38 goes to "small" and 42 to
  // "beside".
  const std::pair<Vec2, const char*> cases[] = {
      {{-64, -64}, "small"}, {{-66, 0}, "card"}, {{0, -66}, "ground"}, {{-60, 60}, "small"},  // on the card
      {{0, 66}, "card"},     {{38, 0}, "small"}, {{42, 0}, "beside"},  {{51, 0}, "beside"},  {{144, 0}, "beside"},
  };
  for (const auto& [offset, name] : cases) {
    CAPTURE(offset.x);
    CAPTURE(offset.y);
    CHECK(FrontAt(middle + offset)->node->name == name);
  }
  // Covers -100 to -30, right up to the small button's edge. At -40 the finger is well within the
  // button's reach, but what lies in front of it isn't reached through.
  ui.Add("cover", {70, 600}, {-65, 0});
  CHECK(FrontAt(middle - Vec2(40, 0))->node->name == "cover");
}

TEST_CASE("what a list cuts off neither gives a touch to small controls nor takes one") {
  TestInterface ui;
  Node* list = ui.Add("list", {600, 300}).node;
  list->Add<Mask>();
  // The list shows y from 810 to 1110, while the row goes on to 760 and 1160 behind the mask. Both
  // touches, at 820 and 1100, are only 20 away from a small button: one is itself cut off, the
  // other stands where the row is cut off. Neither may take the touch from the row.
  ui.Add<Button>("row", {600, 400}, {}, list);
  ui.Add<Button>("cut off", {60, 60}, {0, -190}, list);
  ui.Add<Button>("above the list", {60, 60}, {0, 190});
  for (float height : {140, -140}) CHECK(FrontAt({540, 960 + height})->node->name == "row");
}

TEST_CASE("a double tap doesn't reach what the first tap has brought under the finger") {
  TestInterface ui;
  auto &below = ui.Add<Button>("below", {400, 100}), &above = ui.Add<Button>("above", {200, 100});
  int clicks = 0;
  below.clicked.Add(&below, [&] { ++clicks; });
  above.clicked.Add(&above, [&] { above.node->SetActive(false); });
  ui.Tap({540, 960});
  // It follows at once, at a place where "above" has just vanished, so "below" must not click.
  ui.Tap({540, 960});
  CHECK(clicks == 0);
  ui.Pass(0.4f);
  // Quick taps as such are fine: these three have no pause between them, and each one counts
  // because "below" has been in view for a while.
  for (int i = 1; i <= 3; ++i) {
    ui.Tap({540, 960});
    CHECK(clicks == i);
  }
}

TEST_CASE("quick taps aren't meant for what has come under them, until the thumb had time to see it") {
  TestInterface ui;
  auto &below = ui.Add<Button>("below", {400, 100}), &above = ui.Add<Button>("above", {200, 100});
  std::string told;
  // The click arrives either way; IsRepeatedTap lets the listener decide whether to heed it.
  below.clicked.Add(&below, [&] { told += IsRepeatedTap() ? "no " : "yes "; });
  above.clicked.Add(&above, [&] { above.node->SetActive(false); });
  // The comma keeps the pause inside the loop, so one follows after the last tap too.
  auto tap = [&](int times, float pause, Vec2 place = {540, 960}) {
    for (int i = 0; i < times; ++i) ui.Tap(place), ui.Pass(pause);
  };
  SUBCASE("nor after a pause") {
    tap(2, 0.4f);
    // Together with the pause inside tap this makes 0.8 seconds, enough to end the run of taps, so
    // the next ones are meant.
    ui.Pass(0.4f);
    tap(2, 0.4f);
    CHECK(told == "no yes yes ");
  }
  SUBCASE("it goes on") {
    // The first tap removes "above", the other five land on "below". With 0.4 seconds between them
    // the fourth of these is still doubted, about 1.6 seconds after the change; the fifth, at
    // about 2, is believed.
    tap(6, 0.4f);
    CHECK(told == "no no no no yes ");
  }
  SUBCASE("it was there before, and the first tap has missed it") {
    // Y 1060 lies above "below", which ends at 1010, and x 700 lies beside "above", which ends at
    // 640. Nothing changes under the finger, so the quick taps that follow are meant.
    tap(1, 0.2f, {700, 1060});
    tap(2, 0.2f, {700, 1000});
    CHECK(told == "yes yes ");
  }
}

TEST_CASE("a button keeps the listeners of content apart from those added later") {
  TestInterface ui;
  auto& button = ui.Add<Button>("button", {200, 100});
  auto* visitor = ui.canvas->Add<Visitor>();
  // No target is given, yet the visitor on the canvas around the button is found by the method's
  // name.
  button.Bind({nullptr, "Enter", ""});
  int clicks = 0;
  button.clicked.Add(&button, [&] { ++clicks; });
  button.Click();
  // Clears what code has added but leaves the bound listener: the second click raises visits to 2
  // while clicks stays at 1.
  button.clicked.RemoveAll();
  button.Click();
  CHECK(clicks == 1);
  CHECK(visitor->visits == 2);
}

TEST_CASE("a scroll view follows the finger, runs on, and takes the click away") {
  TestInterface ui;
  auto& view = ui.Add<ScrollView>("view", {400, 400});
  auto& content = ui.Add("content", {400, 1000}, {}, view.node);
  view.SetContent(content.Get<Rectangle>());
  auto& button = ui.Add<Button>("button", {400, 1000}, {}, content.node);
  int clicks = 0;
  button.clicked.Add(&button, [&] { ++clicks; });
  // A y of 1 is the top: the content's upper edge meets the view's at 960 + 200, so its middle
  // lies 500 below that.
  view.SetNormalizedPosition({0, 1});
  CHECK(view.NormalizedPosition() == Vec2(0, 1));
  CHECK(ui.MiddleOf(content).y == 960 + 200 - 500);

  // The content is 600 longer than the view, so 150 pixels are a quarter of the way, from 1 to
  // 0.75.
  ui.Drag({540, 900}, {0, 150});
  CHECK(clicks == 0);
  CHECK(view.NormalizedPosition().y == doctest::Approx(0.75));
  ui.Tap({540, 960});
  CHECK(clicks == 1);

  SUBCASE("beyond an end it gives way, then comes back") {
    // 900 pixels would be 1.5 of the way and lead to -0.75 if the content followed fully; beyond
    // the end it has to lag behind the finger.
    ui.Drag({540, 800}, {0, 900}, false);
    CHECK(view.NormalizedPosition().y < 0);
    CHECK(view.NormalizedPosition().y > -0.5f);
    Fingers::Lift(0);
    ui.Pass(1);
    CHECK(view.NormalizedPosition().y == doctest::Approx(0));
  }
  SUBCASE("a flick within one long frame moves it, and is no tap") {
    Fingers::Press(0, {540, 960});
    ui.Frame();
    // Move and lift come before the same frame, so the way has to count although the touch is
    // already over. Its 50 pixels alone lead from 0.75 to about 0.67.
    Fingers::Move(0, {540, 1010});
    Fingers::Lift(0);
    ui.Frame();
    CHECK(clicks == 1);
    CHECK(view.NormalizedPosition().y < 0.7f);
  }
  SUBCASE("a finger that stops it presses nothing") {
    view.SetSpeed({0, 500});
    ui.Frame(5);
    // The first tap is spent on stopping the content; only the one after it, with the view at
    // rest, reaches the button.
    ui.Tap({540, 960});
    CHECK(clicks == 1);
    CHECK(view.Speed() == Vec2(0));
    ui.Tap({540, 960});
    CHECK(clicks == 2);
  }
  SUBCASE("flicked, it runs on and comes to rest") {
    view.SetSpeed({0, 500});
    ui.Pass(0.2f);
    float soon = view.NormalizedPosition().y;
    CHECK(soon < 0.7f);
    // The speed has to become exactly zero, not just small.
    ui.Pass(5);
    CHECK(view.NormalizedPosition().y < soon);
    CHECK(view.Speed() == Vec2(0));
  }
  SUBCASE("a wheel scrolls it as far as its ends, and pinches elsewhere") {
    const auto turn = [&](Vec2 place, float notches) {
      Fingers::TurnWheel(place, notches);
      ui.Frame(2);
    };
    // One notch is worth 150 pixels here, a quarter of the way. A hundred notches stop exactly at
    // the end, without the give that a finger gets.
    turn({540, 960}, -1);
    CHECK(view.NormalizedPosition().y == doctest::Approx(0.5));
    turn({540, 960}, 100);
    CHECK(view.NormalizedPosition().y == 1);
    CHECK(Touches().empty());
    // X 100 is outside the view, which begins at 340; there the wheel becomes two touches, as of a
    // pinch.
    turn({100, 960}, 1);
    CHECK(view.NormalizedPosition().y == 1);
    CHECK(Touches().size() == 2);
  }
  SUBCASE("two thumbs push it in turn: the next one comes down a moment before the last one leaves") {
    // Long enough that four swipes come nowhere near an end, where the give would blur the result.
    AreaOf(*content.node).SetSize({400, 20000});
    view.SetNormalizedPosition({0, 0.5f});
    for (int swipe = 0; swipe < 4; ++swipe)
      for (int frame = 0; frame < 10; ++frame) {
        // The fingers take turns by even and odd swipes. In the first three frames both are down
        // and move at the same pace, then the old one leaves.
        const int finger = swipe % 2, other = 1 - finger;
        const Vec2 place(500 + 80 * finger, 800 + 30 * frame);
        frame == 0 ? Fingers::Press(finger, place) : Fingers::Move(finger, place);
        if (FindTouch(other))
          frame < 3 ? Fingers::Move(other, {500 + 80 * other, 1100 + 30 * frame}) : Fingers::Lift(other);
        ui.Frame();
      }
    CHECK(view.NormalizedPosition().y < 0.5f);
  }
  SUBCASE("switched off it stands") {
    view.SetEnabled(false);
    ui.Drag({540, 900}, {0, 150});
    CHECK(view.NormalizedPosition().y == doctest::Approx(0.75));
  }
}

/// Something in the world that a tap opens.
class Chest : public Component, public Pressable {
public:
  void OnClick(const Pointer&) override { ++opened; }
  int opened = 0;
  FIELDS(Chest)
};

TEST_CASE("taps reach things in the world, unless the interface or a wall is in front") {
  TestInterface ui;
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->main = true;
  auto addBox = [&](float distance, bool trigger) {
    auto* box = NewNode("Box")->Add<BoxCollider>();
    box->SetTrigger(trigger);
    box->node->SetPosition({0, 0, distance});
    return box->node;
  };
  auto* chest = addBox(10, false)->Add<Chest>();
  // A trigger in front of the chest doesn't hold up a tap, while the solid wall added later at
  // distance 5 does.
  Node* zone = addBox(7, true);
  ui.Tap({540, 960});
  CHECK(chest->opened == 1);
  CHECK(!IsOnInterface(0));
  Node* wall = addBox(5, false);
  ui.Tap({540, 960});
  Destroy(wall);
  zone->SetActive(false);
  // The panel now lies in front of a free chest. The count of 1 that follows covers both this tap
  // and the one at the wall.
  auto& panel = ui.Add("panel", {200, 200});
  ui.Tap({540, 960});
  CHECK(chest->opened == 1);
  panel.SetStopsTouches(false);
  ui.Tap({540, 960});
  CHECK(chest->opened == 2);
}

TEST_CASE("canvases in the world are touched where the camera shows them") {
  TestInterface ui;
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->main = true;
  camera->isFlat = true;
  camera->halfHeight = 9.6f;  // 100 pixels to a unit
  Node* sign = NewNode("sign");
  sign->Add<Rectangle>();
  SUBCASE("standing like any object") {
    sign->Add<Canvas>()->SetSurface(Surface::World);
    // At 100 pixels to a unit it stands 100 right of and 200 above the middle, at {640, 1160}, and
    // the button reaches 100 to each side.
    sign->SetPosition({1, 2, 10});
    auto& button = ui.Add<Button>("button", {2, 1}, {}, sign);
    CHECK(FrontAt({640 + 90, 1160}) == button.Get<Panel>());
    CHECK(FrontAt({640 + 110, 1160}) == nullptr);
    // The cosine of 60 degrees is 0.5, so the button now reaches only 50 pixels to each side.
    sign->Turn({0, 60, 0});  // half as wide, seen from the side
    CHECK(FrontAt({640 + 45, 1160}) == button.Get<Panel>());
    CHECK(FrontAt({640 + 60, 1160}) == nullptr);
  }
  SUBCASE("filling what the camera shows, wherever it goes") {
    sign->Add<Canvas>()->SetSurface(Surface::Camera);
    auto& button = ui.Add<Button>("button", {200, 100}, {300, 0}, sign);
    // Although the camera moves and turns, after a frame the button is still 300 right of the
    // middle, at 840.
    camera->node->SetPlace({5, 5, 5}, TurnAbout(up, 30));
    ui.Frame();
    CHECK(FrontAt({840 + 95, 960}) == button.Get<Panel>());
    CHECK(FrontAt({840 + 105, 960}) == nullptr);
    CHECK(sign->Get<Canvas>()->PixelsPerUnit() == 1);
  }
}

TEST_CASE("a canvas fits every screen") {
  TestInterface ui;
  auto& corner = ui.Add("corner", {100, 100});
  corner.Get<Rectangle>()->SetAnchors({Vec2(1), Vec2(1)});
  corner.Get<Rectangle>()->SetAnchoredPosition(Vec2(0));
  struct Case {
    Int2 pixels;
    Vec2 units;
  };
  // The smaller of the two ratios to 1080 x 1920 sets the scale, so neither side gets fewer units
  // than that. 1200 x 1600 scales by 1600 / 1920, which makes its width 1440; 900 x 2100 scales by
  // 900 / 1080, which makes its height 2520.
  for (const Case& c :
       {Case{{540, 960}, {1080, 1920}}, Case{{1200, 1600}, {1440, 1920}}, Case{{900, 2100}, {1080, 2520}}}) {
    CAPTURE(c.pixels.x);
    Window::Resize(c.pixels);
    ui.Frame();
    CHECK(glm::distance(ui.canvas->Get<Rectangle>()->Size(), c.units) < 0.01f);
    CHECK(glm::distance(Vec2(corner.Area().WorldPoint(Vec2(1))), Vec2(c.pixels)) < 0.01f);
  }
}

TEST_CASE("a session of play sees what a player sees, and reaches what a finger could") {
  TestInterface ui;
  auto& button = ui.Add<Button>("Start", {300, 100});
  auto addLabel = [&](const char* text, Vec2 offset, Node* parent) {
    auto& label = ui.Add<Label>("label", {280, 60}, offset, parent);
    // Only the text is to remain on the node, without the panel that was added with it.
    Destroy(label.Get<Panel>());
    label.SetText(text);
    return &label;
  };
  addLabel("<color=red>Play</color>", {}, button.node);
  Label* hidden = addLabel("Below", {0, -400}, nullptr);
  // The tags around the text are no part of what is looked for. A name works as well as a text.
  CHECK(FindToTouch("Play"));
  CHECK(FindToTouch("Start")->node == button.node);
  CHECK(IsTextOnScreen("Below"));
  hidden->node->Add<AlphaGroup>()->SetAlpha(0);
  CHECK(!IsTextOnScreen("Below"));
  auto& cover = ui.Add("cover", {400, 400});
  // Lying under something stops a touch but not the search for text, which still finds it on the
  // screen.
  CHECK(!FindToTouch("Play"));
  CHECK(IsTextOnScreen("Play"));
  cover.Get<Rectangle>()->SetAnchoredPosition({500, 0});  // only its left half lies on the screen
  // The place is the middle of the visible part, 840 to 1080, not of the whole panel, whose middle
  // is at 1040. "Play" ends at 680 and is free again.
  CHECK(FindToTouch("cover")->place.x == doctest::Approx((840 + 1080) / 2));
  CHECK(FindToTouch("Play"));
}
