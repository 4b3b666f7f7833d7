/// Where the backend is, and its routes.
#pragma once
#include "engine/data/guid.h"
#include "game/core/names.h"

namespace Qov {

namespace QovHttpPathConst {

// Settings of the backend.
const std::string& RootUrl();
// Read from the settings at each call, unlike the routes below, which are fixed when compiling.
// The reference leads into the settings object, so take a copy of what must outlast a change
// there.
const std::string& ApiKey();
const std::string& SocketHost();
int SocketPort();
const std::string& EditorSecretKey();

// The player.
inline constexpr const char* CheckVersionRoute = "api/game/game-configs/check-version";
// RequestOptions ask for a signed-in player by default, and MaySend then drops the call without an
// error. A request meant for somebody not yet signed in, like this one, needs requireAuth off or
// skipCheckAuth on.
inline constexpr const char* PostLoginRoute = "api/v1/game/auth/login";
inline constexpr const char* PostRegisterRoute = "api/v1/game/auth/register";
inline constexpr const char* PostNewSessionRoute = "api/v1/game/auth/new-session";
inline constexpr const char* PostMigrateRoute = "api/v1/game/auth/link-account";
inline constexpr const char* PostUnlinkRoute = "api/v1/game/auth/unlink-account";
inline constexpr const char* PostMigrateGooglePlayRoute = "api/v1/game/auth/migrate-account/google-play";
inline constexpr const char* PostGenerateCloudIdTokenRoute = "api/v1/game/auth/generate-cloud-id-token";
// AskForTokens posts to this route with a transport of its own. Sent through
// QovHttpClient::GenericRequest with default options, a 401 from here would itself ask for a
// refresh.
inline constexpr const char* PostRefreshTokenRoute = "api/v1/game/auth/refresh-token";
// The version is part of the path and not always of the name: this is v2, although nothing in its
// name says so.
inline constexpr const char* PostSetupProfileRoute = "api/v2/game/profile/initialize";
inline constexpr const char* PostSyncProfileRoute = "api/v1/game/profile/sync";
// From here to PostSyncCarnivalV2Route the paths share "sync/partial/", and the last segment names
// the part of the profile that is meant. PostSyncProfileRoute is the same path without a part.
inline constexpr const char* PostSyncBaseProfileRoute = "api/v1/game/profile/sync/partial/base-profile";
inline constexpr const char* PostSyncAssetsRoute = "api/v1/game/profile/sync/partial/assets";
// Differs from PostSyncAssetsRoute in the version alone. Heroes, daily, carnival and the whole
// profile come in such pairs, too; a caller changes version by taking the other constant, as no
// option of the request does it.
inline constexpr const char* PostSyncAssetsV2Route = "api/v2/game/profile/sync/partial/assets";
inline constexpr const char* PostSyncMapRoute = "api/v1/game/profile/sync/partial/map";
inline constexpr const char* PostSyncHeroesRoute = "api/v1/game/profile/sync/partial/heroes";
inline constexpr const char* PostSyncHeroesV2Route = "api/v2/game/profile/sync/partial/heroes";
inline constexpr const char* PostSyncAdventureRoute = "api/v1/game/profile/sync/partial/adventure-logs";
inline constexpr const char* PostSyncRpgRoute = "api/v1/game/profile/sync/partial/rpg";
inline constexpr const char* PostSyncDataRoute = "api/v1/game/profile/sync/partial/data";
inline constexpr const char* PostSyncDailyRoute = "api/v1/game/profile/sync/partial/daily";
inline constexpr const char* PostSyncDailyV2Route = "api/v2/game/profile/sync/partial/daily";
inline constexpr const char* PostSyncRelicRoute = "api/v1/game/profile/sync/partial/relic";
// There is only a v2 of this one here, and the name does not show it.
inline constexpr const char* PostSyncTraningRoute = "api/v2/game/profile/sync/partial/training-heroes";
inline constexpr const char* PostSyncCarnivalRoute = "api/v1/game/profile/sync/partial/carnival";
inline constexpr const char* PostSyncCarnivalV2Route = "api/v2/game/profile/sync/partial/carnival";
inline constexpr const char* GetProfileRoute = "api/v1/game/profile/all";
inline constexpr const char* GetProfileV2Route = "api/v2/game/profile/all";
inline constexpr const char* PostBuildingsRoute = "api/v1/game/profile/map/buildings";
inline constexpr const char* PostUpdateTeamRoute = "api/v1/game/profile/team";
inline constexpr const char* PostUpdateFtueStep = "api/v1/game/profile/ftuestep";
// Routes with an id inside the path are functions, defined in the .cpp; those without one can be
// constants.
std::string GetPublicPlayerProfileRoute(int64_t playerId);
std::string PostUpdateHeroLevelRoute(int heroId);
std::string PostUpdateHeroStarRoute(int heroId);
std::string PostUpdateHeroRarityRoute(int heroId);
// Both ids are plain ints, so the compiler does not notice when they are swapped: (7, 2) gives
// "heroes/7/upgrade/skills/2", hero first.
std::string PostUpdateHeroSkillRoute(int heroId, int internalSkillId);

// Everything else.
inline constexpr const char* PostStartPvp = "api/v1/game/battle/pvp/start";
// This and the next route lengthen PostStartPvp by a segment, so the three differ in nothing but
// their end.
inline constexpr const char* PostStartPvpWithUser = "api/v1/game/battle/pvp/start/user-specific";
inline constexpr const char* PostStartPvpRandomDefaultAcc = "api/v1/game/battle/pvp/start/random";
inline constexpr const char* GetOpponentAvailable = "api/v1/game/battle/opponents/availables";
inline constexpr const char* PostEndPve = "api/v1/game/battle/pve/submit";
inline constexpr const char* GetLatestAttackPvpRecord = "api/v1/game/battle/pvp/history/attack";
// Asks v3, while the attack history above asks v1; one path cannot be had from the other by
// exchanging the last word.
inline constexpr const char* GetLatestDefensePvpRecord = "api/v3/game/battle/pvp/history/defense";
inline constexpr const char* GetDefenderCollectedSoul = "api/v1/game/battle/pvp/history/collected-souls";
// The same path as GetDefenderCollectedSoul. Only the MethodType given with the request tells
// reading from claiming, so a wrong one reaches the other operation.
inline constexpr const char* PostClaimedDefenderCollectedSoul = "api/v1/game/battle/pvp/history/collected-souls";
// The name does not tell the method, nor do ClaimUserLeague, AddLeaguePoint and DeleteMyAccount.
// No constant here fixes it: the caller chooses the MethodType.
inline constexpr const char* ClaimedReward = "api/v1/game/battle/pvp/history/claimed";
inline constexpr const char* GetClaimedAdventureProgression = "api/v1/game/profile/adventure-progressions";
// Shares its path with GetClaimedAdventureProgression, again told apart by the method alone.
inline constexpr const char* PostClaimAdventureProgression = "api/v1/game/profile/adventure-progressions";
inline constexpr const char* GetActiveLeague = "api/v1/game/leagues/active";
// The path of GetActiveLeague with "/self" behind it; the two battle pass routes below are built
// alike.
inline constexpr const char* GetUserLeague = "api/v1/game/leagues/active/self";
inline constexpr const char* ClaimUserLeague = "api/v1/game/leagues/claims";
inline constexpr const char* AddLeaguePoint = "api/v1/game/leagues/league-points/add";
inline constexpr const char* GetActiveBattlePass = "api/v1/game/battle-passes/active";
inline constexpr const char* GetUserBattlePass = "api/v1/game/battle-passes/active/self";
inline constexpr const char* PostResetUserBattlePass = "api/v1/game/battle-passes/active/reset";
// Ends in a slash, as PostReviewRoute does, and BuildQueryString keeps it: with page=2 the address
// ends in "shop/?page=2".
inline constexpr const char* GetShopData = "api/v1/shop/";
inline constexpr const char* PostPurchasePackage = "api/v1/shop/purchase";
inline constexpr const char* PostPurchaseBuilding = "api/v1/shop/purchase/building";
inline constexpr const char* PostCreateGearId = "api/v1/shop/gear";
inline constexpr const char* PostValidateGearId = "api/v1/shop/gear/validate";
// The one shop route here that asks v2.
inline constexpr const char* PostConsumeGacha = "api/v2/shop/gacha/consume";
inline constexpr const char* PostUpdateInventory = "api/v1/game/profile/inventory";
inline constexpr const char* PostReviewRoute = "api/v1/game/reviews/";
inline constexpr const char* PostResourceChangeLogs = "api/v1/game/log-ingression/resource-changeds";
inline constexpr const char* PostActionChangeLogs = "api/v1/game/log-ingression/actions";
inline constexpr const char* PostAnonymousLogs = "api/v1/game/log-ingression/guest";
inline constexpr const char* DeleteMyAccount = "api/v1/game/profile/delete";
inline constexpr const char* PostCheckGiftCodeRoute = "api/v1/game/giftcode/check";
inline constexpr const char* PostClaimPlayerNoticeBoardRoute = "api/v1/game/notice-board/claim-player";
inline constexpr const char* PostClaimGlobalNoticeBoardRoutee = "api/v1/game/notice-board/claim-global";
inline constexpr const char* GetLeaderboardAttackPowerLeague = "api/v1/game/leaderboard/attack-power";
// The match is named in the path, and the version is v3; PostEndPve has no id in its path and
// stays at v1.
std::string PostEndPvp(const Guid& matchId);
// Here the gift code's id is in the path, whereas PostCheckGiftCodeRoute has none there.
std::string PostCheckClaimGiftCodeRoute(int64_t id);

}  // namespace QovHttpPathConst

/// Of the content management, for developer tools.
namespace QovAdminHttpPathConst {

// RootUrl and ApiKey exist in both namespaces with different settings behind them. Name the
// namespace at the call: with both opened by using, the calls are ambiguous.
const std::string& RootUrl();
const std::string& ApiKey();

inline constexpr const char* PostCreateMapRoute = "api/v1/editor/create-map";
inline constexpr const char* DumpCreateMapRoute = "api/v1/editor/dump-map";
inline constexpr const char* DumpShopRoute = "api/v1/editor/dump-shop-item";
inline constexpr const char* ExportAllMetadata = "api/v1/cms/game-configs/import-export-all";
// Has no id; GetBackgroundJobData gives the same path with the Guid of one job behind it.
inline constexpr const char* ExportAllMetadataBackground = "api/v1/cms/game-configs/import-export-all/background";
inline constexpr const char* ExportToS3Route = "api/v1/editor/export-to-s3";
inline constexpr const char* ImportCharacter = "api/v1/cms/characters/import-from-gsheet";
inline constexpr const char* ExportCharacter = "api/v1/cms/characters/export-character-data-to-s3";
inline constexpr const char* ImportBuildings = "api/v1/cms/buildings/import-from-gsheet";
inline constexpr const char* ExportBuildings = "api/v1/cms/buildings/export-buildings-data-to-s3";
inline constexpr const char* ImportCards = "api/v1/cms/game-configs/import-cards";
inline constexpr const char* ExportCards = "api/v1/cms/game-configs/export-cards";
inline constexpr const char* SyncAllCardToGoogleSheet = "api/v1/editor/sync-cards-to-gsheet";
// Updating names the map in the path, creating does not.
std::string PostUpdateMapRoute(int64_t id);
std::string GetBackgroundJobData(const Guid& id);

}  // namespace QovAdminHttpPathConst

/// Names of fields in requests.
namespace QovHttpCommonConst {
inline constexpr const char* CloudUserId = "CloudUserId";
inline constexpr const char* Platform = "Platform";
// AskForTokens writes its "Version" key as a literal, so a change here does not reach the refresh
// request.
inline constexpr const char* Version = "Version";
inline constexpr const char* Nickname = "Nickname";
inline constexpr const char* IsOnline = "IsOnline";
}  // namespace QovHttpCommonConst

}  // namespace Qov
