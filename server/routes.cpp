/*
 * Finds the function that answers a request, by its method and path. FindRoute goes through the
 * table from the top, and Fits compares the path and takes out what stands for {}. The route that
 * it gives says who may ask and how to read the body. Reading gives a Work, which runs the handler
 * later, once there is a Call.
 */
#include "server/routes.h"

#include "server/accounts.h"
#include "server/gears.h"
#include "server/profiles.h"

namespace Server {

// Handled deduces the body and the answer from the function's signature, so a row needs nothing
// but its address. A handler must take a Call&, and perhaps a const body after it; others don't
// compile.
template <auto handler>
constexpr auto Do = &Handled<handler>::Read;

static constexpr Route::Access Anyone = Route::Anyone, Player = Route::Player;

// The first row that fits wins. Versions of one path are separate rows: some share a handler, but
// profile/all has GetAll for v2 and GetProfile for v1.
static constexpr Route routes[] = {
    {"POST", "/api/v1/game/auth/login", Anyone, Do<&Login>},
    {"POST", "/api/v1/game/auth/register", Anyone, Do<&Register>},
    {"POST", "/api/v1/game/auth/new-session", Player, Do<&StartNewSession>},
    {"POST", "/api/v1/game/auth/refresh-token", Anyone, Do<&RefreshToken>},

    {"GET", "/api/v2/game/profile/all", Player, Do<&GetAll>},
    {"GET", "/api/v1/game/profile/all", Player, Do<&GetProfile>},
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

    {"POST", "/api/v1/shop/gear", Player, Do<&CreateGears>},
    {"POST", "/api/v1/shop/gear/validate", Player, Do<&ValidateGears>},
};

/// Whether the path is the route's, whatever stands in it for {}.
static bool Fits(std::string_view route, std::string_view path, std::string& part) {
  size_t open = route.find("{}");
  if (open == route.npos) return route == path;
  // For "/a/{}/b" these are "/a/" and "/b"; the path "/a/7/b" then leaves "7" as the part.
  std::string_view before = route.substr(0, open), after = route.substr(open + 2);
  // The path must be longer than both ends together. That rules out an empty part, ends that
  // overlap, and a length below that would wrap around.
  if (path.size() <= before.size() + after.size() || !path.starts_with(before) || !path.ends_with(after)) return false;
  part = path.substr(open, path.size() - before.size() - after.size());
  // What stands for {} is a single segment. By now part is written even if this says no, so it
  // means something only when a route with {} was found.
  return part.find('/') == part.npos;
}

// The route belongs to the static table: callers may keep the pointer and must not delete it. A
// route without {} leaves part as it was.
const Route* FindRoute(std::string_view method, std::string_view path, std::string& part) {
  for (const Route& route : routes)
    if (route.method == method && Fits(route.path, path, part)) return &route;
  return nullptr;
}

}  // namespace Server
