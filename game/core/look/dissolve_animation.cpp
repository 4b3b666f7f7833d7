/*
 * Collects the materials of all figures below its node on waking, and shows them whole. Enabling
 * it starts a tween that raises their threshold to 1 and then destroys the node.
 */
#include "game/core/look/dissolve_animation.h"

#include "engine/figures/figure.h"
#include "engine/tweens/motion.h"

namespace Varnholt {

void DissolveAnimation::OnWake() {
  for (Figure* figure : node->GetAllInChildren<Figure>(true)) instancedMats.push_back(&figure->OwnMaterial());
  Show(0);
  // Switched off here, so that the burning waits for somebody to enable it.
  SetEnabled(false);
}

void DissolveAnimation::Show(float threshold) {
  for (const Ref<Material>& material : instancedMats) material->SetFloat("_DissolveThreshold", threshold);
}

void DissolveAnimation::OnEnable() {
  Tween::Value(this, 0.0f, 1.0f, disappearTime, [this](float threshold) { Show(threshold); }).OnEnd([this] {
    Destroy(node);
  });
}

}  // namespace Varnholt
