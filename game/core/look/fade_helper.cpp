/*
 * Sets the alpha to 0 on enabling, then tweens it to 1.
 */
#include "game/core/look/fade_helper.h"

#include "engine/tweens/motion.h"
#include "engine/ui/graphic.h"

namespace Varnholt {

void FadeHelper::OnEnable() {
  SetAlpha(0);
  // Speed is turned into a duration: 2 a second takes half a second.
  fading = Tween::Value(this, 0.0f, 1.0f, 1 / speed, [this](float alpha) { SetAlpha(alpha); }).With(easeType);
}

void FadeHelper::SetAlpha(float alpha) { Get<AlphaGroup>()->SetAlpha(alpha); }

}  // namespace Varnholt
