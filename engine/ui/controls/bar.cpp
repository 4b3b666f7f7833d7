/*
 * Turns a value into anchors, which are parts of the bar's own size, so that fill and knob need no
 * lengths in units.
 */
#include "engine/ui/controls/bar.h"

namespace Engine {

void Bar::SetValue(float next) {
  // With a reversed range the upper bound becomes least, since clamp needs ordered bounds.
  value = std::clamp(next, least, std::max(least, most));
  Show();
}

void Bar::SetRange(float from, float to) {
  least = from, most = to;
  SetValue(value);
}

void Bar::Show() {
  float part = Part();
  if (fill) fill->SetAnchors({Vec2(0), upward ? Vec2(1, part) : Vec2(part, 1)});
  Vec2 end = upward ? Vec2(0.5f, part) : Vec2(part, 0.5f);
  if (knob) knob->SetAnchors({end, end});
}

}  // namespace Engine
