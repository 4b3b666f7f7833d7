/*
 * Init fills the label and starts two routines side by side: one raises it, the other grows, holds
 * and fades it. Both get the same random show time, so the fade ends about when Float destroys the
 * node.
 */
#include "game/core/motion/ui_text_float_effect.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/ui/label.h"

namespace Varnholt {

void UITextFloatEffect::Init(const std::string& textStr, Color color, Vec2 position) {
  text->SetText(textStr);
  text->SetColor(color);
  AreaOf(*node).SetAnchoredPosition(position);
  const float showTime = sharedRandom.Float(minShowTime, maxShowTime);
  StartRoutine(Float(showTime));
  StartRoutine(ScaleAndFade(showTime));
}

Routine UITextFloatEffect::Float(float showTime) {
  const float total = showTime + scaleTime + fadeTime;
  for (float time = 0; time < total; time += Time::FrameUnscaled()) {
    // A show time of 0.7 makes a total of 1.25 seconds, so after 0.5 seconds the label has risen
    // 260 * 0.4 = 104.
    text->Area().SetAnchoredPosition({0, distance * time / total});
    co_await NextFrame();
  }
  Destroy(node);
}

Routine UITextFloatEffect::ScaleAndFade(float showTime) {
  for (float time = 0; time < scaleTime; time += Time::FrameUnscaled()) {
    text->node->SetLocalScale(time / scaleTime);
    co_await NextFrame();
  }
  // The loop ends short of full size.
  text->node->SetLocalScale(1);
  co_await RealSeconds(showTime);
  for (float left = fadeTime; left > 0; left -= Time::FrameUnscaled()) {
    text->SetAlpha(left / fadeTime);
    co_await NextFrame();
  }
  text->SetAlpha(0);
}

}  // namespace Varnholt
