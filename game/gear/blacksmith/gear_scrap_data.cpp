/*
 * Finds the first row of a rarity; the pointer leads into the table itself.
 */
#include "game/gear/blacksmith/gear_scrap_data.h"

namespace Varnholt {

const GearScrap* GearScrapData::Find(GearMergeRarity rarity) const {
  auto row = std::ranges::find(dataScrap, rarity, &GearScrap::rarity);
  return row == dataScrap.end() ? nullptr : &*row;
}

}  // namespace Varnholt
