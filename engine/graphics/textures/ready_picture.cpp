/*
 * Packs a picture into one run of bytes that can go to the graphics processor as it stands, and
 * reads such a run back without copying it. Make writes a header, the rows from the lowest up,
 * then copies halved down to one pixel. The constructor adds up the same chain of sizes and
 * accepts just that many bytes after the header. Half and BytesOf serve both sides, so changing
 * them changes the format of files already made.
 */
#include "engine/graphics/textures/ready_picture.h"

#include <bit>

namespace Engine {

struct Header {
  char mark[8] = {'p', 'i', 'c', 't', 'u', 'r', 'e', '1'};
  int32_t width = 0, height = 0;
};

static size_t BytesOf(Int2 size) { return size_t(4) * size_t(size.x) * size_t(size.y); }
// A side stops at 1, so thin pictures still end at a single pixel: 5 x 2, 2 x 1, 1 x 1.
static Int2 Half(Int2 size) { return glm::max(size / 2, 1); }

static void ForEachSize(Int2 size, const std::function<void(Int2)>& call) {
  for (call(size); size != Int2(1); call(size)) size = Half(size);
}

bool ReadyPicture::Is(std::span<const std::byte> file) {
  return file.size() > sizeof(Header) && std::memcmp(file.data(), Header().mark, sizeof(Header().mark)) == 0;
}

// Ask Is first: it makes sure that a whole header is there to copy.
ReadyPicture::ReadyPicture(std::span<const std::byte> file) {
  Header header;
  std::memcpy(&header, file.data(), sizeof(header));
  size = {header.width, header.height};
  pixels = file.subspan(sizeof(header));
  size_t needed = 0;
  bool isPossible = std::min(size.x, size.y) > 0 && std::max(size.x, size.y) <= 1 << 14;
  if (isPossible) ForEachSize(size, [&](Int2 copy) { needed += BytesOf(copy); });
  if (!isPossible || pixels.size() != needed) throw std::runtime_error("damaged picture");
}

void ReadyPicture::ForEachCopy(const std::function<void(int, Int2, const std::byte*)>& show) const {
  int number = 0;
  const std::byte* next = pixels.data();
  ForEachSize(size, [&](Int2 copy) {
    show(number++, copy, next);
    next += BytesOf(copy);
  });
}

// 300 needs 9 bits and gives 9 copies: 300, 150, 75, 37, 18, 9, 4, 2, 1.
int ReadyPicture::CopyCount() const { return int(std::bit_width(unsigned(std::max(size.x, size.y)))); }

Image ReadyPicture::Largest() const {
  auto* begin = reinterpret_cast<const uint8_t*>(pixels.data());
  return {size, std::vector<uint8_t>(begin, begin + BytesOf(size))};
}

/// Each pixel is the mean of four. What can't be seen has no colour to add.
static Image Halved(const Image& large) {
  Image small{Half(large.size), {}};
  small.pixels.resize(BytesOf(small.size));
  uint8_t* next = small.pixels.data();
  for (int y = 0; y < small.size.y; ++y)
    for (int x = 0; x < small.size.x; ++x) {
      int sums[4] = {};
      for (Int2 step : {Int2(0, 0), Int2(1, 0), Int2(0, 1), Int2(1, 1)}) {
        // Where a side is a single pixel, the clamp reads that pixel twice instead of one beyond
        // the edge.
        Int2 from = glm::min(Int2(x, y) * 2 + step, large.size - 1);
        const uint8_t* pixel = &large.pixels[BytesOf({large.size.x, from.y}) + size_t(4) * size_t(from.x)];
        for (int part = 0; part < 3; ++part) sums[part] += pixel[part] * pixel[3];
        sums[3] += pixel[3];
      }
      // One opaque red pixel among three clear ones stays full red, 65152 / 255 = 255, with an
      // alpha of 257 / 4 = 64.
      for (int part = 0; part < 3; ++part) *next++ = uint8_t(sums[3] ? (sums[part] + sums[3] / 2) / sums[3] : 0);
      *next++ = uint8_t((sums[3] + 2) / 4);
    }
  return small;
}

std::vector<std::byte> ReadyPicture::Make(Image image) {
  Header header;
  header.width = image.size.x, header.height = image.size.y;
  std::vector<std::byte> file(reinterpret_cast<std::byte*>(&header), reinterpret_cast<std::byte*>(&header + 1));
  auto add = [&] {
    auto bytes = std::as_bytes(std::span(image.pixels));
    file.insert(file.end(), bytes.begin(), bytes.end());
  };
  image.Flip();
  for (add(); image.size != Int2(1); add()) image = Halved(image);
  return file;
}

}  // namespace Engine
