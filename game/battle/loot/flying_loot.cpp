#include "game/battle/loot/flying_loot.h"

#include "engine/time/clock.h"

namespace Varnholt {

void FlyingLoot::Follow(Node& collector) {
  target = &collector;
  col->SetEnabled(false);
  SetEnabled(true);
}

void FlyingLoot::Rest() {
  target = nullptr;
  speedFactor = 1;
  col->SetEnabled(true);
  SetEnabled(false);
}

void FlyingLoot::OnFrame() {
  if (!target) return Rest();
  Vec3 way = target->Position() - node->Position();
  float distance = glm::length(way), step = followSpeed * speedFactor * Time::Frame();
  if (distance > step) return node->SetPosition(node->Position() + way * (step / distance));
  node->SetPosition(target->Position());
  target = nullptr;
  node->SetActive(false);
  Arrive();
}

void Chest::Arrive() {
  if (onComplete) onComplete();
}

}  // namespace Varnholt
