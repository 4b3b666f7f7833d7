/*
 * Draws into offscreen windows and checks the result, then covers image files and the choice of a
 * window size. A statically registered collector adds one red sphere to the picture while hasBall
 * is true, so the tests that need it set the flag before they draw and clear it before they close
 * the window. ShowsBall draws one picture and reads pixels back, which the tests repeat after a
 * change of size, context or quality. Where pixels would tell too little, the tests compare
 * triangle counts, target memory or what was logged.
 */
#include "engine/graphics/window.h"

#include <doctest/doctest.h>

#include "engine/base/log.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/frame_costs.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/quality.h"
#include "engine/graphics/textures/image.h"
#include "tests/engine/graphics/target_memory.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

static bool hasBall = false;
static const AtCollect redBall([](Parts& parts) {
  if (hasBall && parts.Begin({Vec3(-1), Vec3(1)}, Layer()))
    parts.Add(Shape::Sphere, {.color = Pack(Color::Hex(0xff0000))});
});

// From three units before the origin the sphere covers the middle pixel, while pixel (1, 1) still
// shows the background, which must be blue. The limit on green keeps a white or grey middle from
// passing as red. The size is read from the window at each call, so the check follows a Resize.
static bool ShowsBall() {
  View view;
  view.eye = {0, 0, -3}, view.pixels = Window::Size();
  view.Update();
  DrawPicture({&view, 1});
  Color middle = Window::PixelAt(Window::Size() / 2), corner = Window::PixelAt({1, 1});
  return middle.r > 0.5f && middle.g < 0.4f && corner.b > 0.5f;
}

TEST_CASE("draws without a display, in any size, and goes on after the context was lost") {
  hasBall = true;
  SetQuality(Quality::Low());
  REQUIRE(Window::Open({"", {90, 160}, true}));
  CHECK(ShowsBall());
  Window::Resize({200, 300});
  CHECK(ShowsBall());
  // Nothing is opened again before the next picture, so drawing itself has to restore what went
  // with the context.
  Window::LoseContext();
  CHECK(ShowsBall());
  SetQuality(Quality());
  CHECK(ShowsBall());
  hasBall = false;
  Window::Close();
  CHECK_FALSE(Window::IsOpen());
  CHECK_FALSE(Window::BeginFrame());
}

TEST_CASE("a crowd costs small shapes some corners, but no large ones, and no portrait") {
  TestLoop loop;
  REQUIRE(Window::Open({"", {90, 160}, true}));
  CameraTexture portrait;
  portrait.Resize({64, 64});
  auto* camera = NewNode("Camera")->Add<Camera>();
  camera->texture = &portrait;
  View view;
  // Returns the triangles of the last picture, or with isApart those of the camera's own texture:
  // StartCounting stands between the two so that the picture drawn before is not counted along.
  // Shadows are off, as drawing them would cost triangles too.
  auto triangles = [&](float distance, bool isApart, int shared) {
    Quality quality;
    quality.shadowSize = 0, quality.triangles = shared;
    SetQuality(quality);
    view.eye = {0, 0, -distance}, view.pixels = Window::Size();
    view.Update();
    camera->node->SetPosition(view.eye);
    for (int frame = 0; frame < 200; ++frame) DrawPicture({&view, 1});  // until the sharing is settled
    if (isApart) StartCounting(), DrawApart(*camera);
    return CostsOfFrame().triangles;
  };
  constexpr float near = 10, far = 40;
  hasBall = true;
  for (auto [distance, isApart, isCoarse] : {std::tuple(far, false, true), {near, false, false}, {far, true, false}}) {
    CAPTURE(distance);
    CAPTURE(isApart);
    // The same view is counted with one triangle to share and with a million. Fewer in the first
    // case means that the shape lost corners, which only the far sphere in the shared picture may
    // do.
    CHECK((triangles(distance, isApart, 1) < triangles(distance, isApart, 1'000'000)) == isCoarse);
  }
  // A million is more than the scene needs, so this is its full cost. Granting exactly that much
  // must not make anything coarser yet.
  const int enough = triangles(far, false, 1'000'000);
  CHECK(triangles(far, false, enough) == enough);
  DrawApart(*camera);
  DrawPicture({&view, 1});
  CHECK(CostsOfFrame().triangles == enough);  // a portrait takes nothing of what the picture may have
  hasBall = false;
  Window::Close();
}

TEST_CASE("edges are as smooth as the device can do, and what that takes goes with the quality that needed it") {
  // 90 * 160 * 4 = 57600 bytes, one target of the window's size with four bytes for each pixel.
  constexpr size_t picture = 90 * 160 * 4;  // bytes
  struct Case {
    const char* name;
    int samples;
    float resolution;
    size_t pictures;  // in memory, with those of the depth
  };
  // With four samples, colour and depth take four pictures each, and the smoothed result one more.
  // Asking for 64 samples must end at the same nine. The order of the cases matters: the last one
  // needs again what the plain and coarse ones had to give back.
  constexpr Case cases[] = {{"smooth", 4, 1, 4 + 4 + 1},
                            {"more than any device has", 64, 1, 4 + 4 + 1},
                            {"plain", 1, 1, 2},
                            {"coarse", 1, 0.5f, 1},  // and two quarters
                            {"smooth again", 4, 1, 4 + 4 + 1}};
  hasBall = true;
  REQUIRE(Window::Open({"", {90, 160}, true}));
  for (const Case& one : cases) {
    INFO(one.name);
    Quality quality = Quality::Low();
    quality.shadowSize = 0, quality.samples = one.samples, quality.resolution = one.resolution;
    SetQuality(quality);
    CHECK(ShowsBall());
    // The division drops fractions. At half resolution colour and depth take a quarter each beside
    // the full picture, so 1 + 0.25 + 0.25 = 1.5 counts as 1.
    CHECK(TargetMemory() / picture == one.pictures);
  }
  hasBall = false;
  Window::Close();
}

TEST_CASE("all shaders compile in every quality") {
  // Gathers whatever is logged while it lives, so a complaint about a shader ends up in heard and
  // fails the comparison with the empty string.
  struct Listener : LogListener {
    std::string heard;
    void Hear(LogLevel, std::string_view message) override { heard += message; }
  } listener;
  REQUIRE(Window::Open({"", {16, 16}, true}));
  for (int taps : {0, 1, 4, 9}) {
    Quality quality;
    // Zero taps turn shadows off, one tap gives shadows without fine light, and four and nine give
    // both.
    quality.shadowSize = taps ? 64 : 0, quality.shadowTaps = taps, quality.fineLight = taps > 1;
    SetQuality(quality);
    WarmUpDrawing();
  }
  CHECK(listener.heard == "");
  Window::Close();
}

TEST_CASE("pictures survive being written and read; damaged ones say so") {
  Image image;
  image.size = {3, 2};
  // 3 * 2 pixels of four bytes make 24, and the largest value is 23 * 10 = 230, which still fits a
  // byte.
  for (int i = 0; i < 24; ++i) image.pixels.push_back(uint8_t(i * 10));
  std::vector<std::byte> file = EncodePng(image);
  CHECK(DecodeImage(file).pixels == image.pixels);
  // JPEG loses detail even in a plain grey, so the value may be off by up to three, unlike the PNG
  // above, which must match exactly.
  Image nearly = DecodeImage(EncodeJpeg({{9, 8}, std::vector<uint8_t>(9 * 8 * 4, 200)}));
  CHECK(nearly.size == Int2(9, 8));
  CHECK(std::abs(nearly.pixels[0] - 200) < 4);

  Image tall{.size = {5, 70}, .pixels = {}};
  for (int i = 0; i < 5 * 70 * 4; ++i) tall.pixels.push_back(uint8_t(i / 8));
  const std::vector<std::byte> photo = EncodeJpeg(tall);
  Image whole = DecodeImage(photo);
  // ReadJpeg counts its rows from the opposite end to DecodeImage, so the whole picture is turned
  // over before the two are compared.
  whole.Flip();
  std::vector<uint8_t> strips(whole.pixels.size());
  ReadJpeg(photo, [&](int row, int rowCount, const uint8_t* pixels) {
    // Each strip is placed by its own row number, so the result does not depend on how many rows
    // come at once.
    std::copy_n(pixels, whole.RowSize() * size_t(rowCount), &strips[whole.RowSize() * size_t(row)]);
  });
  CHECK(strips == whole.pixels);

  // A PNG's signature and header chunk take 8 + 25 = 33 bytes, so a cut at 40 leaves the header
  // whole and the damage shows only behind it.
  std::vector<std::byte> cut(file.begin(), file.begin() + 40);
  CHECK_THROWS_WITH_AS(DecodeImage(cut), doctest::Contains("damaged PNG"), std::runtime_error);
  std::vector<std::byte> jpeg(64, std::byte(0xff));
  // These two bytes open a JPEG, so the data is taken for one and fails later than the eight zeros
  // below, which match no format.
  jpeg[1] = std::byte(0xd8);
  CHECK_THROWS_WITH_AS(DecodeImage(jpeg), doctest::Contains("damaged JPEG"), std::runtime_error);
  CHECK_THROWS_WITH(DecodeImage(std::vector<std::byte>(8)), "neither a PNG nor a JPEG");
}

TEST_CASE("unless a size is asked for, the picture is the largest upright one that fits the display") {
  // The results are whole multiples of 9 x 16: here 53 * 9 = 477 and 53 * 16 = 848, which leaves
  // some of the 900 rows free. The upright display below is bound by its width instead: 1080 = 120
  // * 9 gives 120 * 16 = 1920.
  CHECK(Window::SizeThatFits({1600, 900}) == Int2(477, 848));
  CHECK(Window::SizeThatFits({2560, 1400}) == Int2(765, 1360));
  CHECK(Window::SizeThatFits({1080, 2400}) == Int2(1080, 1920));
  REQUIRE(Window::Open({.title = "test", .offscreen = true}));
  CHECK(Window::Size() == Int2(540, 960));
  Window::Close();
}
