/*
 * Adds chest data, a model for each of four rarities and a callback to the flying loot.
 */
#pragma once
#include "game/battle/loot/flying_loot.h"
#include "game/data/tables/drop_configs.h"

namespace Varnholt {

/// A chest that a destroyed building has left.
class Chest : public FlyingLoot {
public:
  ChestData content;
  // Called by Arrive, which leaves it set. It may be empty.
  std::function<void()> onComplete;

  void Init(Vec3 targetPos, const ChestData& chest, std::function<void()> onComplete);

private:
  void SetVisualByData(const ChestData& chest);
  void Arrive() override;

  Ref<Node> chestCommon, chestRare, chestEpic, chestLegend;
  FIELDS(Chest, chestCommon, chestRare, chestEpic, chestLegend)
};

}  // namespace Varnholt
