#include "game/pve/pve_data_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"

namespace Varnholt {

using Qov::QovApp;

void PVEDataManager::LoadOldData() {
  battleStatsData = BattleStatsSaver::Load();
  if (const std::string* kept = QovApp::Instance().profile->datas.Find(PLAYER_DATA_KEY)) try {
      _currentData = FromJson<PVEPlayerData>(*kept);
      return;
    } catch (const DataError& error) {
      LogError(std::string("the run can't be read and begins anew: ") + error.what());
    }
  Log("There are no save files to load!");
  ResetData();
}

void PVEDataManager::ResetData() {
  _currentData = {};
  SaveFile();
}

void PVEDataManager::ResetDataStats() {
  battleStatsData = {};
  BattleStatsSaver::Save(battleStatsData);
}

const PVEPlayerData& PVEDataManager::CurrentData() {
  static const PVEPlayerData fresh;
  return Exists() ? Instance()->_currentData : fresh;
}

void PVEDataManager::Count(Map<int, int> BattleStatsData::* sums, int heroId, int amount) {
  if (!Exists()) return;
  int& sum = (Instance()->battleStatsData.*sums)[heroId];
  sum = int(std::clamp<int64_t>(int64_t(sum) + amount, 0, std::numeric_limits<int>::max()));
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
