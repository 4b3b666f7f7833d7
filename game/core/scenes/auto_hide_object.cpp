#include "game/core/scenes/auto_hide_object.h"

namespace Varnholt {

void AutoHideObject::OnEnable() {
  CancelCalls("Hide");  // it may have been hidden and shown again meanwhile
  After("Hide", timeToHide);
}

}  // namespace Varnholt
