#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(BattleItemType, HealPoint, GoldChest, LevelUpPoint)

struct BattleItemConfig {
  float amountBuff = 0;        // a share of full health, coins or levels
  bool isBuffAllTeam = false;  // else the weakest hero is healed
  FIELDS(BattleItemConfig, amountBuff, isBuffAllTeam)
};

/// Stands on a map, and acts as soon as a hero touches it.
class BattleItem : public Component {
public:
  BattleItemType battleItemType = BattleItemType::HealPoint;
  BattleItemConfig itemData;

  void CollectItemBattle();

private:
  void Heal() const;
  FIELDS(BattleItem, battleItemType, itemData)
};

}  // namespace Varnholt
