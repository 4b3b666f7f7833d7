/*
 * Collects the animators below the node, waits, and then sets one trigger on those that are still
 * there after the delay.
 */
#include "game/home/hero_home_anim_controller.h"

#include "engine/animation/animator.h"

namespace Varnholt {

Routine HeroHomeAnimController::PlayAnim() {
  std::vector<Ref<Animator>> _heroAnimators;
  for (Animator* animator : node->GetAllInChildren<Animator>()) _heroAnimators.push_back(animator);
  co_await Seconds(delayPlayAnim);
  for (const Ref<Animator>& animator : _heroAnimators)
    if (animator) animator->SetTrigger(TRIGGER_HOME_ANIM);
}

}  // namespace Varnholt
