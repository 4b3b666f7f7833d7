/*
 * Fills a DrawList with boxes, masks, images and text, draws it and reads pixels back. A Screen
 * points `shown` at its list; its Draw makes a picture, which calls the function registered in
 * `canvas`, and that draws the list. As `shown` is a single pointer, one Screen can be in use at a
 * time. Coordinates count from the bottom left in units of which the window holds 100 x 100. A
 * list lasts between draws, so some cases draw the same one again after a change.
 */
#include "engine/ui/draw.h"
#include "tests/engine/ui/interface.h"

#include <doctest/doctest.h>

#include "engine/graphics/material.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/textures/texture.h"
#include "engine/graphics/window.h"
#include "engine/text/text.h"

using namespace Engine;

static DrawList* shown = nullptr;
static const AtCanvases canvas([](const View* view) {
  // Maps 0 to -1 and 100 to 1, thus 50 to the middle. Depth is flattened to 0, so a box turned out
  // of the screen isn't cut by the near or far plane.
  Mat4 toClip(1);  // one unit to a pixel, from the bottom left
  toClip[0][0] = toClip[1][1] = 2.0f / 100, toClip[2][2] = 0;
  toClip[3] = Vec4(-1, -1, 0, 1);
  if (!view && shown) shown->Draw(toClip, Window::Size());
});

/// A window of 100 x 100 pixels that shows one list on black.
struct Screen {
  DrawList list;

  Screen() {
    REQUIRE(Window::Open({"", {100, 100}, true}));
    // Covers the whole window, so a pixel that nothing else touches reads as "black".
    Box({Vec2(0), Vec2(100)}, Color(0, 0, 0));
    shown = &list;
  }
  ~Screen() {
    shown = nullptr;
    Window::Close();
  }
  void Box(const Rect& box, Paint fill, float radius = 0) {
    BoxLook look;
    look.fill = fill;
    look.radius = radius;
    list.Box(box, look);
  }
  void Draw() {
    View view;
    view.pixels = Window::Size();
    view.Update();
    REQUIRE(Window::BeginFrame());
    DrawPicture({&view, 1});
  }
  /// "red", "green" or whatever shows at a pixel, from the bottom left.
  static std::string At(int x, int y) {
    Color color = Window::PixelAt({x, 99 - y});
    std::string name =
        std::string(color.r > 0.6f ? "red" : "") + (color.g > 0.6f ? "green" : "") + (color.b > 0.6f ? "blue" : "");
    return name.empty() ? "black" : name;
  }
};

TEST_CASE("boxes lie where they are put, turned and rounded, the later ones on top") {
  Screen screen;
  // A radius of half the width makes a circle around (30, 30): (12, 12) is 25 away, outside of its
  // 20. The turned box reaches 14.1 from (75, 75) along the axes, so it holds (75, 62) but not
  // (66, 66), which it would hold unturned.
  screen.Box({{10, 10}, {40, 40}}, red, 20);
  screen.Box({{30, 20}, {10, 10}}, {green, blue});
  screen.list.place = glm::rotate(glm::translate(Mat4(1), Vec3(75, 75, 0)), pi / 4, forward);
  screen.Box({Vec2(-10), Vec2(20)}, blue);
  screen.Draw();
  CHECK(screen.At(12, 12) == "black");
  CHECK(screen.At(20, 30) == "red");
  CHECK(screen.At(35, 21) == "blue");
  CHECK(screen.At(35, 28) == "green");
  CHECK(screen.At(75, 62) == "blue");
  CHECK(screen.At(66, 66) == "black");
}

TEST_CASE("masks cut off what lies outside of them, and of those they lie in") {
  Screen screen;
  MaskNumber outer = screen.list.AddMask({{10, 10}, {40, 80}});
  screen.list.mask = screen.list.AddMask({{20, 20}, {60, 60}}, 30, outer);
  screen.Box({Vec2(0), Vec2(100)}, red);
  screen.list.mask = 0;
  screen.Box({{90, 0}, {10, 10}}, green);
  // Turned away from the screen it is narrower, like what it cuts.
  screen.list.place = glm::rotate(glm::translate(Mat4(1), Vec3(90, 50, 0)), pi / 3, up);
  // The mask takes the place set before this call. Turned by 60 degrees, its 20 units look 10
  // wide, from 85 to 95, so 94 shows and 97 is cut.
  screen.list.mask = screen.list.AddMask({Vec2(-10), Vec2(20)});
  screen.Box({Vec2(-20), Vec2(40)}, blue);
  screen.Draw();
  CHECK(screen.At(94, 50) == "blue");
  CHECK(screen.At(97, 50) == "black");
  CHECK(screen.At(45, 50) == "red");
  CHECK(screen.At(55, 50) == "black");  // outside of the outer one
  CHECK(screen.At(22, 22) == "black");  // in the rounded corner of the inner one
  CHECK(screen.At(95, 5) == "green");
}

TEST_CASE("images show their part of a texture, whole, filled or in nine pieces, however many textures there are") {
  Screen screen;
  // Held by pointer, so a texture stays at its address while the vector grows.
  std::vector<std::unique_ptr<Texture>> textures;
  for (int i = 0; i < 8; ++i) {
    Image image{{4, 4}, std::vector<uint8_t>(64, 0)};
    for (size_t pixel = 0; pixel < 16; ++pixel) {  // a red frame around green, or all blue
      bool isFrame = pixel < 4 || pixel >= 12 || pixel % 4 == 0 || pixel % 4 == 3;
      image.pixels[pixel * 4 + (i % 2 ? 2 : isFrame ? 0 : 1)] = 255;
      image.pixels[pixel * 4 + 3] = 255;
    }
    textures.emplace_back(std::make_unique<Texture>())->smooth = false;
    textures.back()->Set(image);
    screen.list.Image({{float(i * 10), 0}, {10, 10}}, *textures.back());
  }
  Sprite framed;
  framed.texture = textures[0].get();
  // The frame is one pixel of the texture on each side; with a slice scale of 5 it gets 5 units
  // wide, so x = 3 is red and 7 green. Stretched as a whole, it would be 25 wide.
  framed.edges = Vec4(1);
  ImageLook look;
  look.sliceScale = 5;
  screen.list.Image({{0, 20}, {100, 30}}, framed, look);
  look.filled = Filled::Clockwise;
  // A quarter clockwise from the top is the upper right one, and a quarter from the left is 10 of
  // 40 units, up to x = 60.
  look.amount = 0.25f;
  screen.list.Image({{0, 60}, {40, 40}}, *textures[1], look);
  look.filled = Filled::FromLeft;
  screen.list.Image({{50, 60}, {40, 40}}, *textures[1], look);
  screen.Draw();
  for (int i = 0; i < 8; ++i) CHECK(screen.At(i * 10 + 5, 5) == (i % 2 ? "blue" : "green"));
  CHECK(screen.At(3, 35) == "red");
  CHECK(screen.At(7, 35) == "green");
  CHECK(screen.At(50, 47) == "red");
  CHECK(screen.At(30, 90) == "blue");
  CHECK(screen.At(30, 70) == "black");
  CHECK(screen.At(10, 90) == "black");
  CHECK(screen.At(55, 80) == "blue");
  CHECK(screen.At(65, 80) == "black");
}

TEST_CASE("an image with a material of its own lies between what comes before and after it") {
  Screen screen;
  Texture white;
  white.Set({{1, 1}, {255, 255, 255, 255}});
  Material night;
  night.SetShader("image_blend");
  night.SetColor("_NightColor", red);
  screen.list.Image({{0, 0}, {60, 60}}, white);
  screen.list.Image({{20, 20}, {60, 60}}, white, night);
  screen.list.Image({{40, 40}, {60, 60}}, white, ImageLook{.tint = green});
  screen.Draw();
  CHECK(screen.At(10, 10) == "redgreenblue");
  CHECK(screen.At(30, 30) == "redgreenblue");
  CHECK(screen.At(50, 50) == "green");
  // The list follows the material itself, not the values it had when the image was added, so this
  // shows without filling the list again.
  night.SetFloat("_BlendValue", 1);
  screen.Draw();
  CHECK(screen.At(30, 30) == "red");
  CHECK(screen.At(50, 50) == "green");
}

TEST_CASE(
    "icons gather on sheets, also on one that is drawn already, which keep their sharpest copy for wide screens") {
  Screen screen;
  // Out of sight, but it is drawn before the next icon joins the list.
  screen.list.Image({{-200, 0}, {100, 100}}, GetAsset<Sprite>("coin"));
  screen.Draw();
  screen.list.Image({{0, 0}, {100, 100}}, GetAsset<Sprite>("plus"));
  for (int width : {100, 1080, 100}) {
    Window::Resize({width, 100});
    screen.Draw();
    CHECK(screen.At(width / 2, 50) == "redgreenblue");
    CHECK(screen.At(width / 10, 90) == "black");
  }
}

TEST_CASE("letters show in their colour, thinned to nothing, small, and after the graphics context was lost") {
  Screen screen;
  TextLayout bar;
  TextStyle style;
  style.size = 100;
  bar.Set("I", style, {40, 100});
  TextLook look;
  look.outlineColor = green;
  screen.list.Text({0, 0}, bar, look, red);
  TextLook thinned, plain;
  thinned.dilation = -1;
  screen.list.Text({30, 0}, bar, thinned, red);
  plain.outline = 0;
  style.size = 16;
  screen.list.pixelsPerUnit = 1;
  // Text took its letters when it was called, so the layout can be set anew. The tag's blue beats
  // the red handed in below.
  bar.Set("<color=#0000FF>IIIIIIII", style, {60, 100});
  screen.list.Text({60, 0}, bar, plain, red);
  for (bool isLost : {false, true}) {
    if (isLost) Window::LoseContext();
    screen.Draw();
    CHECK(screen.At(20, 50) == "red");
    CHECK(screen.At(6, 50) == "green");
    CHECK(screen.At(50, 50) == "black");
    int blueOnes = 0;
    for (int x = 60; x < 100; ++x) blueOnes += screen.At(x, 50) == "blue";
    CHECK(blueOnes > 5);
  }
  CHECK_FALSE(screen.list.IsOld());
  // The list keeps sight of the look it was given, so a later change to it makes the list old.
  plain.dilation = -0.5f;
  CHECK(screen.list.IsOld());
}
