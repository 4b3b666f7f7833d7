/// What players and content tools can ask for. Each function carries out one request; who asks stands in the call.
#pragma once
#include "game/data/profile/battle_pass_records.h"
#include "game/data/profile/profile_requests.h"
#include "game/data/profile/shop_records.h"
#include "game/data/requests/account_requests.h"
#include "game/data/requests/content_requests.h"
#include "game/data/requests/notice_requests.h"
#include "game/data/requests/raid_requests.h"
#include "game/data/requests/season_requests.h"
#include "game/data/requests/shop_requests.h"
#include "server/net/routes.h"
#include "server/players/gears.h"
#include "server/players/profile.h"

namespace Server {

// ---- players/accounts.cpp

/// With the profile as it will be kept.
struct SentRegistration {
  RegisterUserProfileModel command;
  std::vector<ProfileMember> members;
  static SentRegistration Read(const Value& body);
};

// That whoever asks is who they say, by the word of the provider.
void ConfirmLogin(const Providers& providers, const UserLoginCommand& command);
void ConfirmRegistration(const Providers& providers, const SentRegistration& sent);
void ConfirmLink(const Providers& providers, const MigrateAccountCommand& command);

UserLoginResponse Login(Call& call, const UserLoginCommand& command);
/// With the profile that was played before there was an account.
UserRegisterResponse Register(Call& call, const SentRegistration& sent);
UserLoginResponse StartNewSession(Call& call);
UserLoginResponse RefreshToken(Call& call, const Value& command);
LinkAccountResult LinkAccount(Call& call, const MigrateAccountCommand& command);
void UnlinkAccount(Call& call);
/// Nobody can prove that such an account is theirs.
void MigrateGooglePlayAccount(Call& call);
/// The player is gone at once; what was theirs goes bit by bit, where it is much.
bool DeleteAccount(Call& call);
/// For the server itself: one such bit. False when there is none left.
bool ForgetSomething(Call& call);

// ---- players/profiles.cpp

/// The profile, and what the home screen needs beside it.
Json GetAll(Call& call);
Json GetProfile(Call& call);
/// What others may know.
VnPublicUserProfile GetPublicProfile(Call& call);
/// Small values as they will be kept: a long list of them would take the store's time while it is written.
using SentEntries = std::vector<std::string>;
struct SentProfile {
  Value parts;
  SentGears gears;
  SentEntries run, others;  // of the battle under way, and all else
  Guid hadIn;               // a session before the store went back to a copy
  std::string had;          // and the profile as it was then
  static SentProfile Read(const Value& document);
};
void SyncProfile(Call& call, const SentProfile& sent);
Json SetupProfile(Call& call, const Value& base);
// One part each: whole, or what changed in its lists.
void SyncBaseProfile(Call& call, const Value& part);
void SyncAssets(Call& call, const Value& part);
void SyncMap(Call& call, const Value& part);
struct SentHeroes {
  Value part;
  SentGears gears;
  static SentHeroes Read(const Value& part);
};
void SyncHeroes(Call& call, const SentHeroes& sent);
void SyncAdventureLog(Call& call, const Value& part);
struct SentDatas {
  Value part;
  SentEntries entries;
  static SentDatas Read(const Value& part);
};
void SyncRpg(Call& call, const SentDatas& sent);
void SyncDatas(Call& call, const SentDatas& sent);
void SyncDaily(Call& call, const Value& part);
void SyncCarnival(Call& call, const Value& part);
void SyncRelics(Call& call, const Value& part);
void SyncTraining(Call& call, const Value& part);
void UpdateFtueStep(Call& call, const UpdateFtueStatusCommand& command);
void UpdateTeam(Call& call, const PlayerTeam& team);

// ---- rewards/shop.cpp

GetShopDataResponse GetShop(Call& call);
/// One new piece for each model, in order.
std::vector<PlayerGearViewModel> CreateGears(Call& call, const CreateGearsCommand& command);
/// Those that were made here for this player, unless they have left the profile since.
std::vector<PlayerGearViewModel> ValidateGears(Call& call, const ValidateGearsCommand& command);
ConsumeGachaBoxResponse OpenGachaBox(Call& call, const ConsumeGachaBoxQuery& query);
/// All buildings that the player has, and a new one behind them. That is theirs once the game has paid for it and says
/// so with the island: until then nothing has happened.
std::vector<BuildingPlacementViewModel> PurchaseBuilding(Call& call, const Qov::PurchaseBuilding& command);

// ---- raids/raids.cpp

SubmitBattleResultResponse SubmitPve(Call& call, const SubmitPveBattleResultCommand& command);
MatchMakingResponse StartPvp(Call& call);
MatchMakingResponse StartPvpWithUser(Call& call, const StartPvpWithUserCommand& command);
/// Answers the same again for as long as the raid is known.
Json SubmitPvp(Call& call, const SubmitBattleResultCommand& command);
std::vector<GetPlayerBattleReponseItem> GetOpponents(Call& call);
std::vector<PlayerAttackPvpBattleRecord> GetAttacks(Call& call);
std::vector<PlayerDefenseBattleResponse> GetDefenses(Call& call);
void ClaimDefenses(Call& call, const SetBattleClaimedCommand& command);
std::vector<DefenderCollectedHeroSoulViewModel> GetSouls(Call& call);
void ClaimSouls(Call& call, const ClaimDefenderCollectedSoulsCommand& command);

// ---- raids/league.cpp

LeagueSeasonViewModel GetLeague(Call& call);
PlayerLeagueResponse GetStanding(Call& call);
void ClaimRanks(Call& call, const ReceiveRankRewardsCommand& command);
LeaderboardResponse GetStrongest(Call& call);

// ---- rewards/battle_pass.cpp

BattlePassSeasonDto GetBattlePass(Call& call);
BattlePassParticipantDto GetProgress(Call& call);
void SyncProgress(Call& call, const Value& progress);
void ResetProgress(Call& call, const ResetBattlePassCommand& command);

// ---- rewards/boards.cpp

PlayerNoticeBoardResponse GetNotices(Call& call);
void ClaimPlayerNotice(Call& call, const ClaimPlayerNoticeBoardCommand& command);
void ClaimGlobalNotice(Call& call, const ClaimGlobalNoticeBoardCommand& command);
RetrieveGiftCodeResponse CheckGiftCode(Call& call, const RetrieveGiftCodeCommand& command);
void ClaimGiftCode(Call& call);
void TakeReview(Call& call, const GameReviewModel& review);
void TakeLogs(Call& call);

// ---- raids/bots.cpp

void CreateBot(Call& call, const SetupBotProfileCommand& bot);
void UpdateBot(Call& call, const SetupBotProfileCommand& bot);
Json GetBots(Call& call);

// ---- content/tables.cpp

/// Gives its address.
ExportToS3Response PublishFile(Call& call, const ExportToS3Request& file);
void WriteCardSheet(Call& call, const Value& rows);
// Each export gives an address.
void ImportCharacters(Call& call, const ImportFromGSheet& document);
Json ExportCharacters(Call& call, const ExportDataViewModel& target);
void ImportBuildings(Call& call, const ImportFromGSheet& document);
Json ExportBuildings(Call& call, const ExportDataViewModel& target);
void ImportCards(Call& call, const ImportFromGSheet& document);
Json ExportCards(Call& call, const ExportDataViewModel& target);
/// Imports and exports all tables, and gives the id by which to ask how far it is.
Json StartJob(Call& call, const ImportExportAllGameConfigsViewModel& command);
Json GetJob(Call& call);
/// For the server itself, now and again: a small piece of whatever there is to do.
void ContinueJob(Call& call);

}  // namespace Server
