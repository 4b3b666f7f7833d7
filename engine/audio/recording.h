/// A packed sound in memory, shared by everybody who plays it.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Recording {
  std::vector<std::byte> own;  // empty when the bytes lie in the game's pack
  std::span<const std::byte> bytes;
  double seconds = 0;

  /// Throws DataError when they are no sound.
  static std::shared_ptr<const Recording> Of(std::span<const std::byte> packed);
  static std::shared_ptr<const Recording> Of(std::vector<std::byte> downloaded);
};

using RecordingRef = std::shared_ptr<const Recording>;

}  // namespace Engine
