/*
 * Hands a test number to a counter when Q is pressed, for trying out the count by hand.
 */
#include "game/core/widgets/counters/number_counter_updater.h"

#include "engine/input/keys.h"
#include "game/core/widgets/counters/number_counter.h"

namespace Varnholt {

void NumberCounterUpdater::SetValue() { numberCounter->Value(testNumber); }

void NumberCounterUpdater::OnFrame() {
  if (WasKeyPressed(Key::Q)) SetValue();
}

}  // namespace Varnholt
