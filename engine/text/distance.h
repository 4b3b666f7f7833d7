/// How far each pixel of a drawing is from its edge: such a picture stays sharp at any size, and can grow an outline.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class DistanceMaker {
public:
  /// Takes coverage (0 to 255) and gives a picture that is `spread` pixels larger on every side: 128 on the edge, 255
  /// at `spread` pixels inside, 0 as far outside. Good until the next one.
  std::span<const uint8_t> Make(const uint8_t* coverage, int pitch, Int2 size, int spread);

private:
  /// Replaces each value by the smallest sum of another one and the squared distance to it.
  void Spread(float* values, int count, int stride);
  void SpreadBothWays(std::vector<float>& values, Int2 size);

  std::vector<float> outside, inside;  // squared distance to the drawing, and to what is around it
  std::vector<float> line, border;
  std::vector<int> lowest;
  std::vector<uint8_t> result;
};

}  // namespace Engine
