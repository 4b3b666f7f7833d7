/*
 * Turns ids into the backend routes that carry them in their path, and reads hosts and keys from
 * BackendSettings. Fill does the work for the game namespace and the admin one alike. The routes
 * are relative, with neither host nor leading slash; the root comes from RootUrl of the same
 * namespace. Settings are asked anew at each call, so nothing is kept here.
 */
#include "game/backend/qov_http_path_const.h"

#include "game/backend/backend_settings.h"

namespace Qov {

/// The path with its {} filled in, one after the other.
static std::string Fill(std::string path, std::initializer_list<std::string> arguments) {
  // The search starts at the front each time, so arguments go in from left to right: 7 and 3 turn
  // heroes/{}/upgrade/skills/{} into heroes/7/upgrade/skills/3. With more arguments than braces,
  // find gives npos and replace throws std::out_of_range; with fewer, braces stay in the route.
  for (const std::string& argument : arguments) path.replace(path.find("{}"), 2, argument);
  return path;
}

namespace QovHttpPathConst {

const std::string& RootUrl() { return BackendSettings::Get().rootUrl; }
const std::string& ApiKey() { return BackendSettings::Get().apiKey; }
const std::string& SocketHost() { return BackendSettings::Get().socketHost; }
int SocketPort() { return BackendSettings::Get().socketPort; }
const std::string& EditorSecretKey() { return BackendSettings::Get().editorSecretKey; }

std::string GetPublicPlayerProfileRoute(int64_t playerId) {
  return Fill("api/v1/game/profile/{}", {std::to_string(playerId)});
}
std::string PostUpdateHeroLevelRoute(int heroId) {
  return Fill("api/v1/game/profile/heroes/{}/upgrade/level", {std::to_string(heroId)});
}
std::string PostUpdateHeroStarRoute(int heroId) {
  return Fill("api/v1/game/profile/heroes/{}/upgrade/star", {std::to_string(heroId)});
}
std::string PostUpdateHeroRarityRoute(int heroId) {
  return Fill("api/v1/game/profile/heroes/{}/upgrade/rarity", {std::to_string(heroId)});
}
std::string PostUpdateHeroSkillRoute(int heroId, int internalSkillId) {
  // The hero comes before the skill. Both are plain ints, so the compiler won't notice a swap.
  return Fill("api/v1/game/profile/heroes/{}/upgrade/skills/{}",
              {std::to_string(heroId), std::to_string(internalSkillId)});
}
std::string PostEndPvp(const Guid& matchId) {
  return Fill("api/v3/game/battle/pvp/{}/submit", {TextForm<Guid>::ToText(matchId)});
}
std::string PostCheckClaimGiftCodeRoute(int64_t id) {
  return Fill("api/v1/game/giftcode/{}/mark-claim", {std::to_string(id)});
}

}  // namespace QovHttpPathConst

namespace QovAdminHttpPathConst {

const std::string& RootUrl() { return BackendSettings::Get().adminRootUrl; }
const std::string& ApiKey() { return BackendSettings::Get().adminApiKey; }

std::string PostUpdateMapRoute(int64_t id) { return Fill("api/v1/editor/update-map/{}", {std::to_string(id)}); }
std::string GetBackgroundJobData(const Guid& id) {
  return Fill("api/v1/cms/game-configs/import-export-all/background/{}", {TextForm<Guid>::ToText(id)});
}

}  // namespace QovAdminHttpPathConst

}  // namespace Qov
