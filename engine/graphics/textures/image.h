/// Pictures as plain pixels: from PNG and JPEG, and back.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Image {
  Int2 size{0};
  std::vector<uint8_t> pixels;  // red, green, blue, alpha; rows from the top

  bool IsEmpty() const { return pixels.empty(); }
  size_t RowSize() const { return size_t(4) * size_t(size.x); }
  uint8_t* Row(int y) { return pixels.data() + RowSize() * size_t(y); }
  /// Turns it upside down.
  void Flip();
};

/// Throws std::runtime_error that says what is wrong with the data.
Image DecodeImage(std::span<const std::byte> file);

bool IsJpeg(std::span<const std::byte> file);
Int2 SizeOfJpeg(std::span<const std::byte> file);
/// A few rows at a time, so that they never lie in memory all together. `row` counts from the bottom; the lowest of the
/// strip comes first.
void ReadJpeg(std::span<const std::byte> file,
              const std::function<void(int row, int rowCount, const uint8_t* pixels)>& takeStrip);

std::vector<std::byte> EncodePng(const Image& image);
/// Small, and only nearly the same.
std::vector<std::byte> EncodeJpeg(const Image& image);

}  // namespace Engine
