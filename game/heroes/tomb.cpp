#include "game/heroes/tomb.h"

namespace Varnholt {

void Tomb::OnEnable() { growing = Tween::Scale(node, targetScale, animateTime).With(easeType); }

void Tomb::OnDisable() {
  growing.Stop();  // it would go on unseen
  node->SetLocalScale(startScale);
}

}  // namespace Varnholt
