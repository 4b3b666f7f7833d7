/*
 * Moves a phoenix either as an ordinary projectile or on a widening spiral. Whether
 * PhoenixMovement is enabled decides which, since the attack box skips its projectile step while
 * it is on. The spiral follows centerTarget and, without one, stays around the last centre it had.
 */
#include "game/heroes/kits/ariel/fire_phoenix_attack_box.h"

#include "engine/time/clock.h"
#include "engine/tweens/tween.h"

namespace Varnholt {

constexpr float leastMove = 0.001f;  // squared, that turns it

void PhoenixMovement::OnStart() {
  middle = lastPosition = node->Position();
  localAngle = node->Degrees().y;
  for (const Ref<Node>& wing : child) wing->SetLocalDegrees({0, 0, zRotation});
}

void PhoenixMovement::OnFrame() {
  const float seconds = Time::Frame();
  angle += spiralSpeed * seconds;
  spiralRadius += radiusExpandSpeed * seconds;
  if (centerTarget) middle = centerTarget->Position();
  const float turned = glm::radians((angle + localAngle) * spiralTightness);
  // With the default values, 4 seconds widen the radius from 2 to 4 and add 8 degrees to the
  // angle.
  const Vec3 place = middle + spiralRadius * Vec3(std::sin(turned), 0, std::cos(turned));
  const Vec3 move = Flat(place - lastPosition);
  node->SetPosition(place);
  // The limit is squared, so about 3 centimetres in a frame; a shorter move keeps the old
  // rotation. Capping the blend at 1 prevents overshooting on a long frame.
  if (LengthSquared(move) > leastMove)
    node->SetRotation(glm::slerp(node->Rotation(), LookRotation(move), std::min(seconds * rotateSmooth, 1.f)));
  lastPosition = place;
}

void FirePhoenixAttackBox::Scale(float scale) { Tween::Scale(node, scale, scaleTime); }

void FirePhoenixAttackBox::SetMythicAttack(bool isMythic) {
  if (isMythic) StartMythicMovement();
}

void FirePhoenixAttackBox::StartMythicMovement() { phoenixMovement->SetEnabled(true); }

void FirePhoenixAttackBox::SetOwner(Node* center) { phoenixMovement->centerTarget = center; }

void FirePhoenixAttackBox::OnFrame() {
  if (!phoenixMovement->IsEnabled()) ArrowAttackBox::OnFrame();
}

}  // namespace Varnholt
