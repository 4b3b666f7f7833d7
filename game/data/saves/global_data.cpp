/*
 * Loads, saves and deletes the device's settings as one binary file, and picks opponents for
 * matches without a connection. Each change of progress is saved at once, and localMatchIndex
 * decides which opponent comes next.
 */
#include "game/data/saves/global_data.h"

#include "engine/base/developer_run.h"
#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/files/file_helper.h"
#include "game/data/profile/battle_records.h"

namespace Varnholt {

constexpr const char* fileName = "GlobalData";

void GlobalData::Load(GlobalData& record) {
  try {
    record = FileHelper::LoadDataByBinary<GlobalData>(fileName).value_or(GlobalData());
  } catch (const CodecError&) {
    record = GlobalData();
  }
  // Set anew at each load, so the stored flags have no effect.
  record.isDebug = record.isDebugTime = IsDeveloperRun();
  record.Save();
}

void GlobalData::Save() const {
  Log("Global data save");
  FileHelper::SaveDataToBinary(fileName, *this);
}

void GlobalData::DeleteSaveDataFile() {
  Log("Delete file " + std::string(fileName));
  FileHelper::DeleteFile(fileName);
}

void GlobalData::CompleteSetName() {
  hasSetName = true;
  Save();
}

std::optional<MatchMakingResponse> GlobalData::GetLocalMatch() const try {
  auto opponents = FromJson<std::vector<MatchMakingResponse>>(Qov::RemoteConfigSDK::Values().defaultMatchData);
  if (opponents.empty()) return std::nullopt;
  // The index wraps around: 7 with 3 opponents picks number 1, and a negative index counts as 0.
  return std::move(opponents[size_t(std::max(localMatchIndex, 0)) % opponents.size()]);
} catch (const DataError& error) {
  LogError("no opponents without a connection: " + std::string(error.what()));
  return std::nullopt;
}

void GlobalData::CompleteLocalMap(bool isTut, bool isWin) {
  // A loss outside the tutorial steps back only from 2 upwards: 5 becomes 4, but 1 still becomes
  // 2.
  localMatchIndex += isTut || isWin || localMatchIndex <= 1 ? 1 : -1;
  Save();
}

}  // namespace Varnholt
