/*
 * Flies a quadratic curve by a share that grows with time, then hands over to a routine that
 * spirals inward and shrinks. Both ways end in OnArrive, and isOnPath keeps OnFrame from moving
 * the node while the routine does. The speed must be set through SetDataEvilSpirits before the
 * path is flown.
 */
#include "game/combat/projectiles/evil_spirits_attack.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

constexpr float lookAhead = 0.02f;  // share of its path
constexpr float smallestSpin = 0.1f;

void EvilSpiritsAttack::SetDataEvilSpirits(float rate, float time, float speedMove) {
  slowDownRate = rate;
  slowDownTime = time;
  speed = speedMove;
}

void EvilSpiritsAttack::SetBezierPath(Vec3 start, Vec3 target, float curvature) {
  Vec3 side = Normalized(glm::cross(up, Normalized(target - start)));
  if (!engineRandom.Chance(0.5f)) side = -side;
  p0 = start;
  // The curve itself swerves half as far as this point lies: 5 to the side here gives 2.5 at the
  // middle.
  p1 = start + (target - start) * 0.5f + side * curveStrength * curvature;
  p2 = target;
  t = 0;
  isOnPath = true;
  node->SetPlace(start, LookRotation(target - start));
  // Spin leaves the node shrunken, so a reused one needs its full size back.
  node->SetLocalScale(1);
}

Vec3 EvilSpiritsAttack::PathAt(float share) const {
  float rest = 1 - share;
  return rest * rest * p0 + 2 * share * rest * p1 + share * share * p2;
}

void EvilSpiritsAttack::OnFrame() {
  if (!isOnPath) return;
  // Measured by the straight distance: at speed 5 over 10 it takes two seconds, however much the
  // path bends. The lower limit keeps a path of no length from dividing by zero.
  t = std::clamp(t + speed / std::max(glm::distance(p0, p2), 0.001f) * Time::Frame(), 0.0f, 1.0f);
  node->SetPosition(PathAt(t));
  if (t < 1) node->LookAt(PathAt(std::min(t + lookAhead, 1.0f)));
  if (t < spinStartT && t < 1) return;
  isOnPath = false;
  // A spinStartT above 1 is never reached, so such a spirit arrives at the end of its curve
  // without a spiral.
  if (t >= spinStartT)
    StartRoutine(Spin());
  else
    OnArrive();
}

Routine EvilSpiritsAttack::Spin() {
  float startRadius = std::max(glm::distance(p0, p2) * spinRadiusFactor, smallestSpin);
  Vec3 direction = Normalized(p2 - node->Position());
  Vec3 side = Normalized(glm::cross(up, direction == Vec3(0) ? forward : direction));
  Vec3 startScale = node->LocalScale(), endScale = startScale * endScaleFactor;
  for (float elapsed = 0; elapsed < spinDuration;) {
    float share = elapsed / spinDuration;
    // Halfway through, two turns have brought it round by 360 degrees, at half the starting
    // radius.
    node->SetPosition(p2 + Flat(TurnAbout(up, share * spinTurns * 360) * (side * Lerp(startRadius, 0, share))));
    node->SetLocalScale(Lerp(startScale, endScale, share));
    node->LookAt(p2);
    elapsed += Time::Frame();
    co_await NextFrame();
  }
  node->SetPosition(p2);
  node->SetLocalScale(endScale);
  OnArrive();
}

void EvilSpiritsAttack::OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) {
  ArrowAttackBox::OnHitTarget(dmgAble, contactPoint, isSkill);
  Node* body = dmgAble.Transform();
  if (auto* character = body ? body->Get<BaseCharacterController>() : nullptr)
    character->SlowDown(nullptr, slowDownRate, slowDownTime);
}

}  // namespace Varnholt
