/*
 * Holds the records that sign-in requests and their answers are made of, and the calls that handle
 * them. A command carries an identity as provider, id and token; the answer carries a new pair of
 * tokens and the state of the player. Session and player travel in Call: SignIn or a login sets
 * them, and StartNewSession and UpdateFtueStep need the player set.
 */
#pragma once
#include "engine/data/guid.h"
#include "game/data/game_resource.h"
#include "game/data/profile_requests.h"
#include "game/data/user_profile.h"
#include "server/routes.h"

namespace Server {

using namespace Varnholt;

struct UserLoginCommand : UpperCaseRecord {
  std::string version, cloudTokenId, cloudPlayerId, provider, localUserId, email;
  FIELDS(UserLoginCommand, version, cloudTokenId, cloudPlayerId, provider, localUserId, email)
};
struct UserLoginResponse : UpperCaseRecord {
  std::string accessToken, refreshToken, localUserId;
  int64_t id = 0;
  std::string userName;
  bool initialized = false, isCompletedFtue = false;
  int ftueStep = 0;
  Guid sessionId;
  int64_t playerFeatureStatus = 0;
  bool isMigrate = false;
  std::string migrateMessage;
  std::vector<GameResource> migrateResources;
  FIELDS(UserLoginResponse, accessToken, refreshToken, localUserId, id, userName, initialized, isCompletedFtue,
         ftueStep, sessionId, playerFeatureStatus, isMigrate, migrateMessage, migrateResources)
};

struct RegisterUserProfileModel : UpperCaseRecord {
  UserLoginCommand loginData;
  std::optional<VnUserProfile> setupData;
  int leaguePoint = 0;
  std::string nickName;
  std::vector<int> claimedAdventureProgressionLevels;
  int ftueStep = 0;
  bool isCompletedFtue = false;
  int defenderRound = 1, defenderTowerLevel = 1, dayOpenApp = 0;
  FIELDS(RegisterUserProfileModel, loginData, setupData, leaguePoint, nickName, claimedAdventureProgressionLevels,
         ftueStep, isCompletedFtue, defenderRound, defenderTowerLevel, dayOpenApp)
};
// Extends the login answer, so that the same code can fill both; isSuccess is set once the
// registration has gone through.
struct UserRegisterResponse : UserLoginResponse {
  bool isSuccess = false, isAccountLinked = false;
  std::optional<std::string> accountLinkedNickName;
  Map<std::string, std::string> datas;
  FIELDS(UserRegisterResponse, isSuccess, isAccountLinked, accountLinkedNickName, datas)
};

struct RefreshTokenCommand : UpperCaseRecord {
  std::string version, refreshToken;
  FIELDS(RefreshTokenCommand, version, refreshToken)
};

/// Tells the call whose token it came with; false when that opens nothing (any more).
bool SignIn(Call& call, std::string_view accessToken);

// Makes the account when the identity is still unknown, and throws Refusal when it can't be
// confirmed.
UserLoginResponse Login(Call& call, const UserLoginCommand& command);
/// With the profile that was played before there was an account.
UserRegisterResponse Register(Call& call, const RegisterUserProfileModel& command);
UserLoginResponse StartNewSession(Call& call);
// Takes player and session from the refresh token, so it doesn't depend on an access token.
UserLoginResponse RefreshToken(Call& call, const RefreshTokenCommand& command);
void UpdateFtueStep(Call& call, const UpdateFtueStatusCommand& command);

}  // namespace Server
