/*
 * Draws one text in a flat view and reads back single pixels, to see that it stands at its node,
 * mixes its corner colours and faces the view from either side.
 */
#include "engine/text/world_text.h"

#include "engine/graphics/picture.h"
#include "engine/graphics/window.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("a text in the world shows at its place in its colours, and knows its size at once") {
  TestLoop loop;
  REQUIRE(Window::Open({"", {100, 100}, true}));
  auto* text = NewNode("Damage")->Add<WorldText>();
  text->node->SetPosition({2, 0, 5});
  text->node->SetLocalScale(4);
  text->colors.topLeft = text->colors.bottomLeft = Color(1, 0, 0);
  text->colors.topRight = text->colors.bottomRight = Color(0, 0, 1);
  text->SetText("I");
  float narrow = text->Box().size.x;
  text->SetText("III");
  CHECK(text->Box().size.x > 2.5f * narrow);
  // The box counts from the node, so its middle is 0 while the node is at x = 2.
  CHECK(text->Box().Center().x == doctest::Approx(0));
  text->SetText("<b>I");

  View view;
  view.isFlat = true;
  view.pixels = {100, 100};
  auto redAndBlueAt = [&](int x) {
    view.Update();
    REQUIRE(Window::BeginFrame());
    DrawPicture({&view, 1});
    Color color = Window::PixelAt({x, 50});
    return color.g < 0.3f && color.r + color.b > 0.7f;
  };
  CHECK(redAndBlueAt(70));
  CHECK_FALSE(redAndBlueAt(50));
  view.turn = FromDegrees({0, 180, 0});  // it turns toward whoever looks
  view.eye.z = 10;
  // Seen from behind, the 2 units that were 20 pixels right of the middle lie to the left, at 50 -
  // 20 = 30.
  CHECK(redAndBlueAt(30));
  text->node->SetActive(false);
  CHECK_FALSE(redAndBlueAt(30));
  Window::Close();
}
