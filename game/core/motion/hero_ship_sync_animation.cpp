/*
 * Each frame sets the second animator to the first one's progress but leaves it in its own state.
 * An inactive second one is skipped.
 */
#include "game/core/motion/hero_ship_sync_animation.h"

#include "engine/animation/animator.h"

namespace Varnholt {

void HeroShipSyncAnimation::OnStart() {
  animator1 = gOb01->Get<Animator>();
  animator2 = gOb02->Get<Animator>();
}

void HeroShipSyncAnimation::OnFrame() {
  if (animator1 && animator2 && animator2->node->IsActive())
    animator2->PlayState(animator2->StateId(), animator1->Progress());
}

}  // namespace Varnholt
