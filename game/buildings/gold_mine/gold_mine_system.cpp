/*
 * Works out a mine's gold from the time since it was last collected, instead of counting it up.
 * The profile holds that time as text under KeyOf; CollectedAt reads it and GetGold turns it into
 * gold. CollectGold moves the time to now, and BeginCounting sets it where none is usable.
 */
#include "game/buildings/gold_mine/gold_mine_system.h"

#include "engine/files/preferences.h"
#include "engine/reflection/static.h"
#include "game/backend/qov_app.h"
#include "game/core/time/world_time_api.h"

namespace Varnholt {

using Qov::QovApp;

static std::string KeyOf(int buildingId) { return "LastCollectTime" + std::to_string(buildingId); }
static void Keep(int buildingId, const DateTime& since) {
  QovApp::Instance().SetString(KeyOf(buildingId), TextForm<DateTime>::ToText(since));
}

/// Now, unless an earlier version has kept it outside the profile, by the device's clock.
static Task<> BeginCounting(int buildingId) {
  const std::string key = KeyOf(buildingId);
  DateTime since = WorldTimeAPI::GetCurrentUtcDateTime(), earlier;
  if (TextForm<DateTime>::FromText(earlier, Preferences::GetText(key))) since = std::min(since, earlier);
  Keep(buildingId, since);
  if (!Preferences::Has(key)) co_return;
  // The copy on the device goes only after this wait; deleted sooner, the start could be lost if
  // saving broke off.
  co_await QovApp::Instance().SaveBeforeUpload();
  Preferences::Delete(key);
}

namespace {

struct LastCollect {
  std::string text;
  DateTime time;
};
Static<Map<int, LastCollect>> lastCollects;

}  // namespace

/// Mines ask in every frame: what hasn't changed is not read again.
static std::optional<DateTime> CollectedAt(int buildingId) {
  const std::string text = QovApp::Instance().GetString(KeyOf(buildingId));
  if (text.empty()) return {};
  // A changed text, after a collection or from another profile, is parsed anew.
  LastCollect& known = (*lastCollects)[buildingId];
  if (known.text != text && !TextForm<DateTime>::FromText(known.time, text)) return {};
  known.text = text;
  return known.time;
}

int GoldMineSystem::GetGold(float rate, int buildingId) {
  std::optional<DateTime> since = CollectedAt(buildingId);
  // BeginCounting calls Keep before its first wait, so the second read finds the new start though
  // the task isn't awaited.
  if (!since || WorldTimeAPI::IsFromWrongClock(*since)) BeginCounting(buildingId), since = CollectedAt(buildingId);
  if (!since) return 0;  // nobody is signed in
  const double made = (WorldTimeAPI::GetCurrentUtcDateTime() - *since).TotalSeconds() * rate;
  // At 2 a second, 600 seconds make 1200, cut to 1000 by the default cap. Cutting before the cast
  // keeps a long absence from overflowing int.
  return int(std::min(made, double(maxGoldCapacity)));
}

void GoldMineSystem::CollectGold(int buildingId) { Keep(buildingId, WorldTimeAPI::GetCurrentUtcDateTime()); }

void GoldMineSystem::RemoveGoldBuilding(int buildingId) {
  Preferences::Delete(KeyOf(buildingId));
  if (CollectedAt(buildingId)) QovApp::Instance().SetString(KeyOf(buildingId), "");
}

}  // namespace Varnholt
