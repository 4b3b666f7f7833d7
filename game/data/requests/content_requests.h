/// What tools for designers exchange with the backend: bots with their bases, and tables.
#pragma once
#include "engine/data/guid.h"
#include "engine/format/date_time.h"
#include "game/data/profile/profile_records.h"

namespace Qov {

/// Somebody who is always there to be raided, with a whole base.
struct SetupBotProfileCommand : UpperCaseRecord {
  bool updateByNickName = false;
  int id = 0;
  std::optional<std::string> nickName;
  int avatarId = 0;
  int mmr = 0;  // how strong a player is who meets this base
  int mapType = 0, castleLevel = 0, themeId = 0;
  std::vector<MapModuleViewModel> moduleDatas;
  std::vector<SerializedVector2> bridgePositions;
  std::vector<BuildingPlacementViewModel> buildings;
  FIELDS(SetupBotProfileCommand, updateByNickName, id, nickName, avatarId, mmr, mapType, castleLevel, themeId,
         moduleDatas, bridgePositions, buildings)
};

// Documents are folders of tables that designers work with; they go by an id.
struct ImportFromGSheet : UpperCaseRecord {
  std::string gSheetId;
  FIELDS(ImportFromGSheet, gSheetId)
};
struct ExportDataViewModel : UpperCaseRecord {
  std::string version;
  FIELDS(ExportDataViewModel, version)
};
struct ImportExportAllGameConfigsViewModel : UpperCaseRecord {
  std::string gSheetId, configVersion;
  int gameConfigId = 0;
  std::string characterSheetId, buildingSheetId;
  FIELDS(ImportExportAllGameConfigsViewModel, gSheetId, configVersion, gameConfigId, characterSheetId, buildingSheetId)
};
/// Where a set of tables was published.
struct ExportGameVersionSetS3Result : UpperCaseRecord {
  std::string realtimeUrl;  // always of the newest set
  std::string versionUrl;
  FIELDS(ExportGameVersionSetS3Result, realtimeUrl, versionUrl)
};
struct DumpShopConfigModel {
  FIELDS(DumpShopConfigModel)
};

struct ExportToS3Request : UpperCaseRecord {
  std::string path, content;  // where to, and the JSON
  FIELDS(ExportToS3Request, path, content)
};
struct ExportToS3Response : UpperCaseRecord {
  std::string url;
  FIELDS(ExportToS3Response, url)
};

ENUM(AdminJob, ImportExportData)
ENUM(AdminJobStatus, Initialize, WaitToRetry, Executing, Success, Failed)

/// An import or export that runs on the server.
struct AdminBackgroundJob : UpperCaseRecord {
  Guid id;
  AdminJob jobType = AdminJob::ImportExportData;
  AdminJobStatus jobStatus = AdminJobStatus::Initialize;
  Map<std::string, std::string> jobData, jobResult;
  int retryCount = 0;
  std::optional<DateTime> executedAt, completedAt;
  std::string exceptionMessage;
  bool retryable = false;
  int maxRetryCount = 0;
  std::string JobKey() const;
  FIELDS(AdminBackgroundJob, id, jobType, jobStatus, jobData, jobResult, retryCount, executedAt, completedAt,
         exceptionMessage, retryable, maxRetryCount)
};

}  // namespace Qov
