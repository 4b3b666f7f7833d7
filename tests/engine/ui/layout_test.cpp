/*
 * Checks where elements and groups put their rectangles, with expected places worked out by hand.
 * Desk builds elements from a size and anchors written as text, and AddGroup puts a Row, Column or
 * Grid on such an element. Groups follow their children within a frame, so the cases run a Frame
 * before they measure, or call Layout::Rebuild or Apply where the result is needed at once. Least
 * and Most give the lower left and upper right corners in the world.
 */
#include "engine/ui/layout.h"

#include "engine/ui/label.h"

#include "tests/engine/test_loop.h"

using namespace Engine;

struct Desk : TestLoop {
  Rectangle& Add(Node* parent, Vec2 size, std::string_view anchors = "center") {
    auto* element = NewNode("element", parent)->Add<Rectangle>();
    Anchors read;
    REQUIRE(TextForm<Anchors>::FromText(read, anchors));
    element->SetAnchors(read);
    element->SetSize(size);
    return *element;
  }
  template <class T>
  T& AddGroup(Node* parent, Vec2 size) {
    return *Add(parent, size).node->Add<T>();
  }
};

static Vec2 Least(const Rectangle& element) { return element.WorldPoint({0, 0}); }
static Vec2 Most(const Rectangle& element) { return element.WorldPoint({1, 1}); }

TEST_CASE("an element stays where its anchors hold it") {
  Desk desk;
  Rectangle& outer = desk.Add(nullptr, {400, 200});
  // The middle lies at (200, 100), so the lower left corner is at 0 and the places in the table
  // count from it.
  outer.node->SetPosition({200, 100, 0});

  struct Case {
    const char *anchors, *margin;
    Vec2 size, least, most, mostWhenWider;
  };
  // Four margins go left, top, right, bottom: "fill" with 10 20 30 40 leaves x from 10 to 370 and
  // y from 40 to 180. When the parent widens by 100, an element in the middle moves by 50, one on
  // the right by 100, and one on the left stays.
  for (const Case& c : {Case{"center", "0", {100, 50}, {150, 75}, {250, 125}, {300, 125}},
                        Case{"top left", "10 20", {100, 50}, {10, 130}, {110, 180}, {110, 180}},
                        Case{"right", "10", {100, 50}, {290, 75}, {390, 125}, {490, 125}},
                        Case{"fill", "10 20 30 40", {360, 140}, {10, 40}, {370, 180}, {470, 180}},
                        Case{"fill top", "10", {380, 50}, {10, 140}, {390, 190}, {490, 190}},
                        Case{"0.5 0 1 0.5", "0", {200, 100}, {200, 0}, {400, 100}, {500, 100}}}) {
    CAPTURE(c.anchors);
    Rectangle& element = desk.Add(outer.node, c.size, c.anchors);
    Edges margin;
    REQUIRE(TextForm<Edges>::FromText(margin, c.margin));
    element.SetMargin(margin);
    element.SetSize(c.size);
    CHECK(Least(element) == c.least);
    CHECK(Most(element) == c.most);

    // With the pivot on the left edge at x = 0 the rectangle is the same as before, so setting the
    // width back to 400 restores it for the next case.
    outer.SetPivot({0, 0.5f});  // grows to the right only
    outer.node->SetPosition({0, 100, 0});
    outer.SetWidth(500);
    CHECK(Most(element) == c.mostWhenWider);
    outer.SetWidth(400);
  }
}

TEST_CASE("what lies in an element keeps its place when that is held elsewhere") {
  Desk desk;
  Rectangle& outer = desk.Add(nullptr, {400, 200});
  Rectangle& row = desk.Add(outer.node, {100, 40});
  Rectangle& inner = desk.Add(row.node, {20, 20}, "right");
  row.SetAnchors({{0, 1}, {0, 1}});  // and with them its pivot
  row.SetAnchoredPosition({30, -10});
  // The contents move along with the row's new pivot: `inner` is still at the right edge, (40 -
  // 20) / 2 = 10 above the bottom.
  CHECK(Most(inner).x == Most(row).x);
  CHECK(Least(inner).y == Least(row).y + 10);
}

TEST_CASE("moving the object of an element moves the element") {
  Desk desk;
  Rectangle& outer = desk.Add(nullptr, {400, 200});
  Rectangle& element = desk.Add(outer.node, {100, 100}, "left");
  element.SetAnchoredPosition({30, 0});
  element.node->SetLocalPosition(element.node->LocalPosition() + Vec3(5, 7, 0));
  CHECK(element.AnchoredPosition() == Vec2(35, 7));
  outer.SetWidth(600);
  CHECK(element.AnchoredPosition() == Vec2(35, 7));

  SUBCASE("laid over another one with a different pivot") {
    Rectangle& target = desk.Add(outer.node, {80, 40}, "bottom right");
    element.node->SetPosition(target.node->Position());
    element.SetAnchoredPosition(element.AnchoredPosition() + (0.5f - target.Pivot()) * target.Size());
    element.SetPivot(Vec2(0.5f));
    element.SetSize(target.Size());
  }
  SUBCASE("a copy keeps its position, but under another parent it counts from there") {
    Rectangle& wide = desk.Add(nullptr, {1000, 200});
    Rectangle& copy = *Copy(*element.node, wide.node)->Get<Rectangle>();
    CHECK(copy.AnchoredPosition() == Vec2(35, 7));
    // Counted from the middle of the parent: the left edge is at -500 in the one 1000 wide, at
    // -300 in the one 600 wide. SetParent with false keeps the anchored position, without it the
    // place in the world.
    CHECK(copy.node->LocalPosition().x == -500 + 35);
    copy.node->SetParent(outer.node, false);
    CHECK(copy.node->LocalPosition().x == -300 + 35);
    Vec3 before = copy.node->Position();
    copy.node->SetParent(wide.node);
    CHECK(copy.node->Position() == before);
  }
}

TEST_CASE("a column holds living, active children and follows them") {
  Desk desk;
  Column& column = desk.AddGroup<Column>(nullptr, {200, 0});
  column.SetSpacing(10);
  column.node->Add<FitSize>()->width = false;
  Rectangle& own = *column.node->Get<Rectangle>();
  std::vector<Ref<Rectangle>> rows;
  for (int i = 0; i < 3; ++i) rows.push_back(&desk.Add(column.node, {100, 40}));
  desk.Frame();
  // 3 * 40 + 2 * 10 = 140, and the first row's middle is 70 - 20 = 50 above the column's.
  CHECK(own.Height() == 140);
  CHECK(rows[0]->node->LocalPosition().y == 50);

  SUBCASE("destroyed ones take no room, in the same call") {
    for (const Ref<Rectangle>& row : rows) Destroy(row->node);
    desk.Add(column.node, {100, 40});
    desk.Add(column.node, {100, 40});
    // The three destroyed rows still count as children, but the layout passes over them: 40 + 10 +
    // 40 = 90.
    CHECK(column.node->ChildCount() == 5);
    Layout::Rebuild(own);
    CHECK(own.Height() == 90);
  }
  SUBCASE("what changes follows before the frame ends") {
    rows[1]->node->SetActive(false);
    desk.Frame();
    CHECK(own.Height() == 90);
    Destroy(rows[0]->node);
    desk.Frame();
    CHECK(own.Height() == 40);
    rows[1]->node->SetActive(true);
    rows[1]->SetHeight(100);
    desk.Frame();
    CHECK(own.Height() == 150);
    rows[1]->node->SetChildIndex(2);
    desk.Frame();
    CHECK(rows[1]->node->LocalPosition().y < rows[2]->node->LocalPosition().y);
  }
  SUBCASE("a group that is off leaves everything in place") {
    column.SetEnabled(false);
    rows[0]->SetHeight(300);
    desk.Frame();
    CHECK(own.Height() == 140);
    column.SetEnabled(true);
    desk.Frame();
    // The height set while the group was off is caught up with: 300 + 40 + 40 + 2 * 10.
    CHECK(own.Height() == 400);
  }
}

TEST_CASE("nested groups measure from the inside and give room from the outside") {
  Desk desk;
  Column& column = desk.AddGroup<Column>(nullptr, {600, 400});
  Row& row = desk.AddGroup<Row>(column.node, {0, 0});
  row.SetSpacing(20);
  Rectangle& icon = desk.Add(row.node, {80, 80});
  Rectangle& name = desk.Add(row.node, {0, 60});
  name.SetGrow(1);
  Layout::Rebuild(*column.Get<Rectangle>());
  // The row gets its height from its tallest child and its width from the column. What the icon
  // and the spacing leave, 600 - 80 - 20 = 500, goes to the child that grows.
  CHECK(row.Get<Rectangle>()->Size() == Vec2(600, 80));
  CHECK(name.Size() == Vec2(500, 60));
  CHECK(Least(icon).x == -300);

  icon.SetSize({100, 120});  // the change goes up to the column and down again
  desk.Frame();
  CHECK(row.Get<Rectangle>()->Height() == 120);
  CHECK(name.Width() == 480);
}

TEST_CASE("a text that may shrink gives way in a row that is too short") {
  Desk desk;
  Row& row = desk.AddGroup<Row>(nullptr, {300, 80});
  Rectangle& icon = desk.Add(row.node, {80, 80});
  Rectangle& area = desk.Add(row.node, {0, 60});
  Label& label = *area.node->Add<Label>();
  label.SetStyle({.smallest = 10, .wrap = false});
  label.SetText("Go");
  desk.Frame();
  CHECK(area.Width() == label.PreferredSize().x);
  CHECK(Least(icon).x > -150);  // both in the middle
  label.SetText("Nutzungsbedingungen");
  desk.Frame();
  CHECK(icon.Width() == 80);
  // The icon keeps its width and the label gets what is left, 300 - 80 = 220.
  CHECK(area.Width() == 220);
}

TEST_CASE("a grid fills its lines from the top left") {
  Desk desk;
  Grid& grid = desk.AddGroup<Grid>(nullptr, {350, 0});  // room for three cells of 100 and a half
  auto* fitter = grid.node->Add<FitSize>();
  fitter->width = false;
  std::vector<Rectangle*> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(&desk.Add(grid.node, {10, 10}));
  desk.Frame();
  // Cells measure 100 whatever size the children had. Three columns take 300, centred, so their
  // middles are at -100, 0 and 100; the fifth child is the second in the second line.
  CHECK(grid.ColumnCount() == 3);
  CHECK(grid.Get<Rectangle>()->Size() == Vec2(350, 200));
  CHECK(Vec2(cells[0]->node->LocalPosition()) == Vec2(-100, 50));
  CHECK(Vec2(cells[4]->node->LocalPosition()) == Vec2(0, -50));
}

TEST_CASE("a fitter measures one direction in the call and leaves the other") {
  Desk desk;
  Row& row = desk.AddGroup<Row>(nullptr, {0, 50});
  auto* fitter = row.node->Add<FitSize>();
  desk.Add(row.node, {100, 40});
  desk.Frame();
  desk.Add(row.node, {70, 90});
  fitter->Apply(Axis::Horizontal);
  // The width takes in the new child, 100 + 70, but the height stays at the 40 of the last frame
  // though the child is 90 high.
  CHECK(row.Get<Rectangle>()->Size() == Vec2(170, 40));
}
