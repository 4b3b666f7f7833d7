/*
 * Destroys tagged objects and opens the store page held in the `app_store` asset.
 */
#include "game/core/helpers/tallowend_utils.h"

#include "engine/app/platform.h"
#include "engine/scenes/node.h"
#include "game/core/ads/app_store.h"

namespace Varnholt {

void TallowendUtils::DestroyAllObjectsWithTag(Tag tag) {
  std::vector<Node*> all = FindAllTagged(tag);
  // The test comes before the decrement, so the unsigned index stops after 0.
  for (size_t i = all.size(); i-- > 0;) Destroy(all[i]);
}

void TallowendUtils::GoToAppStore() { Device::OpenAddress(GetAsset<AppStore>("app_store").page); }

}  // namespace Varnholt
