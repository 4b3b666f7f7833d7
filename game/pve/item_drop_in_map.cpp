#include "game/pve/item_drop_in_map.h"

#include "game/core/sound/sound_manager.h"

namespace Varnholt {

void ItemDropInMap::Arrive() {
  if (onComplete) onComplete(*this);
  if (SoundManager::instance) SoundManager::instance->PlayCollectXp();
}

}  // namespace Varnholt
