/*
 * Builds a ready picture from four pixels, then reads its copies back and checks that a shortened
 * file is refused.
 */
#include "engine/graphics/textures/ready_picture.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("a ready picture holds smaller copies, and says when it is damaged") {
  // Red beside what can't be seen, over blue beside green.
  Image image{{2, 2}, {255, 0, 0, 255, 9, 9, 9, 0, 0, 0, 255, 255, 0, 255, 0, 255}};
  std::vector<std::byte> file = ReadyPicture::Make(image);
  REQUIRE(ReadyPicture::Is(file));
  ReadyPicture ready(file);
  CHECK(ready.Size() == Int2(2, 2));
  REQUIRE(ready.CopyCount() == 2);
  std::vector<int> smallest;
  ready.ForEachCopy([&](int copy, Int2 size, const std::byte* pixels) {
    if (copy == 1 && size == Int2(1)) smallest = {int(pixels[0]), int(pixels[1]), int(pixels[2]), int(pixels[3])};
  });
  // Colours are weighted by opacity: three visible pixels share each channel, 255 / 3 = 85, and
  // the unseen 9s add nothing. Opacity is a plain average, 765 / 4, cut to 191.
  CHECK(smallest == std::vector{85, 85, 85, 191});
  Image again = ready.Largest();
  // The stored rows run in the opposite order, so they are flipped before comparing.
  again.Flip();
  CHECK(again.pixels == image.pixels);

  file.pop_back();
  CHECK_THROWS_AS(ReadyPicture{file}, std::runtime_error);
  file[8] = std::byte(0);
  CHECK_THROWS_AS(ReadyPicture{file}, std::runtime_error);
}
