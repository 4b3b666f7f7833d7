/// A packed sound in memory, shared by everybody who plays it.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

struct Recording {
  std::string own;  // empty when the bytes lie in the game's pack
  std::span<const std::byte> bytes;
  double seconds = 0;

  // Both throw DataError when it is no sound.
  static std::shared_ptr<const Recording> Of(std::span<const std::byte> packed);
  static std::shared_ptr<const Recording> Of(std::string downloaded);
};

using RecordingRef = std::shared_ptr<const Recording>;

}  // namespace Engine
