/*
 * Records where each enabled trail has been and draws it as a ribbon. OnLate ages the points,
 * drops the faded ones and adds a new one once the node is `step` away from the last. ShowAll,
 * handed to AtCollect, has each listed trail with points build its band.
 */
#include "engine/particles/trail.h"

#include "engine/graphics/picture.h"
#include "engine/time/clock.h"

namespace Engine {

static std::vector<Trail*>& ActiveTrails() {
  static auto& list = *new std::vector<Trail*>;
  return list;
}
static const AtCollect trailsShow([](Quads& quads) { Trail::ShowAll(quads); });

void Trail::SetOn(bool on) { isOn = on; }

void Trail::OnEnable() {
  ActiveTrails().push_back(this);
  // Points kept from before would be joined to the new place by a band.
  Clear();
}

void Trail::OnDisable() {
  std::erase(ActiveTrails(), this);
  Clear();
}

void Trail::OnLate() {
  for (Point& point : points) point.age += Time::Frame();
  std::erase_if(points, [this](const Point& point) { return point.age >= fadeTime; });
  Vec3 here = node->Position();
  if (isOn && (points.empty() || glm::length(here - points.back().at) >= step)) points.push_back({here, 0});
}

void Trail::ShowAll(Quads& quads) {
  for (const Trail* trail : ActiveTrails())
    if (!trail->points.empty()) trail->Show(quads);
}

void Trail::Show(Quads& quads) const {
  static std::vector<RibbonPoint> band;
  band.clear();
  Bounds reach{points[0].at, points[0].at};
  const float wide = width * std::abs(node->Scale().x);
  auto add = [&](Vec3 at, float age) {
    // At age 0.15 with a fade time of 0.3, `old` and `left` are both 0.5, so a pointed band has
    // half its width there.
    float old = std::min(age / std::max(fadeTime, 0.001f), 1.0f), left = 1 - old;
    Color shade = colors.At(old);
    if (colors.keys.empty()) shade.a = left;
    band.push_back({at,
                    isPointed ? wide * left : wide,
                    {color.r * shade.r, color.g * shade.g, color.b * shade.b, color.a * shade.a},
                    old});
    reach.Include({at - wide, at + wide});
  };
  for (const Point& point : points) add(point.at, point.age);
  // Closes the distance between the newest point and the object, which can be almost a whole
  // `step`.
  if (isOn) add(node->Position(), 0);
  if (band.size() < 2) return;
  if (quads.Begin({.blend = shines ? Blend::Add : Blend::Alpha}, reach, node->GetLayer())) quads.AddRibbon(band);
}

}  // namespace Engine
