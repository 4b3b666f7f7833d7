/*
 * Runs a routine that scales the node from 1 to largeScale and back.
 */
#include "game/core/motion/bubble_score_eff.h"

#include "engine/time/clock.h"

namespace Varnholt {

void BubbleScoreEff::ShowEff() { StartRoutine(Bubble()); }

Routine BubbleScoreEff::Bubble() {
  for (bool isGrowing : {true, false})
    for (float counter = 0; counter < animTime; co_await EndOfFrame()) {
      counter += Time::Scale();
      // The last step may overshoot animTime; clamped, each way ends exactly.
      float part = std::clamp(counter / animTime, 0.0f, 1.0f);
      // Halfway to 1.2 this is 1 + 0.5 * 0.2 = 1.1.
      node->SetLocalScale(1 + (isGrowing ? part : 1 - part) * (largeScale - 1));
    }
}

}  // namespace Varnholt
