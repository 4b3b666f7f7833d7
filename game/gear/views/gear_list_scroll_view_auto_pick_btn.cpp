#include "game/gear/views/gear_list_scroll_view_auto_pick_btn.h"

#include "engine/animation/animator.h"

namespace Varnholt {

void GearListScrollViewAutoPickBtn::SetStatus(bool isOn) {
  currenStatus = isOn;
  Play();
}

void GearListScrollViewAutoPickBtn::Play() { animator->PlayState(currenStatus ? "SfxOn" : "SfxOff"); }

void GearListScrollViewAutoPickBtn::OnEnable() { StartRoutine(PlayAtEndOfFrame()); }

/// Its state machine begins anew whenever it is switched on.
Routine GearListScrollViewAutoPickBtn::PlayAtEndOfFrame() {
  co_await EndOfFrame();
  Play();
}

}  // namespace Varnholt
