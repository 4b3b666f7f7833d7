#pragma once
#include "engine/data/guid.h"
#include "game/backend/services/base_service.h"
#include "game/data/game_resource.h"
#include "game/data/profile/user_profile.h"
#include "game/data/requests/account_requests.h"

namespace Qov {

/// Turns a sign-in elsewhere into one at the backend, and ties accounts together. Failures are none or false.
class AuthService : public BaseService {
public:
  using BaseService::BaseService;

  // After these the session is that player's.
  Task<std::optional<UserLoginResponse>> Login(UserLoginCommand loginCommand);
  /// With the profile played so far. The name stays, whatever the backend says.
  Task<std::optional<UserRegisterResponse>> Register(UserRegisterCommand registerCommand, int leaguePoint,
                                                     std::string nickName);
  /// For whoever is still known from last time.
  Task<ServiceResult<UserLoginResponse>> StartNewSession();

  /// None where nobody is signed in.
  Task<std::optional<LinkAccountResult>> MigrateAccount(std::string cloudTokenId, std::string cloudPlayerId,
                                                        bool overrideMigrate, std::string provider);
  Task<bool> UnlinkAccount();
  Task<bool> MigrateGooglePlayAccount(std::string localUserId, int userId);
};

}  // namespace Qov
