/*
 * Draws raised surfaces as a stack of boxes, each over the one before, in which a press lowers the
 * body over its lip. A panel's setters ask for a redraw only when their value changes, and its
 * Draw hands the box, paint and depth to the look. Greying works on a copy, so the look that the
 * panel refers to keeps its colours.
 */
#include "engine/ui/panel.h"

#include "engine/base/color.h"

namespace Engine {

static Paint Tinted(const Paint& a, const Paint& b) { return {Tinted(a.top, b.top), Tinted(a.bottom, b.bottom)}; }
static Color Grey(Color c) {
  float light = 0.3f * c.r + 0.59f * c.g + 0.11f * c.b;
  return {light, light, light, c.a};
}

void PanelLook::Draw(DrawList& list, const Rect& box, const Paint& tint, float pressed) const {
  float sunk = lip * pressed;
  if (shadow > 0) {
    Rect fallen{box.min - Vec2(0, shadowFall), box.size - Vec2(0, sunk)};
    list.Box(fallen, {.fill = Tinted(shadowColor, tint.top), .radius = radius + shadow, .soft = shadow});
  }
  // With y upwards, a box 100 high, a lip of 10 and half a press, the body spans 5 to 95 and the
  // lip's box 0 to 95: the tops stay level while the body keeps its height.
  Rect body{box.min + Vec2(0, lip - sunk), box.size - Vec2(0, lip)};
  Color edge = Tinted(borderColor, tint.top);
  if (lip > 0)
    list.Box({box.min, box.size - Vec2(0, sunk)},
             {.fill = Tinted(lipColor, tint), .radius = radius, .border = border, .borderColor = edge});
  list.Box(body, {.fill = Tinted(fill, tint), .radius = radius, .border = border, .borderColor = edge});
  Rect inside = body.Inset(border);
  float innerRadius = std::max(radius - border, 0.0f);
  if (rim > 0) {
    Color light = rimColor.Faded(tint.top.a);
    list.Box(inside, {.fill = light.Faded(0), .radius = innerRadius, .border = rim, .borderColor = light});
  }
  if (gloss > 0) {
    Rect upper = inside.Inset(rim + border);
    float height = upper.size.y * gloss;
    // The gloss keeps the top edge: of 80 units, a quarter leaves the upper 20, so the lower edge
    // rises by 60.
    upper.min.y += upper.size.y - height;
    upper.size.y = height;
    Paint light{glossColor.top.Faded(tint.top.a), glossColor.bottom.Faded(tint.top.a)};
    list.Box(upper, {.fill = light, .radius = std::max(innerRadius - rim - border, 0.0f)});
  }
}

void Panel::SetLook(const Ref<PanelLook>& next) {
  if (look == next) return;
  look = next;
  Redraw();
}

void Panel::SetPressed(float depth) {
  if (pressed == depth) return;
  pressed = depth;
  Redraw();
}

void Panel::SetGrey(bool isGrey) {
  if (grey == isGrey) return;
  grey = isGrey;
  Redraw();
}

void Panel::Draw(DrawList& list) {
  if (!look) return list.Box(Box(), {.fill = GetPaint()});
  if (!grey) return look->Draw(list, Box(), GetPaint(), pressed);
  PanelLook dull;
  Copy(TypeOf<PanelLook>(), &dull, look.Get());
  for (Paint* one : {&dull.fill, &dull.lipColor}) *one = {Grey(one->top), Grey(one->bottom)};
  dull.Draw(list, Box(), GetPaint(), pressed);
}

}  // namespace Engine
