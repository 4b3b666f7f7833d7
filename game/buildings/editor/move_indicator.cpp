/*
 * Keeps four arrows around a node and follows it late in each frame, or switches itself off once
 * that node is gone. SetFollow places them at once, so that they don't show where they were last.
 */
#include "game/buildings/editor/move_indicator.h"

#include "engine/graphics/renderer.h"
#include "engine/time/clock.h"

namespace Varnholt {

constexpr float beyondEdge = 1.5f, aboveGround = 0.2f;  // metres
constexpr float beckons = 0.2f, beckonsPerSecond = 1.4f;

void MoveIndicator::SetFollow(const Ref<Node>& newTarget, float newSize) {
  target = newTarget;
  size = newSize + beyondEdge;
  node->SetActive(true);
  Surround();
}

void MoveIndicator::Hide() {
  target = {};
  node->SetActive(false);
}

void MoveIndicator::OnLate() { target ? Surround() : Hide(); }

void MoveIndicator::Surround() {
  // Unscaled time keeps them moving when the game's time stands still. For a size of 2 each arrow
  // swings between 3.3 and 3.7 metres from the middle.
  const float wave = std::sin(float(Time::Unscaled()) * beckonsPerSecond * float(2 * M_PI));
  // The target's height is dropped, so the arrows stay near the ground while the building hangs
  // above.
  node->SetPosition(target->Position() * Vec3(1, 0, 1) + Engine::up * aboveGround);
  auto put = [&](const Ref<Renderer>& arrow, Vec3 way) {
    arrow->node->SetLocalPosition(way * (size + beckons * wave));
  };
  put(up, Engine::forward), put(down, -Engine::forward), put(left, -Engine::right), put(right, Engine::right);
}

}  // namespace Varnholt
