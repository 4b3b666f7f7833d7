#include "game/pve/pve_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_stats_saver.h"

namespace Varnholt {

using Qov::QovApp;

void PVEDataManager::LoadOldData() {
  battleStatsData = std::make_shared<BattleStatsData>(BattleStatsSaver::Load());
  if (const std::string* kept = QovApp::Instance().profile->datas.Find(PLAYER_DATA_KEY)) try {
      _currentData = FromJson<PVEPlayerData>(*kept);
      return;
    } catch (const DataError& error) {
      LogWarning(std::string("the run can't be read and begins anew: ") + error.what());
    }
  Log("There are no save files to load!");
  ResetData();
}

void PVEDataManager::ResetData() {
  _currentData = {};
  SaveFile();
}

void PVEDataManager::ResetDataStats() {
  battleStatsData = std::make_shared<BattleStatsData>();
  BattleStatsSaver::Save(*battleStatsData);
}

void PVEDataManager::SaveFile() {
  std::string& kept = QovApp::Instance().profile->datas[PLAYER_DATA_KEY];
  std::string json = ToJson(_currentData);
  if (kept == json) return;
  kept = std::move(json);
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Rpg, true);
  QovApp::Instance().SyncChangedData();
}

}  // namespace Varnholt
