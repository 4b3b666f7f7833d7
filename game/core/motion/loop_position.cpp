/*
 * Moves a row of evenly spaced children to the left in an endless loop. StartMoving runs a routine
 * that speeds up, and StopMoving replaces it with one that brakes. Both work on the same velocity
 * and step through Move, so only one may run at a time.
 */
#include "game/core/motion/loop_position.h"

#include "engine/time/clock.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

void LoopPosition::OnWake() {
  rect = &AreaOf(*node);
  std::vector<Node*> children = node->Children();
  float last = float(children.size()) - 1;
  // Centers the row: five children 100 apart stand from -200 to 200, which puts endX at -100.
  auto place = [&](float number) { return spacing * number - spacing * last / 2; };
  for (size_t i = 0; i < children.size(); ++i) AreaOf(*children[i]).SetAnchoredPosition({place(float(i)), 0});
  rect->SetAnchoredPosition({place(last - 1), 0});
  endX = place(1);
}

void LoopPosition::Move() {
  Vec2 position = rect->AnchoredPosition();
  position.x -= velocity * Time::Frame();
  // endX is negative, so this jumps to the right: past -100, x gains 200.
  if (position.x < endX) position.x -= 2 * endX;
  rect->SetAnchoredPosition(position);
}

void LoopPosition::StartMoving() {
  moving.Stop();
  rect->SetAnchoredPosition({0, rect->AnchoredPosition().y});
  velocity = 0;
  moving = StartRoutine(Run());
}

Routine LoopPosition::Run() {
  for (;;) {
    // A speed already above maxVelocity is kept, not cut.
    velocity = std::min(velocity + acceleration * Time::Frame(), std::max(velocity, maxVelocity));
    Move();
    co_await NextFrame();
  }
}

void LoopPosition::StopMoving(std::function<void()> onComplete) {
  moving.Stop();
  moving = StartRoutine(Brake(std::move(onComplete)));
}

/// Just so hard that it comes to rest in the middle, once around.
Routine LoopPosition::Brake(std::function<void()> onComplete) {
  // At a standstill there is nothing to brake, and slowing would be 0 and a divisor.
  if (velocity > 0) {
    // From x = 50 with endX = -100 it is 150 to the jump and 100 more to the middle: 250. A
    // velocity of 100 then needs a slowing of -20, for 5 seconds.
    float way = rect->AnchoredPosition().x - 2 * endX;
    float slowing = -0.5f * velocity * velocity / way;
    for (float left = -velocity / slowing; left > 0; left -= Time::Frame()) {
      velocity += slowing * Time::Frame();
      Move();
      co_await NextFrame();
    }
    velocity = 0;
    // Whole frames don't hit the middle exactly, so the rest is set.
    rect->SetAnchoredPosition({0, rect->AnchoredPosition().y});
  }
  if (onComplete) onComplete();
}

}  // namespace Varnholt
