/*
 * Blends scale and position by the walker's percent: 0 gives the min values, 1 the max ones.
 * Without a walker nothing changes.
 */
#include "game/core/look/ui_shadow_follow_character.h"

#include "game/core/motion/move_forward_in_menu.h"

namespace Varnholt {

void UIShadowFollowCharacter::OnFrame() {
  if (!moveForwardInMenu) return;
  float depth = moveForwardInMenu->GetPercent();
  node->SetLocalScale(minScale + depth * (maxScale - minScale));
  node->SetPosition(minPos + depth * (maxPos - minPos));
}

}  // namespace Varnholt
