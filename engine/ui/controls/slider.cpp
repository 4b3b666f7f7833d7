/*
 * Keeps a value within its range and shows it through the anchors of a fill and a knob. Changes go
 * through SetValueSilently, and SetValue adds the events when the result differs.
 */
#include "engine/ui/controls/slider.h"

#include "engine/ui/hits.h"

namespace Engine {

void Bar::SetValue(float next) {
  float before = value;
  SetValueSilently(next);
  if (value == before) return;
  change.Run(*node, value);
  changed(value);
}

void Bar::SetValueSilently(float next) {
  // std::clamp needs an upper end that is not below the lower one, which the max ensures for a
  // reversed range.
  value = std::clamp(wholeNumbers ? std::round(next) : next, least, std::max(least, most));
  Show();
}

void Bar::SetRange(float from, float to) {
  least = from, most = to;
  SetValueSilently(value);
}

void Bar::Show() {
  float part = Part();
  if (fill) fill->SetAnchors({Vec2(0), upward ? Vec2(1, part) : Vec2(part, 1)});
  Vec2 end = upward ? Vec2(0.5f, part) : Vec2(part, 0.5f);
  if (knob) knob->SetAnchors({end, end});
}

void Slider::Follow(const Pointer& pointer) {
  if (!interactable) return;
  std::optional<Vec2> point = PointUnder(*node, pointer.place);
  if (!point) return;
  Rect track = AreaOf(*node).Box();
  Vec2 part = (*point - track.min) / glm::max(track.size, Vec2(1));
  SetValue(Least() + (upward ? part.y : part.x) * (Most() - Least()));
}

}  // namespace Engine
