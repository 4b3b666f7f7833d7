/*
 * Plays the upward shot, with the idle clip to follow it.
 */
#include "game/bosses/cross_bone/cross_bone_boss_animator_controller.h"

namespace Varnholt {

void CrossBoneBossAnimatorController::PlayChargeShootUpEnd() { PlayStartSkillAnimation(chargeShootUpAtk, IdleClip()); }

}  // namespace Varnholt
