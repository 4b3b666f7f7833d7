#pragma once
#include "engine/scenes/component.h"
#include "game/pve/base_item.h"

namespace Varnholt {

ENUM(BattleItemType, HealPoint, GoldChest, LevelUpPoint)

struct BattleItemConfig {
  float amountBuff = 0;        // a share of full health, coins or levels
  bool isBuffAllTeam = false;  // else the weakest hero is healed
  FIELDS(BattleItemConfig, amountBuff, isBuffAllTeam)
};

/// Stands on a map, and acts as soon as a hero touches it.
class BattleItem : public Component, public BaseItem {
public:
  BattleItemType battleItemType = BattleItemType::HealPoint;
  BattleItemConfig itemData;

  void CollectItemBattle();

  void OnStart() override;

private:
  void Heal() const;
  void ShowItem() { node->SetActive(true); }

  Ref<Node> healVisual, levelUpVisual;
  float delayShow = 0;  // seconds
  FIELDS(BattleItem, battleItemType, itemData, healVisual, levelUpVisual, delayShow)
  METHODS(BattleItem, ShowItem)
};

}  // namespace Varnholt
