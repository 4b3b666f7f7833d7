/*
 * Puts the node's rectangle at its origin on each enabling, and tweens it up by distance.
 */
#include "game/core/motion/float_above.h"

#include "engine/tweens/motion.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

// Read once, so that a showing doesn't begin where the last one stopped.
void FloatAbove::OnWake() { originPos = AreaOf(*node).AnchoredPosition(); }

void FloatAbove::OnEnable() {
  SetPos(originPos);
  // 100 units at 100 a second take one second.
  floating = Tween::Value(this, originPos, originPos + Vec2(0, distance), distance / speed, [this](Vec2 position) {
               SetPos(position);
             }).With(easeType);
}

void FloatAbove::SetPos(Vec2 position) { AreaOf(*node).SetAnchoredPosition(position); }

}  // namespace Varnholt
