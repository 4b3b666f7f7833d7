#pragma once
#include "engine/data/curve.h"
#include "engine/routines/task.h"
#include "game/battle/loot/flying_loot.h"
#include "game/pve/base_item.h"
#include "game/pve/drop_tables.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

/// A reward that has dropped in a battle: its picture, in the light of its rarity.
class ItemDropInMap : public FlyingLoot, public BaseItem {
public:
  DropRateItem dataDrop;
  std::function<void(ItemDropInMap&)> onComplete;

  /// It jumps from where it is to `targetPos`.
  void Init(DropRateItem item, Vec3 targetPos, float highestPosY, std::function<void(ItemDropInMap&)> onComplete);
  Task<> SetVisual();

private:
  void Fall(float part) override;
  void Arrive() override;

  Ref<Particles> icon;
  Map<GameRarity, Ref<Node>> dictionaryVfx;
  Curve yPosAnimationCurve;
  FIELDS(ItemDropInMap, dataDrop, icon, dictionaryVfx, yPosAnimationCurve)

  Vec3 thrownFrom{0}, landing{0};
  float height = 0;
};

}  // namespace Varnholt
