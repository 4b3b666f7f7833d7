/*
 * Draws lines into an image in memory and copies it to a texture that the interface shows. OnWake
 * has to come first, as it creates both. Lines change only the image and mark it as not shown;
 * OnLate then uploads it once, however many lines the frame brought. Clear uploads at once.
 */
#include "game/devtools/recorder/apm_graph.h"

#include "engine/format/number.h"
#include "engine/ui/image_view.h"

namespace Varnholt {

constexpr Color ground = Color::Hex(0x141419);

void APMGraph::OnWake() {
  tex = NewAsset<Texture>();
  drawn.size = size;
  drawn.pixels.resize(drawn.RowSize() * size_t(size.y));
  Clear();
  target->SetTexture(tex);
}

void APMGraph::OnLate() {
  if (!std::exchange(isShown, true)) tex->Set(drawn);
}

// ---- pixels

bool APMGraph::IsInside(Int2 place) const {
  return place.x >= 0 && place.y >= 0 && place.x < drawn.size.x && place.y < drawn.size.y;
}

// Places count from the bottom, rows in memory from the top. With a height of 160, y = 0 lies in
// row 159. A pixel takes four bytes. The place must be inside, as nothing is checked here.
size_t APMGraph::IndexOf(Int2 place) const {
  return drawn.RowSize() * size_t(drawn.size.y - 1 - place.y) + size_t(4) * size_t(place.x);
}

Color APMGraph::PixelAt(Int2 place) const {
  const uint8_t* pixel = &drawn.pixels[IndexOf(place)];
  return {float(pixel[0]) / 255, float(pixel[1]) / 255, float(pixel[2]) / 255, float(pixel[3]) / 255};
}

void APMGraph::SetPixel(Int2 place, const Color& color) {
  const float parts[] = {color.r, color.g, color.b, color.a};
  // Adding a half rounds to the nearest byte: 0.5 gives 127.5 + 0.5 = 128. Parts are expected to
  // lie between 0 and 1.
  std::ranges::transform(parts, &drawn.pixels[IndexOf(place)], [](float part) { return uint8_t(part * 255 + 0.5f); });
}

// ---- lines

void APMGraph::Clear() {
  for (int y = 0; y < drawn.size.y; ++y)
    for (int x = 0; x < drawn.size.x; ++x) SetPixel({x, y}, ground);
  tex->Set(drawn);
}

void APMGraph::DrawSeries(const std::vector<float>& series, const Color& col) {
  if (series.size() < 2) return;
  // Scales by the series' own maximum, so two series with different peaks don't share a scale. At
  // least 1 keeps a series of zeros from dividing by zero.
  const float scale = std::max(*std::ranges::max_element(series), 1.0f);
  std::optional<Int2> last;
  for (size_t i = 0; i < series.size(); ++i) {
    const int x = RoundToEven(float(i) / secondsPerPixel);
    // Leaves the padding free on the right: with a width of 600 and a padding of 4, drawing ends
    // after x = 595 and later values are dropped.
    if (x >= size.x - rightPadding) break;
    // A value of 30 under a maximum of 60 lands at 0.5 * 159 = 79.5, rounded to row 80. Negative
    // values are held at the bottom row.
    const int y = std::clamp(RoundToEven(series[i] / scale * float(size.y - 1)), 0, size.y - 1);
    if (last) DrawLine(*last, {x, y}, col);
    last = {x, y};
  }
}

// Bresenham's line: the error tells which axis is due for a step, so integers suffice. From (0, 0)
// to (2, 1) it sets (0, 0), (1, 0) and (2, 1). Both ends are drawn, and equal ends give one pixel.
void APMGraph::DrawLine(Int2 a, Int2 b, const Color& c) {
  const Int2 way = b - a, far = glm::abs(way), step = glm::sign(way);
  int error = far.x - far.y;
  for (;;) {
    // Checked for each pixel, so a line that starts outside still shows the part that crosses the
    // image.
    if (IsInside(a)) SetPixel(a, c);
    if (a == b) break;
    const int twice = 2 * error;
    if (twice > -far.y) error -= far.y, a.x += step.x;
    if (twice < far.x) error += far.x, a.y += step.y;
  }
  isShown = false;
}

}  // namespace Varnholt
