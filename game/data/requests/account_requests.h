/// Who plays: signing in, and accounts elsewhere.
#pragma once
#include "engine/data/guid.h"
#include "engine/data/value.h"
#include "game/data/game_resource.h"
#include "game/data/profile/user_profile.h"

namespace Qov {

enum class PlayerFeatureStatus : int64_t { None, Attack = 1, Defense = 2, Admin = 8 };  // flags
inline const char* NamesOf(PlayerFeatureStatus) { return "None, Attack = 1, Defense = 2, Admin = 8"; }

// ---- what is asked

struct UserLoginCommand : UpperCaseRecord {
  std::optional<std::string> version;
  std::optional<std::string> cloudTokenId, cloudPlayerId;  // token and id that the provider gave the player
  std::optional<std::string> provider;                     // "local", "facebook", "google"
  std::optional<std::string> localUserId;                  // of the device
  std::string email;
  std::optional<int64_t> knownPlayer;  // who signed in so on this device before; 0 when nobody has
  FIELDS(UserLoginCommand, version, cloudTokenId, cloudPlayerId, provider, localUserId, email, knownPlayer)
};

struct UserRegisterCommand : UpperCaseRecord {
  std::string version, cloudTokenId, cloudPlayerId;
  int initialStreak = 1;
  std::string provider, remoteIpAddress, countryCode, email;
  FIELDS(UserRegisterCommand, version, cloudTokenId, cloudPlayerId, initialStreak, provider, remoteIpAddress,
         countryCode, email)
};

struct RegisterUserProfileModel : UpperCaseRecord {
  UserRegisterCommand loginData;
  Value setupData;  // the whole profile
  int leaguePoint = 0;
  std::string nickName;
  std::vector<int> claimedAdventureProgressionLevels;
  int ftueStep = 0;
  bool isCompletedFtue = false;
  int defenderRound = 1, defenderTowerLevel = 1;
  int dayOpenApp = 0;
  FIELDS(RegisterUserProfileModel, loginData, setupData, leaguePoint, nickName, claimedAdventureProgressionLevels,
         ftueStep, isCompletedFtue, defenderRound, defenderTowerLevel, dayOpenApp)
};

struct MigrateAccountCommand : UpperCaseRecord {
  std::string targetCloudPlayerId, targetCloudPlayerAccessToken;
  bool override = false;  // also when that account belongs to another player
  std::string provider;
  bool operator==(const MigrateAccountCommand&) const = default;
  FIELDS(MigrateAccountCommand, targetCloudPlayerId, targetCloudPlayerAccessToken, override, provider)
};

struct MigrateGooglePlayAccountCommand : UpperCaseRecord {
  std::string localUserId;
  int64_t userId = 0;
  bool operator==(const MigrateGooglePlayAccountCommand&) const = default;
  FIELDS(MigrateGooglePlayAccountCommand, localUserId, userId)
};

// Developer tools sign in as any player with these; the game never sends them.
struct GenerateEditorCloudTokenIdCommand : UpperCaseRecord {
  std::string cloudPlayerId, editorSecret;
  FIELDS(GenerateEditorCloudTokenIdCommand, cloudPlayerId, editorSecret)
};
struct GenerateEditorCloudTokenIdResponse : UpperCaseRecord {
  std::string cloudTokenId;
  FIELDS(GenerateEditorCloudTokenIdResponse, cloudTokenId)
};

/// The player's base data in one piece.
struct PlayerPartialSyncCommand : UpperCaseRecord {
  int avatarId = 0;
  std::optional<std::string> nickName;
  std::vector<PlayerHeroViewModel> heroes;
  std::vector<PlayerCurrencyViewModel> currencies;
  std::optional<PlayerTeam> team;
  std::optional<DateTime> etag;
  std::optional<PurchaseProfile> purchaseProfile;
  int adventureMedal = 0, rpgLevel = 0, rpgRound = 0;
  int maxClaimRewardRpgLevel = 0, maxClaimRewardRpgRound = -1;
  Map<std::string, std::string> datas;
  int defenderRound = 1, defenderTowerLevel = 1, dayOpenApp = 0;
  bool operator==(const PlayerPartialSyncCommand& other) const { return Equal(*this, other); }
  FIELDS(PlayerPartialSyncCommand, avatarId, nickName, heroes, currencies, team, etag, purchaseProfile, adventureMedal,
         rpgLevel, rpgRound, maxClaimRewardRpgLevel, maxClaimRewardRpgRound, datas, defenderRound, defenderTowerLevel,
         dayOpenApp)
};

// ---- what is answered

struct UserLoginResponse : UpperCaseRecord {
  std::string accessToken, refreshToken;
  std::string localUserId;  // by which this phone finds the account from now on
  int64_t id = 0;
  std::string userName;
  bool initialized = false;  // the backend has a base of this player
  bool isCompletedFtue = false;
  int ftueStep = 0;
  Guid sessionId;
  PlayerFeatureStatus playerFeatureStatus = PlayerFeatureStatus::None;
  bool isMigrate = false;  // the backend has lost this player's profile, and takes what the phone has
  bool isMoved = false;    // it has lost the player whom this phone knows, and this is who they are now
  std::string migrateMessage;
  std::vector<GameResource> migrateResources;
  FIELDS(UserLoginResponse, accessToken, refreshToken, localUserId, id, userName, initialized, isCompletedFtue,
         ftueStep, sessionId, playerFeatureStatus, isMigrate, isMoved, migrateMessage, migrateResources)
};

/// How a registration or a link went.
struct IRegisterResponse {
  bool isSuccess = false;
  bool isAccountLinked = false;  // to another player
  std::optional<std::string> accountLinkedNickName;
  Map<std::string, std::string> datas;
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
  FIELDS(IRegisterResponse, isSuccess, isAccountLinked, accountLinkedNickName, datas)
};
struct LinkAccountResult : IRegisterResponse {
  FIELDS(LinkAccountResult)
};
struct UserRegisterResponse : UserLoginResponse, IRegisterResponse {
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
  FIELDS(UserRegisterResponse)
};

}  // namespace Qov
