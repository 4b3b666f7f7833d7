/*
 * Scales the node to its target, going a little past it first.
 */
#include "game/core/motion/bubble_animation.h"

namespace Varnholt {

void BubbleAnimation::OnEnable() {
  growing = Tween::Scale(node, targetScale, timeAnimate).With(Ease::OutBack).InRealTime();
}

}  // namespace Varnholt
