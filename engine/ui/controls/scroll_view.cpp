#include "engine/ui/controls/scroll_view.h"

#include "engine/time/clock.h"
#include "engine/ui/hits.h"

namespace Engine {

constexpr float softness = 0.55f;   // how easily it is pulled beyond an end
constexpr float slowest = 10;       // units a second; below that it stands
constexpr float slowestFlick = 60;  // a finger that lifts at less than that meant to leave it there
constexpr float slowestRun = 400;   // a finger that comes down at more than that means to stop it
constexpr float speedMemory = 20;   // how fast the speed of the finger counts as its own
constexpr float wheelStep = 150;    // units for each notch

Rect ScrollView::Limits() const {
  Vec2 hidden = ContentSize() - ViewportSize();
  Vec2 least = -glm::max(hidden, Vec2(0)), most(0);
  if (hidden.y < 0) least.y = most.y = -hidden.y;  // small content hangs at the top
  return {least, most - least};
}

Vec2 ScrollView::Offset() const {
  if (!content) return Vec2(0);
  return Vec2(content->node->LocalPosition()) + content->Box().min - AreaOf(*node).Box().min;
}

void ScrollView::SetOffset(Vec2 offset) {
  if (!content || offset == Offset()) return;
  Vec2 place = offset + AreaOf(*node).Box().min - content->Box().min;
  content->node->SetLocalPosition({place, content->node->LocalPosition().z});
  moved(NormalizedPosition());
}

Vec2 ScrollView::NormalizedPosition() const {
  Rect limits = Limits();
  Vec2 position = (limits.Max() - Offset()) / glm::max(limits.size, Vec2(1e-3f));
  return {limits.size.x > 0 ? position.x : 0, limits.size.y > 0 ? position.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  speed = Vec2(0);
  Rect limits = Limits();
  SetOffset(limits.Max() - limits.size * position);
}

bool ScrollView::TakesDrag(Vec2 way) const { return Moves(std::abs(way.x) > std::abs(way.y) ? 0 : 1); }

bool ScrollView::OnTouch(const Pointer&) { return glm::length(std::exchange(speed, Vec2(0))) > slowestRun; }

void ScrollView::OnDragBegin(const Pointer& pointer) {
  finger = pointer.finger;
  grip = Offset();
}

/// The farther it is pulled beyond an end, the less it follows.
static float Soft(float beyond, float room) {
  float pull = std::abs(beyond) * softness / std::max(room, 1.0f);
  return std::copysign((1 - 1 / (pull + 1)) * room, beyond);
}

void ScrollView::OnDrag(const Pointer& pointer) {
  std::optional<Vec2> from = PointUnder(*node, pointer.start), to = PointUnder(*node, pointer.place);
  if (!from || !to || !IsDraggedBy(pointer)) return;
  Rect limits = Limits();
  Vec2 before = Offset(), next = before;
  for (int axis = 0; axis < 2; ++axis) {
    if (!Moves(axis)) continue;
    float wanted = grip[axis] + (*to - *from)[axis];
    float inside = std::clamp(wanted, limits.min[axis], limits.Max()[axis]);
    next[axis] = inside + Soft(wanted - inside, ViewportSize()[axis]);
  }
  SetOffset(next);
  float time = Time::FrameUnscaled();
  if (time > 0) speed = glm::mix(speed, (next - before) / time, std::min(time * speedMemory, 1.0f));
}

void ScrollView::OnDragEnd(const Pointer& pointer) {
  if (!IsDraggedBy(pointer)) return;
  finger = -1;
  if (glm::length(speed) < slowestFlick) speed = Vec2(0);
}

bool ScrollView::OnWheel(float notches) {
  const Rect limits = Limits();
  if (IsDragged() || limits.size.y == 0 || !TakesDrag({0, 1})) return false;
  speed = Vec2(0);
  SetOffset(glm::clamp(Offset() - Vec2(0, notches * wheelStep), limits.min, limits.Max()));
  return true;
}

void ScrollView::OnDisable() {
  finger = -1;
  speed = Vec2(0);
}

void ScrollView::OnFrame() {
  if (IsDragged() || !content) return;
  Rect limits = Limits();
  Vec2 offset = Offset();
  Vec2 inside = glm::clamp(offset, limits.min, limits.Max());
  if (speed == Vec2(0) && glm::distance(offset, inside) < 0.01f) return;
  float time = Time::FrameUnscaled();
  for (int axis = 0; axis < 2; ++axis) {
    if (offset[axis] != inside[axis]) {
      offset[axis] = SmoothDamp(offset[axis], inside[axis], speed[axis], springTime, time);
      if (std::abs(offset[axis] - inside[axis]) < 0.5f) offset[axis] = inside[axis], speed[axis] = 0;
    } else {
      offset[axis] += speed[axis] * time;
      speed[axis] *= std::pow(slowing, time);
      if (std::abs(speed[axis]) < slowest) speed[axis] = 0;
    }
  }
  SetOffset(offset);
}

}  // namespace Engine
