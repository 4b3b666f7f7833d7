/*
 * Drops the first entry once its time has passed, at most one a frame, and switches itself off
 * when none is left.
 */
#include "game/battle/loot/time_base_drop_item.h"

#include "engine/time/clock.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

void TimeBaseDropItem::OnFrame() {
  if (dropConfigs.empty()) return SetEnabled(false);
  timeCounter += Time::Frame();
  if (timeCounter <= dropConfigs.front().dropTime) return;
  RoguelikeSystem::DropItem(dropConfigs.front());
  dropConfigs.erase(dropConfigs.begin());
}

}  // namespace Varnholt
