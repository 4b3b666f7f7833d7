/// A picture on the graphics processor.
#pragma once
#include "engine/graphics/image.h"

namespace Engine {

class Texture {
 public:
  /// For the .cpp files that draw.
  unsigned Number() const { return 0; }
};

}  // namespace Engine
