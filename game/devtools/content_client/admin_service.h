#pragma once
#include "game/backend/http/qov_admin_http_client.h"
#include "game/data/profile/profile_records.h"
#include "game/data/profile/shop_records.h"
#include "game/data/requests/content_requests.h"

namespace Varnholt {
struct CardExportRecord;
}

namespace Qov {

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
