/*
 * Moves and resizes an element towards its target, and hides it by scale while the target is
 * inactive.
 */
#include "game/home/glide_to.h"

#include "engine/time/clock.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

constexpr float nearEnough = 0.5f;  // units

void GlideTo::OnLate() {
  Rectangle& area = AreaOf(*node);
  node->SetLocalScale(target->IsActive() ? 1 : 0);
  if (area.AnchoredPosition() == target->AnchoredPosition() && area.Size() == target->Size()) return;
  // The exponential keeps the pace independent of the frame rate: at speed 16, a frame of 1/60 s
  // covers about 23% of the rest.
  const float share = 1 - std::exp(-speed * Time::FrameUnscaled());
  // Mixing alone only comes closer; the jump at the end makes both equal, so the early return
  // above applies.
  auto next = [&](Vec2 from, Vec2 to) { return glm::distance(from, to) < nearEnough ? to : glm::mix(from, to, share); };
  area.SetAnchoredPosition(next(area.AnchoredPosition(), target->AnchoredPosition()));
  area.SetSize(next(area.Size(), target->Size()));
}

}  // namespace Varnholt
