/*
 * Waits out a delay, then turns a node at a speed per second, whatever the frame rate.
 */
#include "game/battle/auto_rotate.h"

#include "engine/time/clock.h"

namespace Varnholt {

static void TurnAfter(float& cooldown, Node& turned, Vec3 speed) {
  if (cooldown > 0)
    cooldown -= Time::Frame();
  else
    turned.Turn(speed * Time::Frame());
}

void AutoRotate::OnFrame() { TurnAfter(cooldown, *node, up * rotationSpeed); }

void AutoRotateWithVector::OnStart() {
  cooldown = delay;
  // OnGrounded disables it, so each start has to enable it again.
  SetEnabled(true);
}

void AutoRotateWithVector::OnFrame() { TurnAfter(cooldown, *node, rotationSpeed); }

}  // namespace Varnholt
