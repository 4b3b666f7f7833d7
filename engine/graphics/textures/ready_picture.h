/// A picture as the graphics processor wants it, so that showing it costs no work: rows from the lowest up, followed by
/// copies of half the size, down to a single pixel.
#pragma once
#include "engine/graphics/textures/image.h"

namespace Engine {

class ReadyPicture {
public:
  ReadyPicture() = default;
  /// Whether a file is one; throws std::runtime_error when it is damaged.
  static bool Is(std::span<const std::byte> file);
  explicit ReadyPicture(std::span<const std::byte> file);
  static std::vector<std::byte> Make(Image image);

  bool IsEmpty() const { return pixels.empty(); }
  Int2 Size() const { return size; }
  int CopyCount() const;
  /// The pixels of each copy, the largest first.
  void ForEachCopy(const std::function<void(int number, Int2 size, const std::byte* pixels)>& show) const;
  Image Largest() const;

private:
  Int2 size{0};
  std::span<const std::byte> pixels;  // of all copies; they belong to the file
};

}  // namespace Engine
