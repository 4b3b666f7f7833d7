#include "game/buildings/gold_mine/gold_mine_system.h"

#include "engine/files/preferences.h"
#include "engine/format/date_time.h"
#include "engine/reflection/static.h"

namespace Varnholt {

static std::string KeyOf(int buildingId) { return "LastCollectTime" + std::to_string(buildingId); }

namespace {

struct LastCollect {
  std::string text;
  DateTime time;
};
Static<Map<int, LastCollect>> lastCollects;

}  // namespace

/// Mines ask in every frame: what hasn't changed is not read again.
static std::optional<DateTime> CollectedAt(int buildingId) {
  const std::string text = Preferences::GetText(KeyOf(buildingId));
  if (text.empty()) return {};
  LastCollect& known = (*lastCollects)[buildingId];
  if (known.text != text && !TextForm<DateTime>::FromText(known.time, text)) return {};
  known.text = text;
  return known.time;
}

int GoldMineSystem::GetGold(float rate, int buildingId) {
  const std::optional<DateTime> since = CollectedAt(buildingId);
  if (!since) return CollectGold(buildingId), 0;
  const double made = (DateTime::UtcNow() - *since).TotalSeconds() * rate;
  return int(std::min(made, double(maxGoldCapacity)));
}

void GoldMineSystem::CollectGold(int buildingId) {
  Preferences::SetText(KeyOf(buildingId), TextForm<DateTime>::ToText(DateTime::UtcNow()));
}

void GoldMineSystem::RemoveGoldBuilding(int buildingId) {
  Preferences::Delete(KeyOf(buildingId));
  Preferences::Flush();
}

}  // namespace Varnholt
