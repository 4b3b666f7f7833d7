/*
 * Unfolds configuration rows that cover a span of levels into one entry per level, so that a
 * lookup only has to compare a number. Boss rows are first grouped by boss, and each boss owns a
 * table of the same kind as destroyed objects use. Lookups fall back to the first entry.
 */
#include "game/pve/drop_tables.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

namespace {

/// An entry for each level that the row covers.
template <class Row>
void AddLevels(std::vector<DropRateItemInLevel>& table, const Row& row) {
  const std::vector<DropRateItem> items(row.dropRateItems.begin(), row.dropRateItems.end());
  // Both ends count: a row from 3 to 5 adds three entries with the same items, and one whose end
  // lies below its start adds none.
  for (int level = row.fromLevel; level <= row.toLevel; ++level)
    table.push_back({level, row.minCountDrop, row.maxCountDrop, items});
}

// The result refers into the table, so it mustn't be kept across another Setup.
template <class Entry>
const Entry& MatchingOrFirst(const std::vector<Entry>& table, int Entry::* key, int wanted) {
  auto entry = std::ranges::find(table, wanted, key);
  return entry == table.end() ? table.at(0) : *entry;
}

}  // namespace

DropRateItem::DropRateItem(const DropRateItemDto& row)
    : item(row.item),
      rate(row.rate),
      minAmount(row.minAmount),
      maxAmount(row.maxAmount),
      rarity(row.rarity),
      isNoting(row.isNoting) {}

void DataDropRateItemOnObjectDestroyed::Setup(const std::vector<DropRateItemInLevelDto>& rows) {
  dropRateItemInLevel.clear();
  for (const DropRateItemInLevelDto& row : rows) AddLevels(dropRateItemInLevel, row);
}

const DropRateItemInLevel& DataDropRateItemOnObjectDestroyed::OfLevel(int level) const {
  return MatchingOrFirst(dropRateItemInLevel, &DropRateItemInLevel::level, level);
}

void DataDropRateItemOnBossDie::Setup(const std::vector<DropCharacterRateItemInLevelDto>& rows) {
  dataDropRateItemByBoss.clear();
  for (const DropCharacterRateItemInLevelDto& row : rows) {
    auto boss = std::ranges::find_if(dataDropRateItemByBoss, [&](const DropRateByBossId& known) {
      return known.id == row.characterId && known.name == row.characterName;
    });
    // insert may move the elements, so the iterator it returns replaces the old one.
    if (boss == dataDropRateItemByBoss.end())
      boss = dataDropRateItemByBoss.insert(
          boss, {row.characterId, row.characterName, NewAsset<DataDropRateItemOnObjectDestroyed>()});
    // Appends directly, since the inner table's own Setup would drop the levels that earlier rows
    // gave this boss.
    AddLevels(boss->dataDropRateItems->dropRateItemInLevel, row);
  }
}

const DropRateByBossId& DataDropRateItemOnBossDie::OfBoss(int id) const {
  return MatchingOrFirst(dataDropRateItemByBoss, &DropRateByBossId::id, id);
}

}  // namespace Varnholt
