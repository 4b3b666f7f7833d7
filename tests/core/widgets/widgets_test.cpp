/*
 * Tests small widgets by running frames and looking at what they show: a counting number, a pager,
 * a blinking light and a drop-down list. Time moves only through the test loop, so Frame and Pass
 * decide how far an animation has got. Most settings are given before the first frame, as a loaded
 * scene would have them.
 */
#include "engine/graphics/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "game/core/look/blink_script.h"
#include "game/core/widgets/counters/number_counter.h"
#include "game/core/widgets/scroll_snap.h"
#include "tests/engine/add_with.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// What a label shows, one entry for each change.
std::vector<std::string> Watch(TestLoop& loop, const Label& label, int frames) {
  std::vector<std::string> seen;
  // The text is read before the frame runs, so the first entry is what the label shows at the
  // start.
  for (; frames > 0; --frames, loop.Frame())
    if (seen.empty() || seen.back() != label.Text()) seen.push_back(label.Text());
  return seen;
}

}  // namespace

TEST_CASE("a number counts to its next value in even steps") {
  struct {
    int from, to;
    std::vector<std::string> first;
    // These fit steps of a thirtieth of the way, rounded up: 100 / 30 gives 4 and so 25 steps, 7 /
    // 30 gives 1 and so 7. In the last case 647 / 30 gives 22, and the 30th step is cut to 9,
    // which also keeps the number within an int.
    size_t steps;
    std::string last;
  } cases[] = {{0, 100, {"4", "8", "12"}, 25, "100"},
               {100, 0, {"96", "92"}, 25, "0"},
               {0, 7, {"1", "2"}, 7, "7"},
               {0, 3000, {"100", "200"}, 30, "3,000"},
               {2'147'483'000, 2'147'483'647, {"2,147,483,022"}, 30, "2,147,483,647"}};
  for (auto& [from, to, first, steps, last] : cases) {
    TestLoop loop;
    Node* node = NewNode("counter", NewNode("canvas"));
    node->Add<Rectangle>();
    auto* label = node->Add<Label>();
    auto& counter = AddWith<NumberCounter>(*node, R"({"hasPercent": false})");
    loop.Frame();
    // SetValue puts the number there without counting; Value then counts on from it.
    counter.SetValue(from);
    counter.Value(to);
    auto seen = Watch(loop, *label, 100);
    CHECK(std::equal(first.begin(), first.end(), seen.begin()));
    CHECK(seen.size() == steps);
    CHECK(seen.back() == last);
    CHECK(counter.Value() == to);
  }
}

TEST_CASE("a new value stops the count; a hidden number counts once it is shown") {
  TestLoop loop;
  Node* node = NewNode("counter");
  node->Add<Rectangle>();
  auto* label = node->Add<Label>();
  auto& counter = AddWith<NumberCounter>(*node, R"({"hasPercent": false})");
  loop.Frame();
  counter.Value(100);
  loop.Pass(0.3f);
  counter.Value(200);
  // The new count sets out from 100, the old aim, and its first step of 4 shows at once.
  CHECK(label->Text() == "104");
  loop.Pass(2);
  CHECK(label->Text() == "200");

  node->SetActive(false);
  counter.Value(250);
  // Of two values given while hidden, the later one is what it counts to.
  counter.Value(300);
  loop.Pass(1);
  CHECK(label->Text() == "200");
  node->SetActive(true);
  loop.Pass(0.1f);
  // It is still on its way, so being shown starts a count and not a jump.
  CHECK(label->Text() != "300");
  loop.Pass(2);
  CHECK(label->Text() == "300");

  counter.Value(400);
  loop.Pass(0.3f);
  // The test runs anew from the top for each subcase, which changes `last` if the count to 400 is
  // not to be finished.
  std::string last = "400";
  SUBCASE("hidden on its way") { node->SetActive(false); }
  SUBCASE("told the same again on its way") { counter.Value(400); }
  SUBCASE("told another one that it doesn't count to") {
    counter.SetAnimated(false);
    counter.Value(8);
    last = "8";
  }
  SUBCASE("set while a count waits") {
    node->SetActive(false);
    counter.Value(500);
    counter.SetValue(7);
    last = "7";
  }
  loop.Frame();
  node->SetActive(true);
  loop.Frame(2);
  // A number that was set has to be there at once, without the 500 that was waiting; the others
  // get two more seconds.
  if (last == "7") CHECK(label->Text() == last);
  loop.Pass(2);
  CHECK(label->Text() == last);
}

TEST_CASE("a pager comes to rest on the nearest page, the first of two") {
  TestLoop loop;
  Node* node = NewNode("pager");
  node->Add<Rectangle>()->SetSize({1000, 500});
  auto* view = node->Add<ScrollView>();
  Node* strip = NewNode("strip", node);
  auto* content = strip->Add<Rectangle>();
  content->SetSize({3000, 500});
  for (int page = 0; page < 3; ++page) NewNode("page", strip)->Add<Rectangle>();
  view->SetContent(content);
  auto* snap = node->Add<ScrollSnap>();
  Link(*snap, "scrollRect", view);
  Link(*snap, "content", content);
  loop.Frame();

  struct {
    // Three pages of 1000 in a view of 1000 rest at 0, 0.5 and 1. So 0.25 is just between two
    // pages and goes to the first, while 0.3 is nearer to the second.
    float from, to;
  } cases[] = {{0.25f, 0}, {0.3f, 0.5f}, {0.8f, 1}};
  for (auto [from, to] : cases) {
    view->SetNormalizedPosition({from, 0});
    loop.Pass(0.5f);
    CHECK(view->NormalizedPosition().x == doctest::Approx(to));
  }
}

TEST_CASE("what blinks is there again in the end, also when the game was paused") {
  TestLoop loop;
  Node *node = NewNode("alarm"), *light = NewNode("light");
  auto& blink = AddWith<BlinkScript>(*node, R"({"timeBlink": 2, "blinkInterval": 5})");
  Link(blink, "targetObject", light);
  blink.Blink();
  loop.Frame(5);
  CHECK(!light->IsActive());
  // The pause comes while the light is off, and the frames that still run mustn't switch it.
  Time::SetScale(0);
  loop.Frame(20);
  CHECK(!light->IsActive());
  Time::SetScale(1);
  loop.Pass(10.2f);
  CHECK(light->IsActive());
  // Once the blinking is over, the light has to stay on.
  loop.Frame(20);
  CHECK(light->IsActive());
}

TEST_CASE("the list of a drop-down keeps to the screen, and is seen to go on when it is longer") {
  TestLoop game;
  Window::Resize({1080, 1920});
  Node* screen = Copy(GetAsset<Node>("ui/screen"));
  game.Frame();
  auto& field = *Copy(GetAsset<Node>("ui/drop_down"), screen)->Get<DropDown>();
  for (const float height : {0.9f, 0.5f, 0.1f})
    for (const int lines : {2, 8, 60}) {
      CAPTURE(height);
      CAPTURE(lines);
      field.node->SetPosition(AreaOf(*screen).WorldPoint({0.5f, height}));
      field.SetOptions(std::vector<std::string>(lines, "one"));
      field.Open();
      const Rectangle& list = AreaOf(*field.node->FindChild("List"));
      CHECK(list.WorldPoint(Vec2(0)).y >= 0);
      CHECK(list.WorldPoint(Vec2(1)).y <= AreaOf(*screen).WorldPoint(Vec2(1)).y);
      const auto& view = *list.node->GetInChildren<ScrollView>();
      // How many lines fit into the visible part, with fractions.
      const float seen = view.ViewportSize().y / view.ContentSize().y * float(lines);
      CAPTURE(seen);
      // Short lists show in full. A long one must end within a line, so that a cut line tells
      // there is more: 10.4 lines pass, 10.9 don't. The outer brackets are needed, as CHECK would
      // otherwise take the condition apart.
      CHECK((lines < 60 ? seen == doctest::Approx(lines) : std::abs(seen - std::floor(seen) - 0.5f) < 0.2f));
    }
}
