/*
 * Shows the image with empty hands while its blades fly, then plays the catch, fills the hands
 * again and has the node destroyed after it.
 */
#include "game/heroes/kits/blade_dancer/blade_dancer_illusion.h"

#include "engine/animation/animator.h"

namespace Varnholt {

constexpr const char* catchAnimation = "Catch";
constexpr float lingersFor = 0.2f;  // seconds after that

void BladeDancerIllusion::SetActiveBladeObjects(bool isActive) {
  for (const Ref<Node>& blade : bladeObjects) blade->SetActive(isActive);
}

void BladeDancerIllusion::Appear(const std::string& animation) {
  node->GetInChildren<Animator>()->SetTrigger(animation);
  SetActiveBladeObjects(false);
}

void BladeDancerIllusion::CatchBlades() {
  auto* animator = node->GetInChildren<Animator>();
  animator->SetTrigger(catchAnimation);
  SetActiveBladeObjects(true);
  // The delay follows the clip, so a catch of 1 s keeps the image for 1.2 s.
  Destroy(node, animator->ClipLength(catchAnimation) + lingersFor);
}

}  // namespace Varnholt
