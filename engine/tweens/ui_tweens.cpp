/*
 * Makes the tweens of the interface: place, size, colour, alpha, the value of a bar, and shaking.
 * All but the shake go through Change, which reads the start when the tween begins and gives an
 * empty tween for a null reference. The shake keeps its own start and adds the offsets of a
 * ShakePath to it.
 */
#include "engine/tweens/shake.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/graphic.h"

namespace Engine {

Tween Tween::MoveAnchored(const Ref<Rectangle>& area, Vec2 to, float seconds) {
  return Change(area.Get(), to, seconds, &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition);
}

Tween Tween::Resize(const Ref<Rectangle>& area, Vec2 to, float seconds) {
  return Change(area.Get(), to, seconds, &Rectangle::Size, &Rectangle::SetSize);
}

Tween Tween::Tint(const Ref<Graphic>& shown, Color to, float seconds) {
  return Change(shown.Get(), to, seconds, &Graphic::GetColor, &Graphic::SetColor);
}

Tween Tween::Fade(const Ref<Graphic>& shown, float to, float seconds) {
  return Change(shown.Get(), to, seconds, &Graphic::Alpha, &Graphic::SetAlpha);
}

Tween Tween::Fade(const Ref<AlphaGroup>& shown, float to, float seconds) {
  return Change(shown.Get(), to, seconds, &AlphaGroup::Alpha, &AlphaGroup::SetAlpha);
}

Tween Tween::Slide(const Ref<Bar>& bar, float to, float seconds) {
  return Change(bar.Get(), to, seconds, &Bar::Value, &Bar::SetValue);
}

struct ShakingArea : Tween::Motion {
  ShakingArea(Rectangle& area, const ShakePath& path) : area(area), path(path) {}
  void Begin() override { start = area.AnchoredPosition(); }
  // Offsets are added to the place found at the beginning, not to the last one shown, so they
  // don't pile up and the area ends where it was.
  void Show(float progress) override { area.SetAnchoredPosition(start + Vec2(path.At(progress))); }
  Rectangle& area;
  ShakePath path;
  Vec2 start{0};
};

Tween Tween::Shake(const Ref<Rectangle>& area, Vec2 strength, float seconds, Shaking how) {
  return area ? Start(area, seconds, ShakingArea(*area, ShakePath(Vec3(strength, 0), seconds, how))) : Tween();
}

}  // namespace Engine
