/*
 * Turns the coverage of a drawing into a picture of signed distances to its edge. Make fills two
 * padded grids with squared starting distances, one for each side of the edge, spreads both along
 * columns and then rows, and joins their roots into bytes. The work buffers are members and are
 * reused, so one maker can't serve two calls at once.
 */
#include "engine/text/distance.h"

namespace Engine {

// Stands for "no edge known here"; Spread passes over such values as tips.
constexpr float far = 1e10f;

/// Every value is the tip of a parabola; the result is the lower envelope of all of them (Felzenszwalb and
/// Huttenlocher).
void DistanceMaker::Spread(float* values, int count, int stride) {
  int last = 0;
  lowest[0] = 0;
  // Tip k is the lowest from border[k] to border[k + 1].
  border[0] = -far;
  border[1] = far;
  // Copied because the results overwrite `values` while the originals are still needed.
  for (int i = 0; i < count; ++i) line[i] = values[i * stride];
  for (int i = 1; i < count; ++i) {
    if (line[i] >= far) continue;
    float meeting;
    do {
      int other = lowest[last];
      // Where two parabolas cross: equal values at 0 and 4 give 16 / 8 = 2. A tip whose stretch
      // would begin after that point is dropped.
      meeting = (line[i] - line[other] + float(i * i - other * other)) / float(2 * (i - other));
    } while (meeting <= border[last] && --last >= 0);
    ++last;
    lowest[last] = i;
    border[last] = meeting;
    border[last + 1] = far;
  }
  for (int i = 0, part = 0; i < count; ++i) {
    while (border[part + 1] < float(i)) ++part;
    int tip = lowest[part];
    values[i * stride] = line[tip] + float((i - tip) * (i - tip));
  }
}

void DistanceMaker::SpreadBothWays(std::vector<float>& values, Int2 size) {
  // The row pass adds squared horizontal distances to the vertical ones, which gives the
  // straight-line distance squared.
  for (int x = 0; x < size.x; ++x) Spread(&values[x], size.y, size.x);
  for (int y = 0; y < size.y; ++y) Spread(&values[y * size.x], size.x, 1);
}

std::span<const uint8_t> DistanceMaker::Make(const uint8_t* coverage, int pitch, Int2 size, int spread) {
  Int2 all = size + 2 * spread;
  size_t count = size_t(all.x * all.y), longest = size_t(std::max(all.x, all.y));
  outside.assign(count, far);
  inside.assign(count, 0);
  line.resize(longest);
  // One more border than tips.
  border.resize(longest + 1);
  lowest.resize(longest);
  for (int y = 0; y < size.y; ++y)
    for (int x = 0; x < size.x; ++x) {
      int covered = coverage[y * pitch + x];
      if (covered == 0) continue;
      size_t place = size_t((y + spread) * all.x + x + spread);
      // A pixel that is half covered lies on the edge.
      float distance = 0.5f - float(covered) / 255;
      // Coverage 51 gives 0.3, so 0.09 outside and 0 inside; 204 gives the reverse.
      outside[place] = distance > 0 ? distance * distance : 0;
      inside[place] = covered == 255 ? far : distance < 0 ? distance * distance : 0;
    }
  SpreadBothWays(outside, all);
  SpreadBothWays(inside, all);
  result.resize(count);
  float scale = 127.0f / float(spread);
  for (size_t i = 0; i < count; ++i) {
    float distance = std::sqrt(inside[i]) - std::sqrt(outside[i]);
    // With a spread of 20, 10 pixels inside give 128 + 63.5, stored as 191.
    result[i] = uint8_t(std::clamp(128 + distance * scale, 0.0f, 255.0f));
  }
  return result;
}

}  // namespace Engine
