/*
 * Lowers the block and goes idle before it triggers the shield's breaking.
 */
#include "game/monsters/animation/sand_blader_animator_controller.h"

namespace Varnholt {

void SandBladerAnimatorController::PlayShieldBreakStart() {
  SetBlocking(false);
  PlayIdleAnimation();
  SetTrigger(TRIGGER_SHIELD_BREAK_START);
}

}  // namespace Varnholt
