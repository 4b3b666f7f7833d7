/*
 * Drives a recycling grid, a carousel, a joystick, tabs and an input field through a TestInterface
 * whose middle lies at pixel {540, 960}. The tests build nodes, feed fingers or keys, let frames
 * pass and then ask the control what it shows or tells. Input is handed over first and checked
 * only after a frame, so the order of these steps matters. The grid has a cell type of its own,
 * whose instances report to the one Shelf that the grid holds as its context.
 */
#include <numeric>

#include "engine/ui/controls/carousel.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/joystick.h"
#include "engine/ui/controls/recycling_grid.h"
#include "engine/ui/controls/tabs.h"
#include "tests/engine/ui/interface.h"

using namespace Engine;

// Only the length of visible has a meaning: a cell that hides takes off the last entry, whichever
// index that is.
struct Shelf {
  int bound = 0;
  std::vector<int> visible;
};

class Shelved : public GridCell<int, Shelf> {
public:
  void UpdateContent(const int& item) override {
    shown = item;
    ++context->bound;
  }
  // A hide has to follow a show, since pop_back on an empty vector is undefined.
  void SetVisible(bool visible) override {
    GridCell::SetVisible(visible);
    if (visible)
      context->visible.push_back(index);
    else
      context->visible.pop_back();
  }
  int shown = -1;
  FIELDS(Shelved)
};
class ShelfGrid : public RecyclingGrid<Shelved> {
public:
  FIELDS(ShelfGrid)
};

TEST_CASE("a recycling grid has cells only for what can be seen") {
  TestInterface ui;
  auto& grid = ui.Add<ShelfGrid>("grid", {550, 400});
  auto& content = ui.Add("content", {550, 0}, {}, grid.node);
  Node* model = ui.Add<Shelved>("cell", {100, 100}, {}, grid.node).node;
  grid.SetContent(content.Get<Rectangle>());
  grid.SetCells(model, {80, 80}, {20, 20});

  struct Case {
    float width;
    int columns;
  };
  // A column takes 80 + 20 = 100, and the width has to exceed the sum: 500 gives 4 columns, not 5,
  // and 101 gives one where 100 gives none.
  for (const Case& c : {Case{500, 4}, Case{550, 5}, Case{499, 4}, Case{0, 0}, Case{100, 0}, Case{101, 1}}) {
    CAPTURE(c.width);
    grid.Get<Rectangle>()->SetWidth(c.width);
    CHECK(grid.ColumnCount() == c.columns);
  }
  grid.Get<Rectangle>()->SetWidth(550);

  std::vector<int> items(1000);
  std::iota(items.begin(), items.end(), 0);
  grid.SetItems(items);
  // 1000 items in 5 columns are 200 rows of 100, less the gap after the last one.
  CHECK(content.Get<Rectangle>()->Height() == 200 * 100 - 20);
  grid.SetNormalizedPosition({0, 1});
  ui.Frame();
  // Sorted, as recycled cells needn't be children in the order of their items. The model's shown
  // stays -1, so a front of 0 also proves that it isn't counted.
  auto shown = [&] {
    std::vector<int> numbers;
    for (Shelved* cell : grid.node->GetAllInChildren<Shelved>()) numbers.push_back(cell->shown);
    std::sort(numbers.begin(), numbers.end());
    return numbers;
  };
  // Four rows of 5 fill the height of 400; the limit of 30 leaves room for two rows more.
  REQUIRE(shown().size() >= 20);
  CHECK(shown().front() == 0);
  CHECK(shown().size() <= 30);
  CHECK(grid.context.visible.size() == shown().size());

  int before = grid.context.bound;
  ui.Frame(5);
  CHECK(grid.context.bound == before);
  grid.SetNormalizedPosition({0, 0});
  ui.Frame();
  CHECK(shown().back() == 999);
  CHECK(shown().size() <= 30);
  CHECK(model->Parent()->ChildCount() <= 2 + 30);

  // No frame passes before the check, so SetItems itself has to put the surplus cells away.
  grid.SetItems({7});
  CHECK(shown() == std::vector<int>{7});
  CHECK(grid.context.visible.size() == 1);
}

TEST_CASE("a carousel comes to rest on a page") {
  TestInterface ui;
  auto& carousel = ui.Add<Carousel>("carousel", {600, 300});
  auto& content = ui.Add("content", {0, 300}, {}, carousel.node);
  content.node->Add<Row>();
  content.node->Add<FitSize>();
  for (int i = 0; i < 5; ++i) ui.Add("page", {400, 300}, {}, content.node);
  carousel.SetContent(content.Get<Rectangle>());
  ui.Frame(2);
  std::vector<int> told;
  carousel.pageChanged.Add(&carousel, [&](int page) { told.push_back(page); });
  auto middleOf = [&](int page) { return ui.MiddleOf(*content.node->Child(page)->Get<Panel>()).x; };

  carousel.JumpTo(3);
  CHECK(middleOf(3) == doctest::Approx(540));
  // 250 is more than half of a page's 400, so the next page wins.
  ui.Drag({540, 960}, {-250, 0});
  ui.Pass(1);
  CHECK(middleOf(4) == doctest::Approx(540).epsilon(0.001));
  ui.Drag({540, 960}, {-250, 0});  // there is none behind the last
  ui.Pass(1);
  CHECK(middleOf(4) == doctest::Approx(540).epsilon(0.001));
  // After 0.3 of the 0.66 seconds it is still under way, after 0.8 it has arrived.
  carousel.MoveTo(0, 0.66f);
  ui.Pass(0.3f);
  CHECK(middleOf(0) < 500);
  ui.Pass(0.5f);
  CHECK(middleOf(0) == doctest::Approx(540));
  // Neither the fruitless drag nor the pages passed on the way from 4 to 0 are told.
  CHECK(told == std::vector<int>{3, 4, 0});

  Fingers::Press(1, {800, 960});
  ui.Frame();
  Fingers::Move(1, {750, 960});
  // The last argument leaves finger 0 down, so that finger 1 can be lifted first without settling
  // the page.
  ui.Drag({540, 960}, {-250, 0}, false);
  Fingers::Lift(1);  // while another one has it
  ui.Frame();
  CHECK(carousel.Current() == 0);
  Fingers::Lift(0);
  ui.Frame();
  CHECK(carousel.Current() == 1);
}

TEST_CASE("a joystick appears under the finger and tells where it points") {
  TestInterface ui;
  auto& joystick = ui.Add<Joystick>("joystick", {1080, 900});
  auto& plate = ui.Add("plate", {260, 260}, {0, -200}, joystick.node);
  auto& stick = ui.Add("stick", {100, 100}, {}, plate.node);
  plate.SetStopsTouches(false);
  joystick.SetParts(plate.Get<Rectangle>(), stick.Get<Rectangle>(), 100);
  ui.Frame();
  std::string told;
  joystick.pointerDown.Add(&joystick, [&] { told += "down "; });
  joystick.pointerUp.Add(&joystick, [&] { told += "up "; });

  // The plate jumps to where the finger came down and stays there; 50 of the radius of 100 give
  // 0.5.
  ui.Drag({300, 800}, {0, 50}, false);
  CHECK(ui.MiddleOf(plate) == Vec2(300, 800));
  CHECK(joystick.Axes() == Vec2(0, 0.5f));
  // Four times the radius away, yet the length is held at 1.
  Fingers::Move(0, {300 + 400, 800});
  ui.Frame();
  CHECK(joystick.Horizontal() == doctest::Approx(1));
  CHECK(glm::length(joystick.Axes()) == doctest::Approx(1));
  Fingers::Lift(0);
  ui.Frame();
  CHECK(joystick.Axes() == Vec2(0));
  CHECK(ui.MiddleOf(plate) == Vec2(540, 760));
  CHECK(told == "down up ");

  // PixelFor is the inverse of Axes: pressing at its pixel for zero and moving to another has to
  // give those axes back.
  Fingers::Press(0, *joystick.PixelFor({0, 0}));
  ui.Frame();
  Fingers::Move(0, *joystick.PixelFor({0.6f, -0.5f}));
  ui.Frame();
  CHECK(glm::distance(joystick.Axes(), Vec2(0.6f, -0.5f)) < 1e-3f);
  Fingers::Lift(0);
  ui.Frame();

  Fingers::Press(0, {300, 800});
  ui.Frame();
  // Going inactive under a finger tells the release at once, without a frame.
  joystick.node->SetActive(false);
  CHECK(told == "down up down up down up ");
}

TEST_CASE("tabs show one page at a time") {
  TestInterface ui;
  auto& tabs = ui.Add<Tabs>("tabs", {600, 100});
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Node>> pages;
  for (int i = 0; i < 3; ++i) {
    buttons.push_back(&ui.Add<Button>("tab", {200, 100}, {200 * (i - 1), 0}, tabs.node));
    pages.push_back(ui.Add("page", {600, 400}, {0, -300}).node);
  }
  tabs.SetTabs(buttons, pages);
  CHECK(pages[0]->IsActive());
  CHECK(!pages[2]->IsActive());
  ui.Tap({740, 960});
  CHECK(tabs.Chosen() == 2);
  CHECK(pages[2]->IsActive());
  CHECK(!pages[0]->IsActive());
}

TEST_CASE("a field takes what is typed while it is chosen") {
  TestInterface ui;
  auto& field = ui.Add<InputField>("field", {400, 80});
  Keyboard::Type("lost");
  ui.Frame();
  ui.Tap({540, 960});
  CHECK(field.IsFocused());
  Keyboard::Type("Đảo");
  ui.Frame();
  CHECK(field.Text() == "Đảo");
  // Caret and deletion go by whole letters, though these take several bytes in UTF-8: the caret
  // steps over "o", then the letter before it goes.
  Keyboard::Press(Key::Left);
  Keyboard::Release(Key::Left);
  ui.Frame();
  Keyboard::Press(Key::Backspace);
  Keyboard::Release(Key::Backspace);
  ui.Frame();
  CHECK(field.Text() == "Đo");
  Keyboard::Type("ê");
  ui.Frame();
  CHECK(field.Text() == "Đêo");
  std::string ended;
  field.ended.Add(&field, [&](const std::string& text) { ended = text; });
  ui.Tap({540, 1500});
  CHECK(!field.IsFocused());
  CHECK(ended == "Đêo");
}
