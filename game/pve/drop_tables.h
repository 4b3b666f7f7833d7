/// What destroyed buildings and bosses drop, by level.
#pragma once
#include "game/data/tables/drop_configs.h"

namespace Varnholt {

/// One candidate of a draw.
struct DropRateItem {
  GameResource item;  // an id from 50000 to 59999 stands for gear of the rarity below
  int rate = 0;       // weight
  int minAmount = 0, maxAmount = 0;
  GameRarity rarity = GameRarity::Common;
  bool isNoting = false;  // nothing drops

  DropRateItem() = default;
  explicit DropRateItem(const DropRateItemDto& row);
  FIELDS(DropRateItem, item, rate, minAmount, maxAmount, rarity, isNoting)
};

struct DropRateItemInLevel {
  int level = 0;
  int minCountDrop = 0, maxCountDrop = 0;
  std::vector<DropRateItem> dropRateItems;
  FIELDS(DropRateItemInLevel, level, minCountDrop, maxCountDrop, dropRateItems)
};

class DataDropRateItemOnObjectDestroyed : public Asset {
public:
  std::vector<DropRateItemInLevel> dropRateItemInLevel;

  void Setup(const std::vector<DropRateItemInLevelDto>& rows);
  /// The first one where none has that level; throws when there is nothing at all.
  const DropRateItemInLevel& OfLevel(int level) const;

private:
  FIELDS(DataDropRateItemOnObjectDestroyed, dropRateItemInLevel)
};

struct DropRateByBossId {
  int id = 0;
  std::string name;
  Ref<DataDropRateItemOnObjectDestroyed> dataDropRateItems;
  FIELDS(DropRateByBossId, id, name, dataDropRateItems)
};

class DataDropRateItemOnBossDie : public Asset {
public:
  std::vector<DropRateByBossId> dataDropRateItemByBoss;

  void Setup(const std::vector<DropCharacterRateItemInLevelDto>& rows);
  /// The first boss where none has that id; throws when there is nothing at all.
  const DropRateByBossId& OfBoss(int id) const;

private:
  FIELDS(DataDropRateItemOnBossDie, dataDropRateItemByBoss)
};

}  // namespace Varnholt
