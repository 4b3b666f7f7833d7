/*
 * Multiplies each configured price row by one coefficient per rarity and keeps the results for
 * lookup. Each Setup expands its rows into a flat list through the class's own
 * GenerateGearLevelData. Levels and limit breaks are then also indexed by rarity and step, while
 * evolving and awakening stay plain lists. Setup has to run before the lookups: until then
 * GetUpgradeDataForRarity throws and Find returns null.
 */
#include "game/data/gear/gear_upgrade_data.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

namespace {

// Fractions are cut off, not rounded: 15 at 1.5 is 22.5 and costs 22. The amount passes through
// float, so above 16777216 single units can get lost.
int Times(int amount, float coefficient) { return int(float(amount) * coefficient); }

/// An entry for each row and rarity.
template <class Table, class Row>
auto Expand(const std::vector<Row>& rows, const GearCostPowerFormular& formular) {
  // This order fixes the layout of the lists: five entries per row, so row 1 (counted from 0) for
  // Epic stands at 5 + 2 = 7.
  const std::pair<GameRarity, float> coefficients[] = {{GameRarity::Common, formular.commonCoefficient},
                                                       {GameRarity::Rare, formular.rareCoefficient},
                                                       {GameRarity::Epic, formular.epicCoefficient},
                                                       {GameRarity::Legendary, formular.legendaryCoefficient},
                                                       {GameRarity::Mythic, formular.mythicCoefficient}};
  // The call inside decltype is never run; it only names the entry type, so rows[0] does no harm
  // when there are no rows.
  std::vector<decltype(Table::GenerateGearLevelData(rows[0], GameRarity::Common, 1))> entries;
  for (const Row& row : rows)
    for (auto [rarity, coefficient] : coefficients)
      entries.push_back(Table::GenerateGearLevelData(row, rarity, coefficient));
  return entries;
}

template <class Entry, class Key>
auto ByRarity(const std::vector<Entry>& entries, Key Entry::* key) {
  // The four tables exist before any entry is filed, so with no rows a lookup finds an empty table
  // instead of throwing. Mythic has none on purpose of the check below: its entries are passed
  // over and remain in the flat list only.
  Map<GameRarity, Map<Key, Entry>> tables{
      {GameRarity::Common, {}}, {GameRarity::Rare, {}}, {GameRarity::Epic, {}}, {GameRarity::Legendary, {}}};
  for (const Entry& entry : entries) {
    Map<Key, Entry>* table = tables.Find(entry.rarity);
    if (!table) continue;
    // Without this test the later row would silently replace the earlier price. A repeated row is
    // already caught at its Common entry, since that one comes first.
    if (table->Contains(entry.*key))
      throw std::logic_error("the prices of gear have two rows for step " + std::to_string(int(entry.*key)));
    (*table)[entry.*key] = entry;
  }
  return tables;
}

template <class Table>
const Table& TableOf(const Map<GameRarity, Table>& tables, GameRarity rarity) {
  if (const Table* table = tables.Find(rarity)) return *table;
  throw std::logic_error("gear never begins with rarity " + std::to_string(int(rarity)));
}

}  // namespace

void GearLevelUpData::Setup(const std::vector<GearUpgradeLevelConfig>& rows,
                            const GearCostPowerFormular& costFormular) {
  // The list must be filled first, because the tables are built from it.
  listLevelGear = Expand<GearLevelUpData>(rows, costFormular);
  levelGear = ByRarity(listLevelGear, &GearLevelData::level);
}

GearLevelData GearLevelUpData::GenerateGearLevelData(const GearUpgradeLevelConfig& row, GameRarity rarity,
                                                     float costCoeff) {
  return {rarity, row.level, Times(row.scroll, costCoeff), row.resource.Multiply(costCoeff)};
}

// The reference points into levelGear, which the next Setup replaces, so don't keep it across that
// call.
const Map<int, GearLevelData>& GearLevelUpData::GetUpgradeDataForRarity(GameRarity rarity) const {
  return TableOf(levelGear, rarity);
}

const GearLevelData* GearLevelUpData::Find(GameRarity rarity, int level) const {
  // Both a rarity without a table and a level without a row end in null, so callers can ask about
  // a step that may not exist.
  const auto* levels = levelGear.Find(rarity);
  return levels ? levels->Find(level) : nullptr;
}

void GearEvolveUpData::Setup(const std::vector<GearUpgradeRarityConfig>& rows,
                             const GearCostPowerFormular& costFormular) {
  listEvolveGear = Expand<GearEvolveUpData>(rows, costFormular);
}

// The entry keeps nothing of the row's step, so only its place in listEvolveGear tells which row
// it came from.
GearEvolveData GearEvolveUpData::GenerateGearLevelData(const GearUpgradeRarityConfig& row, GameRarity rarity,
                                                       float costCoeff) {
  return {rarity, Times(row.shard, costCoeff), row.resource.Multiply(costCoeff)};
}

void GearLimitBreakUpData::Setup(const std::vector<GameGearUpgradeLimitBreakConfig>& rows,
                                 const GearCostPowerFormular& costFormular) {
  listLimitBreakGear = Expand<GearLimitBreakUpData>(rows, costFormular);
  limitBreakGear = ByRarity(listLimitBreakGear, &GearLimitBreakData::limitBreak);
}

GearLimitBreakData GearLimitBreakUpData::GenerateGearLevelData(const GameGearUpgradeLimitBreakConfig& row,
                                                               GameRarity rarity, float costCoeff) {
  // Shards and scrolls are each cut to whole numbers on their own: 5 and 3 at 1.5 become 7 and 4.
  return {rarity, row.limitBreak, Times(row.shard, costCoeff), Times(row.scroll, costCoeff)};
}

const Map<GameLimitBreak, GearLimitBreakData>& GearLimitBreakUpData::GetUpgradeDataForRarity(GameRarity rarity) const {
  return TableOf(limitBreakGear, rarity);
}

void GearAwakeningUpData::Setup(const std::vector<GameGearUpgradeAwakeningConfig>& rows,
                                const GearCostPowerFormular& costFormular) {
  // No table is built here, so a repeated awakening isn't refused and the Mythic entries are as
  // reachable as the others.
  listAwakeningGear = Expand<GearAwakeningUpData>(rows, costFormular);
}

GearAwakeningData GearAwakeningUpData::GenerateGearLevelData(const GameGearUpgradeAwakeningConfig& row,
                                                             GameRarity rarity, float costCoeff) {
  return {rarity, row.awakening, Times(row.shard, costCoeff), Times(row.awakeningStone, costCoeff)};
}

}  // namespace Varnholt
