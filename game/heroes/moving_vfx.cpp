/*
 * Shows a hero's running effects: the lines at both speeds, the aura only at FAST.
 */
#include "game/heroes/moving_vfx.h"

#include "engine/scenes/node.h"

namespace Varnholt {

void MovingVFX::SetSpeed(SPEED_TYPE speedType) {
  // Any other value leaves both nodes as they are.
  if (speedType != SPEED_TYPE::MEDIUM && speedType != SPEED_TYPE::FAST) return;
  lines->SetActive(true);
  aura->SetActive(speedType == SPEED_TYPE::FAST);
}

}  // namespace Varnholt
