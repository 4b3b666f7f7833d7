/*
 * Stores the run's hero figures as one JSON file, which each save replaces.
 */
#include "game/battle/results/battle_stats_saver.h"

#include "engine/data/json.h"
#include "engine/files/files.h"

namespace Varnholt::BattleStatsSaver {

static std::string SavePath() { return Files::Persistent() + "/BattleStatsData.json"; }

void Save(const BattleStatsData& data) { Files::Write(SavePath(), ToJson(data)); }

BattleStatsData Load() try {
  // A missing file is read as an empty object; broken JSON ends in the handler below.
  return FromJson<BattleStatsData>(Files::Read(SavePath()).value_or("{}"));
} catch (const DataError&) {
  return {};
}

}  // namespace Varnholt::BattleStatsSaver
