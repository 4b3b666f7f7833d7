/*
 * Changes a small tree of coloured squares and reads the screen after the changes, to see that no
 * old picture is kept. SmallScreen opens a window in which one unit is one pixel. Its At draws a
 * frame first and then names the colours at a point, so a check sees the state left by the lines
 * above it.
 */
#include "engine/ui/canvas.h"

#include "tests/engine/ui/interface.h"

using namespace Engine;

/// One unit to a pixel, and coloured squares of 40 units.
struct SmallScreen : TestInterface {
  SmallScreen() {
    REQUIRE(Window::Open({"", {108, 192}, true}));
    Frame();
    canvas->Get<Canvas>()->SetReference({108, 192});
  }
  ~SmallScreen() { Window::Close(); }

  Panel& Square(std::string name, Color color, Vec2 offset = Vec2(0), Node* parent = nullptr) {
    Panel& square = Add(std::move(name), {40, 40}, offset, parent);
    square.SetColor(color);
    return square;
  }
  /// What shows at some units from the middle.
  std::string At(float x, float y) {
    // y goes up in the interface and down in the picture. A channel counts above 0.97, so a
    // half-faded square gives an empty name.
    Frame();
    Color color = Window::PixelAt({int(54 + x), int(96 - y)});
    std::string name;
    if (color.r > 0.97f) name += "red";
    if (color.g > 0.97f) name += "green";
    if (color.b > 0.97f) name += "blue";
    return name;
  }
};

TEST_CASE("whatever changes shows in the same frame") {
  SmallScreen ui;
  Node* group = ui.Add<AlphaGroup>("group", {100, 100}).node;
  // Add put a Panel on the group too; without it just the two squares draw.
  Destroy(group->Get<Panel>());
  // `low` covers x from -20 to 20 and `high` from -10 to 30: at 0 the later one shows, at -15
  // there is `low` alone.
  Panel& low = ui.Square("low", red, {}, group);
  Panel& high = ui.Square("high", green, {10, 0}, group);
  CHECK(ui.At(0, 0) == "green");
  CHECK(ui.At(-15, 0) == "red");

  SUBCASE("places, of the object itself or of one around it") {
    high.node->SetLocalPosition({30, 0, 0});
    CHECK(ui.At(0, 0) == "red");
    group->SetLocalPosition({0, 50, 0});
    CHECK(ui.At(0, 0) == "");
    CHECK(ui.At(0, 50) == "red");
    low.node->SetLocalScale(0.5f);
    CHECK(ui.At(-15, 50) == "");
  }
  SUBCASE("colours and the order of the tree") {
    high.SetColor(blue);
    CHECK(ui.At(0, 0) == "blue");
    high.node->SetChildIndex(0);
    CHECK(ui.At(0, 0) == "red");
  }
  SUBCASE("what comes and goes") {
    high.node->SetActive(false);
    CHECK(ui.At(0, 0) == "red");
    Destroy(low.node);
    CHECK(ui.At(0, 0) == "");
    high.node->SetActive(true);
    CHECK(ui.At(0, 0) == "green");
    high.node->SetParent(nullptr);
    CHECK(ui.At(0, 0) == "");
  }
  SUBCASE("groups, masks and canvases") {
    group->Get<AlphaGroup>()->SetAlpha(0.5f);
    CHECK(ui.At(0, 0) == "");
    group->Get<AlphaGroup>()->SetAlpha(1);
    // The mask leaves x from -10 to 10, so 15 is cut although `high` reaches 30.
    group->Get<Rectangle>()->SetSize({20, 100});
    group->Add<Mask>();
    CHECK(ui.At(0, 0) == "green");
    CHECK(ui.At(15, 0) == "");
    group->Get<Mask>()->SetEnabled(false);
    CHECK(ui.At(15, 0) == "green");
    // A canvas of its own with an order lifts `low` above its later sibling.
    low.node->Add<Canvas>()->SetOrder(1);
    CHECK(ui.At(0, 0) == "red");
    low.node->Get<Canvas>()->SetEnabled(false);
    low.node->Get<Canvas>()->SetOrder(2);  // which doesn't bring it back
    CHECK(ui.At(0, 0) == "green");
    ui.canvas->Get<Canvas>()->SetEnabled(false);
    CHECK(ui.At(0, 0) == "");
  }
}

TEST_CASE("an element that can't be drawn leaves the others on the screen") {
  SmallScreen ui;
  ExpectError("drawing broken");
  Destroy(ui.Square("broken", red).Get<Rectangle>());
  ui.Square("fine", green, {30, 0});
  CHECK(ui.At(30, 0) == "green");
}
