/*
 * Draws each enabled Line as one ribbon. OnEnable and OnDisable keep the list that ShowAll walks,
 * and ShowAll passes over lines of fewer than two points. Show takes two passes, because width and
 * colour at a point depend on its share of the whole length, known only after the first.
 */
#include "engine/particles/line.h"

#include "engine/graphics/picture.h"
#include "engine/time/clock.h"

namespace Engine {

static std::vector<Line*>& ActiveLines() {
  static auto& list = *new std::vector<Line*>;
  return list;
}
static const AtCollect linesShow([](Quads& quads) { Line::ShowAll(quads); });

void Line::SetPoint(int number, Vec3 place) {
  if (size_t(number) >= points.size()) points.resize(size_t(number) + 1);
  points[size_t(number)] = place;
}

void Line::OnEnable() { ActiveLines().push_back(this); }
void Line::OnDisable() { std::erase(ActiveLines(), this); }

void Line::ShowAll(Quads& quads) {
  for (const Line* line : ActiveLines())
    if (line->points.size() > 1) line->Show(quads);
}

static Color Mix(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

void Line::Show(Quads& quads) const {
  static std::vector<RibbonPoint> band;
  band.clear();
  float length = 0;
  // closes counts as 1, and the remainder then brings the first point up again at the end.
  for (size_t i = 0; i < points.size() + closes; ++i) {
    Vec3 at = points[i % points.size()];
    if (!inWorld) at = node->ToWorld(at);
    if (!band.empty()) length += glm::length(at - band.back().at);
    band.push_back({at, 0, {}, length});
  }
  const float most = std::max({width, endWidth, 0.01f});
  Bounds reach{band[0].at - most, band[0].at + most};
  const float repeat = textureLength > 0 ? textureLength : std::max(length, 0.001f);
  for (RibbonPoint& point : band) {
    float part = length > 0 ? point.along / length : 0;
    point.width = Lerp(width, endWidth, part);
    point.color = Mix(color, endColor, part);
    // With textureLength 2 a point 5 metres along gets 2.5, before the shift by time; with 0 the
    // whole line spans 1.
    point.along = (point.along - float(Time::Game()) * textureSpeed) / repeat;
    reach.Include({point.at - most, point.at + most});
  }
  const QuadLook look{.texture = texture.Get(), .blend = shines ? Blend::Add : Blend::Alpha};
  if (quads.Begin(look, reach, node->GetLayer())) quads.AddRibbon(band);
}

}  // namespace Engine
