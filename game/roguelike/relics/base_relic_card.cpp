/*
 * Gives relics their localized texts and picks the figure for a level, asking RelicDatabase for
 * the level that the player owns.
 */
#include "game/roguelike/relics/base_relic_card.h"

#include "game/core/texts/localization_manager.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

std::string BaseRelicCard::Title() const { return Localized(Format("RELIC_{0}", {id})); }
std::string BaseRelicCard::Description() const { return Localized(Format("RELIC_{0}_NOTE", {id})); }

void BaseRelicCard::Unlock() const { RelicDatabase::Instance()->UnlockRelic(id); }

float BaseRelicCard::ValueAt(const std::vector<float>& values, int level) {
  // Levels count from 1. With values 5, 8 and 12, level 0 or 1 gives 5, level 2 gives 8 and level
  // 9 gives 12.
  return values.empty() ? 0 : values[std::clamp(level, 1, int(values.size())) - 1];
}

float BaseRelicCard::OwnedValue(const std::vector<float>& values) const {
  // Level 0, for a relic not owned or without a database, is clamped to the first value, which is
  // what the player would gain first.
  return ValueAt(values, RelicDatabase::Exists() ? RelicDatabase::Instance()->GetRelicUnlockedLevel(id) : 0);
}

}  // namespace Varnholt
