#pragma once
#include "game/backend/http/qov_admin_http_client.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/shop_records.h"

namespace Varnholt {
struct CardExportRecord;
}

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

/// For tools that fill the backend: bots with their bases, and tables on their way from designers to players. Calls run
/// side by side; a failure is false, none or empty. One that ends well but without its result throws.
class AdminService {
public:
  using Modules = std::vector<MapModuleViewModel>;
  using Bridges = std::vector<SerializedVector2>;
  using Buildings = std::vector<BuildingPlacementViewModel>;

  Task<bool> CreateMap(std::string nickName, int mmr, int mapType, int castleLevel, Modules moduleDatas,
                       Bridges bridgePositions, Buildings buildings, int themeId);
  Task<bool> UpdateMap(int64_t id, std::string nickName, int mmr, int mapType, int castleLevel, Modules moduleDatas,
                       Bridges bridgePositions, Buildings buildings, int themeId);
  Task<std::vector<SetupBotProfileCommand>> DumpMap();
  Task<GetShopDataResponse> DumpShop();

  /// All tables, which takes the backend a while: after five minutes nobody waits any longer.
  Task<std::optional<ExportGameVersionSetS3Result>> SyncAllData(ImportExportAllGameConfigsViewModel importAllMetadata);
  // One table; gives where it was published.
  Task<std::string> SyncAllCharacter(std::string gSheetId, std::string version);
  Task<std::string> SyncAllBuildings(std::string gSheetId, std::string version);
  Task<std::string> SyncAllCards(std::string gSheetId, std::string version);
  /// Into the designers' document.
  Task<> SyncAllCardsToGoogleSheet(std::vector<Varnholt::CardExportRecord> cards);
  /// Gives where it can be read.
  Task<std::string> ExportToS3(std::string path, std::string json);

private:
  Task<std::string> ImportThenExport(std::string importRoute, std::string exportRoute, std::string gSheetId,
                                     std::string version);

  QovAdminHttpClient httpClient;
};

}  // namespace Qov
