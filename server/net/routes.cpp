/*
 * Matches a request's method and path against one fixed table and hands back the route that fits,
 * or none. An entry tells who may ask, which function reads the body and whether the answer goes
 * out bare. Reading and doing are two steps: the function first parses the body and has an
 * identity confirmed where the entry names a confirm function, then returns a Work that carries
 * the request out once there is a Call. The table is constant, so lookups need no lock and the
 * pointers they give stay good while the program runs.
 */
#include "server/net/routes.h"

#include "server/net/handlers.h"

namespace Server {

// Gives the address of the Read made for one handler, in the pointer type that Route::read holds.
// The handler's signature picks the form of Handled: with a body parameter the JSON is parsed into
// that type, without one the body is ignored. A confirm function is given the parsed body, so it
// compiles only beside a handler that takes one.
template <auto handler, auto confirm = nullptr>
constexpr auto Do = &Handled<handler, confirm>::Read;

static constexpr Route::Access Anyone = Route::Anyone, Player = Route::Player, Linking = Route::Linking,
                               Once = Route::Once, Paid = Route::Paid, Tool = Route::Tool;
// Entries that leave out this last member get false from Route's default, and their answers are
// wrapped.
static constexpr bool bare = true;

// The first entry that fits wins, so a literal path must stand before a pattern that would also
// take it: profile/all comes before profile/{}, or "all" would be read as somebody's id. Two
// versions of a path may share a handler, but each needs its own entry. refresh-token is open to
// Anyone because its handler finds the session by the refresh token in the body. Claims are Once,
// so that a repeated request gets the first answer again instead of a second claim.
static constexpr Route routes[] = {
    {"POST", "/api/v1/game/auth/login", Anyone, Do<&Login, &ConfirmLogin>},
    {"POST", "/api/v1/game/auth/register", Anyone, Do<&Register, &ConfirmRegistration>},
    {"POST", "/api/v1/game/auth/new-session", Player, Do<&StartNewSession>},
    {"POST", "/api/v1/game/auth/refresh-token", Anyone, Do<&RefreshToken>},
    {"POST", "/api/v1/game/auth/link-account", Linking, Do<&LinkAccount, &ConfirmLink>},
    {"POST", "/api/v1/game/auth/unlink-account", Player, Do<&UnlinkAccount>},
    {"POST", "/api/v1/game/auth/migrate-account/google-play", Anyone, Do<&MigrateGooglePlayAccount>},

    {"GET", "/api/v2/game/profile/all", Player, Do<&GetAll>},
    {"GET", "/api/v1/game/profile/all", Player, Do<&GetProfile>},
    {"GET", "/api/v1/game/profile/{}", Player, Do<&GetPublicProfile>},
    {"POST", "/api/v1/game/profile/sync", Player, Do<&SyncProfile>},
    {"POST", "/api/v2/game/profile/initialize", Player, Do<&SetupProfile>},
    {"POST", "/api/v1/game/profile/sync/partial/base-profile", Player, Do<&SyncBaseProfile>},
    {"POST", "/api/v1/game/profile/sync/partial/assets", Player, Do<&SyncAssets>},
    {"POST", "/api/v2/game/profile/sync/partial/assets", Player, Do<&SyncAssets>},
    {"POST", "/api/v1/game/profile/sync/partial/map", Player, Do<&SyncMap>},
    {"POST", "/api/v1/game/profile/sync/partial/heroes", Player, Do<&SyncHeroes>},
    {"POST", "/api/v2/game/profile/sync/partial/heroes", Player, Do<&SyncHeroes>},
    {"POST", "/api/v1/game/profile/sync/partial/adventure-logs", Player, Do<&SyncAdventureLog>},
    {"POST", "/api/v1/game/profile/sync/partial/rpg", Player, Do<&SyncRpg>},
    {"POST", "/api/v1/game/profile/sync/partial/data", Player, Do<&SyncDatas>},
    {"POST", "/api/v1/game/profile/sync/partial/daily", Player, Do<&SyncDaily>},
    {"POST", "/api/v2/game/profile/sync/partial/daily", Player, Do<&SyncDaily>},
    {"POST", "/api/v1/game/profile/sync/partial/carnival", Player, Do<&SyncCarnival>},
    {"POST", "/api/v2/game/profile/sync/partial/carnival", Player, Do<&SyncCarnival>},
    {"POST", "/api/v1/game/profile/sync/partial/relic", Player, Do<&SyncRelics>},
    {"POST", "/api/v2/game/profile/sync/partial/training-heroes", Player, Do<&SyncTraining>},
    {"POST", "/api/v1/game/profile/ftuestep", Player, Do<&UpdateFtueStep>},
    {"POST", "/api/v1/game/profile/team", Player, Do<&UpdateTeam>},
    {"POST", "/api/v1/game/profile/delete", Player, Do<&DeleteAccount>},

    {"GET", "/api/v1/shop/", Player, Do<&GetShop>},
    {"POST", "/api/v1/shop/gear", Paid, Do<&CreateGears>},
    {"POST", "/api/v1/shop/gear/validate", Player, Do<&ValidateGears>},
    {"POST", "/api/v2/shop/gacha/consume", Paid, Do<&OpenGachaBox>},
    {"POST", "/api/v1/shop/purchase/building", Paid, Do<&PurchaseBuilding>},

    {"POST", "/api/v1/game/battle/pve/submit", Player, Do<&SubmitPve>},
    {"POST", "/api/v1/game/battle/pvp/start", Player, Do<&StartPvp>},
    {"POST", "/api/v1/game/battle/pvp/start/user-specific", Player, Do<&StartPvpWithUser>},
    {"POST", "/api/v3/game/battle/pvp/{}/submit", Player, Do<&SubmitPvp>},
    {"GET", "/api/v1/game/battle/opponents/availables", Player, Do<&GetOpponents>},
    {"GET", "/api/v1/game/battle/pvp/history/attack", Player, Do<&GetAttacks>},
    {"GET", "/api/v3/game/battle/pvp/history/defense", Player, Do<&GetDefenses>},
    {"POST", "/api/v1/game/battle/pvp/history/claimed", Player, Do<&ClaimDefenses>},
    {"GET", "/api/v1/game/battle/pvp/history/collected-souls", Player, Do<&GetSouls>},
    {"POST", "/api/v1/game/battle/pvp/history/collected-souls", Once, Do<&ClaimSouls>},

    {"GET", "/api/v1/game/leagues/active", Player, Do<&GetLeague>},
    {"GET", "/api/v1/game/leagues/active/self", Player, Do<&GetStanding>},
    {"POST", "/api/v1/game/leagues/claims", Once, Do<&ClaimRanks>},
    {"GET", "/api/v1/game/leaderboard/attack-power", Player, Do<&GetStrongest>},

    {"GET", "/api/v1/game/battle-passes/active", Anyone, Do<&GetBattlePass>},
    {"GET", "/api/v1/game/battle-passes/active/self", Player, Do<&GetProgress>},
    {"POST", "/api/v1/game/battle-passes/active/self", Player, Do<&SyncProgress>},
    {"POST", "/api/v1/game/battle-passes/active/reset", Player, Do<&ResetProgress>},

    {"POST", "/api/v1/game/notice-board/claim-player", Once, Do<&ClaimPlayerNotice>},
    {"POST", "/api/v1/game/notice-board/claim-global", Once, Do<&ClaimGlobalNotice>},
    {"POST", "/api/v1/game/giftcode/check", Player, Do<&CheckGiftCode>},
    {"POST", "/api/v1/game/giftcode/{}/mark-claim", Once, Do<&ClaimGiftCode>},
    {"POST", "/api/v1/game/reviews/", Player, Do<&TakeReview>},
    {"POST", "/api/v1/game/log-ingression/actions", Player, Do<&TakeLogs>},
    {"POST", "/api/v1/game/log-ingression/resource-changeds", Player, Do<&TakeLogs>},
    {"POST", "/api/v1/game/log-ingression/guest", Anyone, Do<&TakeLogs>},

    {"POST", "/api/v1/editor/create-map", Tool, Do<&CreateBot>},
    {"POST", "/api/v1/editor/update-map/{}", Tool, Do<&UpdateBot>},
    {"GET", "/api/v1/editor/dump-map", Tool, Do<&GetBots>},
    {"POST", "/api/v1/editor/dump-shop-item", Tool, Do<&GetShop>},
    {"POST", "/api/v1/editor/export-to-s3", Tool, Do<&PublishFile>},
    {"POST", "/api/v1/editor/sync-cards-to-gsheet", Tool, Do<&WriteCardSheet>},
    {"POST", "/api/v1/cms/characters/import-from-gsheet", Tool, Do<&ImportCharacters>, bare},
    {"POST", "/api/v1/cms/characters/export-character-data-to-s3", Tool, Do<&ExportCharacters>, bare},
    {"POST", "/api/v1/cms/buildings/import-from-gsheet", Tool, Do<&ImportBuildings>, bare},
    {"POST", "/api/v1/cms/buildings/export-buildings-data-to-s3", Tool, Do<&ExportBuildings>, bare},
    {"POST", "/api/v1/cms/game-configs/import-cards", Tool, Do<&ImportCards>, bare},
    {"POST", "/api/v1/cms/game-configs/export-cards", Tool, Do<&ExportCards>, bare},
    {"POST", "/api/v1/cms/game-configs/import-export-all/background", Tool, Do<&StartJob>, bare},
    {"GET", "/api/v1/cms/game-configs/import-export-all/background/{}", Tool, Do<&GetJob>, bare},
};

/// Whether the path is the route's, whatever stands in it for {}.
static bool Fits(std::string_view route, std::string_view path, std::string& part) {
  size_t open = route.find("{}");
  // Without a placeholder the whole text must agree, down to a slash at the end, and `part` stays
  // as it was.
  if (open == route.npos) return route == path;
  std::string_view before = route.substr(0, open), after = route.substr(open + 2);
  // The length is checked first because both ends could match while sharing a character:
  // giftcode/mark-claim has one slash that would serve the text before {} and the text after it.
  // The <= also refuses an empty part.
  if (path.size() <= before.size() + after.size() || !path.starts_with(before) || !path.ends_with(after)) return false;
  // `open` is also the length of `before`. For giftcode/{}/mark-claim that is 22, and `after` has
  // 11, so a path of 37 characters ending in giftcode/AB12/mark-claim gives 37 - 22 - 11 = 4
  // characters from 22 on: AB12.
  part = path.substr(open, path.size() - before.size() - after.size());
  // A placeholder stands for one segment of the path. `part` has been written by now even if this
  // says no, so it counts only together with a match.
  return part.find('/') == part.npos;
}

// Read `part` only when the route returned has {} in its path.
const Route* FindRoute(std::string_view method, std::string_view path, std::string& part) {
  // The method is compared first, so one path can have a GET and a POST entry with different
  // access, as collected-souls has.
  for (const Route& route : routes)
    if (route.method == method && Fits(route.path, path, part)) return &route;
  // A known path with the wrong method ends here too, just like an unknown path.
  return nullptr;
}

}  // namespace Server
