/*
 * Looks up the animator once on waking and restarts its state at each enabling.
 */
#include "game/hero_management/showcases/hero_main_menu_anim_setup.h"

#include "engine/animation/animator.h"

namespace Varnholt {

void HeroMainMenuAnimSetup::OnWake() { animator = node->GetInChildren<Animator>(); }
void HeroMainMenuAnimSetup::OnEnable() { animator->PlayState(animName); }

}  // namespace Varnholt
