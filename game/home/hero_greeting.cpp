/*
 * Each click sets the next trigger in the list on an animator below the node, starting over after
 * the last.
 */
#include "game/home/hero_greeting.h"

#include "engine/animation/animator.h"

namespace Varnholt {

void HeroGreeting::OnClick(const Pointer&) {
  if (auto* animator = node->GetInChildren<Animator>()) animator->SetTrigger(gestures[next++ % gestures.size()]);
}

}  // namespace Varnholt
