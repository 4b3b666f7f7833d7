/*
 * Sets the height to `wrapper` less `bg` plus `offset`, but at least 0: 1000 - 700 + 20 gives 320.
 */
#include "game/progression/adventure/adventure_log_slider_subscribe.h"

#include "engine/ui/rectangle.h"

namespace Varnholt {

void AdventureLogSliderSubscribe::OnFrame() {
  const float height = std::max(wrapper->Height() - bg->Height() + offset, 0.0f);
  if (handleImage->Height() != height) handleImage->SetHeight(height);
}

}  // namespace Varnholt
