/*
 * Derives a mine's gold from the time kept for it in the device's preferences, by the device's
 * clock.
 */
#include "game/buildings/gold_mine_system.h"

#include "engine/files/preferences.h"
#include "engine/format/date_time.h"

namespace Varnholt {

static std::string KeyOf(int buildingId) { return "LastCollectTime" + std::to_string(buildingId); }

int GoldMineSystem::GetGold(float rate, int buildingId) {
  DateTime since;
  const bool isKnown = TextForm<DateTime>::FromText(since, Preferences::GetText(KeyOf(buildingId)));
  // A missing or unreadable time is treated likewise: counting starts now, and the answer is 0.
  if (!isKnown || since > DateTime::UtcNow()) return CollectGold(buildingId), 0;  // the device's clock was put back
  const double made = (DateTime::UtcNow() - since).TotalSeconds() * rate;
  // The cap is applied to the double, before the cast to int could overflow.
  return int(std::min(made, double(maxGoldCapacity)));
}

void GoldMineSystem::CollectGold(int buildingId) {
  Preferences::SetText(KeyOf(buildingId), TextForm<DateTime>::ToText(DateTime::UtcNow()));
  Preferences::Flush();
}

void GoldMineSystem::RemoveGoldBuilding(int buildingId) {
  Preferences::Delete(KeyOf(buildingId));
  Preferences::Flush();
}

}  // namespace Varnholt
