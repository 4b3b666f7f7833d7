#pragma once
#include "engine/assets/asset.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct GearScrap {
  int shard = 0, scrollSmith = 0;
  GearMergeRarity rarity = GearMergeRarity::Common;
  FIELDS(GearScrap, shard, scrollSmith, rarity)
};

/// What a piece of gear brings when it is scrapped, whatever its levels have cost.
class GearScrapData : public Asset {
public:
  /// None for a rarity that brings nothing.
  const GearScrap* Find(GearMergeRarity rarity) const;

private:
  std::vector<GearScrap> dataScrap;
  FIELDS(GearScrapData, dataScrap)
};

}  // namespace Varnholt
