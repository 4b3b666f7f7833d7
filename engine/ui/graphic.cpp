#include "engine/ui/graphic.h"

#include "engine/ui/canvas.h"

namespace Engine {

void Graphic::OnEnable() {
  Canvas::Follow(*node);
  Redraw();
}

void Graphic::Redraw() { Canvas::Redraw(*node); }

void Graphic::SetPaint(const Paint& next) {
  if (paint == next) return;
  paint = next;
  Redraw();
}
void Graphic::SetAlpha(float alpha) {
  Paint next = paint;
  next.top.a = next.bottom.a = alpha;
  SetPaint(next);
}
void Graphic::SetStopsTouches(bool stops) { stopsTouches = stops; }

void AlphaGroup::SetAlpha(float next) {
  if (alpha == next) return;
  alpha = next;
  Canvas::Redraw(*node);
}
void AlphaGroup::OnEnable() { Canvas::Redraw(*node); }
void AlphaGroup::OnDisable() { Canvas::Redraw(*node); }
void AlphaGroup::OnEdited() { Canvas::Redraw(*node); }

void Mask::OnEnable() {
  Canvas::Follow(*node);
  Canvas::Redraw(*node);
}
void Mask::OnDisable() { Canvas::Redraw(*node); }
Rect Mask::Opening() const {
  Rect box = Get<Rectangle>()->Box();
  return {box.min + margin.Least(), box.size - margin.Sum()};
}

}  // namespace Engine
