/*
 * Reads addresses and keys from BackendSettings and builds the routes that hold an id. Each such
 * route is a pattern whose numbered places are filled by Format, in the order of the list. The
 * results are relative paths; the client that sends them adds the root. The game and the content
 * management have a namespace each, with a root and a key of their own.
 */
#include "game/backend/http/qov_http_path_const.h"

#include "engine/format/number.h"
#include "game/backend/backend_settings.h"

namespace Qov {

namespace QovHttpPathConst {

const std::string& RootUrl() { return BackendSettings::Get().rootUrl; }
const std::string& ApiKey() { return BackendSettings::Get().apiKey; }
const std::string& SocketHost() { return BackendSettings::Get().socketHost; }
int SocketPort() { return BackendSettings::Get().socketPort; }
const std::string& EditorSecretKey() { return BackendSettings::Get().editorSecretKey; }

// Player 42 gives "api/v1/game/profile/42".
std::string GetPublicPlayerProfileRoute(int64_t playerId) { return Format("api/v1/game/profile/{0}", {playerId}); }
std::string PostUpdateHeroLevelRoute(int heroId) {
  return Format("api/v1/game/profile/heroes/{0}/upgrade/level", {heroId});
}
std::string PostUpdateHeroStarRoute(int heroId) {
  return Format("api/v1/game/profile/heroes/{0}/upgrade/star", {heroId});
}
std::string PostUpdateHeroRarityRoute(int heroId) {
  return Format("api/v1/game/profile/heroes/{0}/upgrade/rarity", {heroId});
}
std::string PostUpdateHeroSkillRoute(int heroId, int internalSkillId) {
  return Format("api/v1/game/profile/heroes/{0}/upgrade/skills/{1}", {heroId, internalSkillId});
}
// Format gets the Guid as text, made by TextForm, where the numeric ids go in as they are.
std::string PostEndPvp(const Guid& matchId) {
  return Format("api/v3/game/battle/pvp/{0}/submit", {TextForm<Guid>::ToText(matchId)});
}
std::string PostCheckClaimGiftCodeRoute(int64_t id) { return Format("api/v1/game/giftcode/{0}/mark-claim", {id}); }

}  // namespace QovHttpPathConst

namespace QovAdminHttpPathConst {

const std::string& RootUrl() { return BackendSettings::Get().adminRootUrl; }
const std::string& ApiKey() { return BackendSettings::Get().adminApiKey; }

std::string PostUpdateMapRoute(int64_t id) { return Format("api/v1/editor/update-map/{0}", {id}); }
// The path up to the id repeats ExportAllMetadataBackground, so both have to change together.
std::string GetBackgroundJobData(const Guid& id) {
  return Format("api/v1/cms/game-configs/import-export-all/background/{0}", {TextForm<Guid>::ToText(id)});
}

}  // namespace QovAdminHttpPathConst

}  // namespace Qov
