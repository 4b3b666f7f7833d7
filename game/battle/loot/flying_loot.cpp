/*
 * Takes loot through falling, lying and flying. A fall goes before a target, and with neither the
 * loot rests: its collider goes on and the component switches itself off.
 */
#include "game/battle/loot/flying_loot.h"

#include "engine/time/clock.h"

namespace Varnholt {

constexpr float endGameSpeedFactor = 3;

void FlyingLoot::Hold() {
  target = nullptr;
  falling.reset();
  speedFactor = 1;
  col->SetEnabled(false);
  SetEnabled(false);
}

void FlyingLoot::Drop(float seconds, float delay) {
  Hold();
  falling = Falling{-delay, seconds};
  SetEnabled(true);
}

void FlyingLoot::Rest() {
  Hold();
  col->SetEnabled(true);
}

void FlyingLoot::Follow(Node& collector) {
  target = &collector;
  falling.reset();
  col->SetEnabled(false);
  SetEnabled(true);
}

void FlyingLoot::FollowEndGame(Node& collector) {
  // Follow clears the fall itself instead of calling Hold, which would put this factor back to 1.
  speedFactor = endGameSpeedFactor;
  Follow(collector);
}

void FlyingLoot::OnFrame() {
  if (falling) return GoOnFalling();
  target ? Fly() : Rest();
}

void FlyingLoot::GoOnFalling() {
  auto& [age, seconds] = *falling;
  // Taken before the age grows, so the frame that passes the end still places the loot at part 1.
  bool hadLanded = age > seconds;
  age += Time::Frame();
  if (age > 0 && !hadLanded) Fall(age < seconds ? age / seconds : 1);
  if (age >= seconds + timeToEnableCollect) Rest();
}

void FlyingLoot::Fly() {
  Vec3 way = target->Position() - node->Position();
  float distance = glm::length(way), step = followSpeed * speedFactor * Time::Frame();
  if (distance > step) return node->SetPosition(node->Position() + way * (step / distance));
  if (step <= 0) return;  // nothing arrives while the time stands
  node->SetPosition(target->Position());
  ArriveAtOnce();
}

void FlyingLoot::ArriveAtOnce() {
  // Cleared before Arrive, so its callbacks find the loot no longer following.
  target = nullptr;
  node->SetActive(false);
  Arrive();
}

}  // namespace Varnholt
