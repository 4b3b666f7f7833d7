/*
 * Elements, alpha groups and masks ask the canvas for a redraw whenever something that affects the
 * picture changes. The setters here that redraw do so only when the value differs.
 */
#include "engine/ui/graphic.h"

#include "engine/base/color.h"

#include "engine/ui/canvas.h"

namespace Engine {

void Graphic::OnEnable() {
  Canvas::Follow(*node);
  Redraw();
}

void Graphic::Redraw() { Canvas::Redraw(*node); }

void Graphic::SetColor(Color next) {
  if (color == next) return;
  color = next;
  Redraw();
}

Paint Graphic::GetPaint() const { return {Tinted(paint.top, color), Tinted(paint.bottom, color)}; }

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
  // With a margin of 10 on each edge, a box 100 wide opens 80 wide, starting 10 further in.
  Rect box = AreaOf(*node).Box();
  return {box.min + margin.Least(), box.size - margin.Sum()};
}

}  // namespace Engine
