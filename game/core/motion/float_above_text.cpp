/*
 * Raises the node's rectangle and sets the alpha of its label, both by the same progress. Without
 * a label it only moves.
 */
#include "game/core/motion/float_above_text.h"

#include "engine/time/clock.h"
#include "engine/ui/label.h"

namespace Varnholt {

void FloatAboveText::OnWake() { _text = Get<Label>(); }

Routine FloatAboveText::Rise() {
  Rectangle& area = AreaOf(*node);
  float originY = area.AnchoredPosition().y;
  for (float time = 0; time < duration; co_await NextFrame()) {
    time += Time::Scale();
    float progress = time / duration;
    // Only y is driven; x is read anew, so others may shift it meanwhile.
    area.SetAnchoredPosition({area.AnchoredPosition().x, originY + moveCurve.At(progress) * distance});
    if (_text) _text->SetAlpha(blurCurve.At(progress));
  }
}

}  // namespace Varnholt
