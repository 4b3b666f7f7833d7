/*
 * Times the end of an object on the ground. Remove books its destruction and gives the same time
 * to its GroundHazard, if it has one, so that OnFrame can shrink the object before it goes. Once
 * the stage has ended, OnFrame switches its collider and attack box off and leaves it 0.35 seconds
 * at most.
 */
#include "game/monsters/slimes/ground_hazard.h"

#include "engine/physics/collider.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/attack_box.h"

namespace Varnholt {

constexpr float dryingTime = 0.35f;  // seconds

void GroundHazard::Remove(Node& hazard, float seconds) {
  Destroy(&hazard, seconds);
  if (auto* drying = hazard.Get<GroundHazard>()) drying->secondsLeft = seconds;
}

void GroundHazard::OnFrame() {
  if (BattleController::IsNewEndGame()) {
    Get<Collider>()->SetEnabled(false);
    if (auto* box = Get<AttackBox>()) box->SetEnabled(false);
    secondsLeft = std::min(secondsLeft.value_or(dryingTime), dryingTime);
  }
  if (!secondsLeft) return;
  const float before = *secondsLeft;
  *secondsLeft -= Time::Frame();
  if (*secondsLeft <= 0) return Destroy(node);
  // The ratio makes the shrinking even at any frame rate: from 0.30 to 0.24 seconds left keeps 0.8
  // of the size, and on to 0.12 keeps half of that.
  if (before <= dryingTime) node->SetLocalScale(node->LocalScale() * (*secondsLeft / before));
}

}  // namespace Varnholt
