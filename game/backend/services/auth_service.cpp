/*
 * Signs players in and ties their accounts together. Login, registration and a new session go
 * through AskUntilItsTurn, which repeats the request while the backend answers `tooOften`, and
 * then through Adopt, which checks the answer and hands its credentials to the app. The account
 * operations send their request once and leave the credentials alone. Errors are passed to the
 * app's HandleDomainServiceError before the caller gets its reduced result.
 */
#include "game/backend/services/auth_service.h"

#include "engine/files/device.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/loading_fx.h"
#include "game/data/saves/core_data.h"

namespace Qov {

/// The session becomes that of the player who signed in. An answer that names none is a failure.
template <class Response>
static std::optional<Response> Adopt(QovApp& app, ServiceResult<Response> result) {
  // Both tokens and an id above 0 are needed; an answer with id 7 but an empty refresh token
  // doesn't count.
  const bool isSomebody =
      result.data && result.data->id > 0 && !result.data->accessToken.empty() && !result.data->refreshToken.empty();
  // Made an error before the test below, so that an incomplete answer takes the same way out as a
  // failed request and never reaches SetCredentials.
  if (result.Succeeded() && !isSomebody) result.error = ServiceError::ServiceProvider;
  if (!result.Succeeded()) {
    app.HandleDomainServiceError(*result.error);
    return std::nullopt;
  }
  app.SetCredentials(*result.data);
  return std::move(result.data);
}

/// Where many new players share an address, each waits for their turn.
template <class Response, class Command>
static Task<ServiceResult<Response>> AskUntilItsTurn(QovHttpClient& client, const char* route, const Command& command,
                                                     RequestOptions options = {.requireAuth = false}) {
  // Only `tooOften` leads to another round; success and other errors go back at once. `client` and
  // `command` are references used across suspensions, so the caller has to keep both alive until
  // the task is done, as the callers here do by awaiting it with commands from their own frames.
  for (;;) {
    auto result = co_await client.GenericRequest<Response>(route, MethodType::Post, command, options);
    if (!result.error || result.error->code != tooOften) co_return result;
    LoadingFX::ToggleIfThere(true);  // the answer took it away
  }
}

Task<std::optional<UserLoginResponse>> AuthService::Login(UserLoginCommand loginCommand) {
  co_return Adopt(
      _app, co_await AskUntilItsTurn<UserLoginResponse>(_httpClient, QovHttpPathConst::PostLoginRoute, loginCommand));
}

Task<std::optional<UserRegisterResponse>> AuthService::Register(UserRegisterCommand registerCommand, int leaguePoint,
                                                                std::string nickName) {
  VnUserProfile& profile = *_app.profile;
  // Set before Document() reads the profile below, and not taken back here when the registration
  // fails. It is a copy because the name is moved into the model later.
  profile.nickName = nickName;
  RegisterUserProfileModel model;
  model.loginData = std::move(registerCommand);
  model.setupData = profile.Document();
  model.leaguePoint = leaguePoint;
  model.nickName = std::move(nickName);
  // Each level goes out once, at its first place: 3, 5, 3 is sent as 3, 5. The profile itself
  // keeps its duplicates.
  for (int level : profile.claimedAdventureProgressionLevels)
    if (std::ranges::find(model.claimedAdventureProgressionLevels, level) ==
        model.claimedAdventureProgressionLevels.end())
      model.claimedAdventureProgressionLevels.push_back(level);
  model.ftueStep = CoreData::Instance()->globalData.ftueStep;
  // Derived from the step just copied, so the two can't contradict each other in one request.
  model.isCompletedFtue = model.ftueStep == GlobalData::finishedTutorial;
  co_return Adopt(
      _app, co_await AskUntilItsTurn<UserRegisterResponse>(_httpClient, QovHttpPathConst::PostRegisterRoute, model));
}

Task<ServiceResult<UserLoginResponse>> AuthService::StartNewSession() {
  UserLoginCommand command;
  command.version = Device::AppVersion();
  auto result = co_await AskUntilItsTurn<UserLoginResponse>(_httpClient, QovHttpPathConst::PostNewSessionRoute, command,
                                                            {.skipCheckAuth = true});
  const std::optional<ServiceError> error = result.error;
  auto response = Adopt(_app, std::move(result));
  co_return response ? ServiceResult(std::move(*response)) : ServiceResult<UserLoginResponse>(error);
}

Task<std::optional<LinkAccountResult>> AuthService::MigrateAccount(std::string cloudTokenId, std::string cloudPlayerId,
                                                                   bool overrideMigrate, std::string provider) {
  MigrateAccountCommand command{{}, cloudPlayerId, cloudTokenId, overrideMigrate, provider};
  auto result = co_await _httpClient.GenericRequest<LinkAccountResult>(QovHttpPathConst::PostMigrateRoute,
                                                                       MethodType::Post, command);
  if (result.Succeeded()) co_return result.data;
  _app.HandleDomainServiceError(*result.error);
  // A failed request still gives the caller a result, one with an empty linked name, so a filled
  // optional alone doesn't mean that the accounts were linked.
  LinkAccountResult failure;
  failure.accountLinkedNickName = "";
  co_return failure;
}

// Reduces a result without data to a bool, after the app has dealt with the error; the reason
// doesn't reach the caller.
static bool Report(QovApp& app, const ServiceResult<>& result) {
  if (!result.Succeeded()) app.HandleDomainServiceError(*result.error);
  return result.Succeeded();
}

Task<bool> AuthService::UnlinkAccount() {
  co_return Report(_app, co_await _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostUnlinkRoute,
                                                                                   MethodType::Post));
}

Task<bool> AuthService::MigrateGooglePlayAccount(std::string localUserId, int userId) {
  MigrateGooglePlayAccountCommand command{{}, localUserId, userId};
  co_return Report(
      _app, co_await _httpClient.GenericRequest<EmptyServiceResponse>(
                QovHttpPathConst::PostMigrateGooglePlayRoute, MethodType::Post, command, {.requireAuth = false}));
}

}  // namespace Qov
