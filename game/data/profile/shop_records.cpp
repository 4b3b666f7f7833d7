/*
 * Gathers copies of the shop's packs in one list, full-size ones first, then those of each group
 * in turn.
 */
#include "game/data/profile/shop_records.h"

namespace Varnholt {

std::vector<ShopPackData> GetShopDataResponse::AllPacks() const {
  std::vector<ShopPackData> all = listPackFullSize;
  for (const ShopPackGroup& group : listPackGridGroups) all.insert(all.end(), group.packs.begin(), group.packs.end());
  return all;
}

}  // namespace Varnholt
