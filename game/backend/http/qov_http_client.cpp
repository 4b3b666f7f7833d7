/*
 * Carries a request from the typed templates to the backend and turns its outcome into data or a
 * ServiceError. CarryOut drops what may not be sent, Send shows loading, reads the answer and
 * catches failures, and Exchange does the sending. A 401 makes Exchange ask RefreshAuthentication
 * for new tokens and send once more. The sealed tokens and the time they were stored lie in
 * Preferences; that time and the member refreshing keep several calls from asking for tokens one
 * after another.
 */
#include "game/backend/http/qov_http_client.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "engine/services/failure.h"
#include "engine/time/clock.h"
#include "game/backend/backend_settings.h"
#include "game/backend/device_key.h"
#include "game/backend/http/engine_http_client.h"
#include "game/backend/http/network_checker.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/refusals.h"
#include "game/backend/http/rest_messages.h"
#include "game/backend/qov_app.h"
#include "game/backend/services/auth_service.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/helpers/debug_log_helper.h"
#include "game/core/popups/loading_fx.h"
#include "game/data/saves/core_data.h"

namespace Qov {

// Tokens stored by an installed game are found by these keys alone, so a renamed key loses them.
constexpr const char* accessTokenKey = "QovHttpClient_AccessToken";
constexpr const char* refreshTokenKey = "QovHttpClient_RefreshToken";
constexpr const char* lastSuccessKey = "QovHttpClient_LastSuccessSetAuthenticationToken";
constexpr size_t longestReportedPath = 100;

// ---- tokens

std::string QovHttpClient::AccessToken() const { return DeviceKey::Open(Preferences::GetText(accessTokenKey)); }
std::string QovHttpClient::RefreshToken() const { return DeviceKey::Open(Preferences::GetText(refreshTokenKey)); }
void QovHttpClient::SetAccessToken(const std::string& token) {
  Preferences::SetText(accessTokenKey, DeviceKey::Seal(token));
}
void QovHttpClient::SetRefreshToken(const std::string& token) {
  Preferences::SetText(refreshTokenKey, DeviceKey::Seal(token));
}

DateTime QovHttpClient::LastSuccessSetAuthenticationToken() const {
  // Stored text that does not parse gives a default DateTime rather than an error.
  return DateTime::ParseIso(Preferences::GetText(lastSuccessKey)).value_or(DateTime());
}

// Nothing waits between the three writes, so no other coroutine sees the new time with the old
// tokens. SetAccessToken alone leaves the time as it was, and RefreshAuthentication would not
// count that token as new.
void QovHttpClient::SetAuthenticationCredentials(const UserLoginResponse& response) {
  Preferences::SetText(lastSuccessKey, DateTime::UtcNow().ToIso());
  SetAccessToken(response.accessToken);
  SetRefreshToken(response.refreshToken);
}

// ---- addresses

std::string QovHttpClient::BuildQueryString(const std::string& path, const Map<std::string, std::string>& queryParams) {
  // The slash is put in here, so a path begins without one: "api/v1/game/profile/team" with
  // limit=5 ends in "/api/v1/game/profile/team?limit=5".
  return BackendSettings::Get().AddressOf(QovHttpPathConst::RootUrl()) + "/" + path + QueryOf(queryParams);
}

std::unique_ptr<IHttpClient> QovHttpClient::GenerateDefaultHttpClient() { return std::make_unique<EngineHttpClient>(); }

// ---- what is told of a call

/// Too much comes from there just now for new tokens, so what needs them waits for its turn, too.
struct NoTurnYet : HttpTimeout {
  using HttpTimeout::HttpTimeout;
};

/// How a request failed without an answer.
struct QovHttpClient::Failure {
  std::string type, text;  // of the exception
  std::string shown;       // to developers
  bool isTimeout = false;

  // An exception_ptr cannot be looked into, so the exception is thrown again and caught by its
  // base; the dynamic casts then tell which kind it was.
  Failure(const Request& request, const std::exception_ptr& error) {
    try {
      std::rethrow_exception(error);
    } catch (const std::exception& exception) {
      type = CleanTypeName(typeid(exception));
      text = type + ": " + exception.what();
      const bool isLate = dynamic_cast<const HttpTimeout*>(&exception);
      const bool isBroken = dynamic_cast<const SocketFailure*>(&exception);
      // A broken socket counts as a timeout as well, so the timeout field in analytics covers
      // both.
      isTimeout = isLate || isBroken;
      shown = isLate     ? "Timeout exception"
              : isBroken ? "Socket exception"
              : dynamic_cast<const Cancelled*>(&exception)
                  ? "Operation canceled exception"
                  : "HttpClient Request: Unhandled Exception for Request: " + request.path + " \"" + request.name +
                        "\": \n " + text;
    }
  }
};

// A call without an answer comes with status -1 and its failure. Success needs no failure and a
// status below 300: 204 counts, 304 does not.
void QovHttpClient::LogApiEvent(const Request& request, int status, const Failure* failure) {
  if (!request.options.requireLog) return;
  CoreAnalytic::SafeLogEvent(false, EventName::execution_api,
                             {{EventParam::auth, request.options.requireAuth},
                              {EventParam::api_path, request.path.substr(0, longestReportedPath)},
                              {EventParam::method, NameOf(request.method)},
                              {EventParam::duration, Time::Real() - request.began},
                              {EventParam::status_code, status},
                              {EventParam::success, !failure && status < 300},
                              {EventParam::timeout, failure && failure->isTimeout},
                              {EventParam::exception, failure ? failure->text : ""},
                              {EventParam::internet_reachability, Device::ReachabilityName()},
                              {EventParam::is_network_available,
                               !NetworkChecker::Exists() || NetworkChecker::Instance()->IsNetworkAvailable()}});
}

/// The player can go on, unless it is another request that they wait for; developers see what went wrong.
void QovHttpClient::EndCall(const Request& request, const std::string& error) {
  // A request that is neither logged nor shown touches nothing on the screen. One that is only
  // logged leaves a loading that offers cancel in place, yet still shows its error.
  if ((!request.options.requireLog && !request.options.showLoading) || !LoadingFX::Exists()) return;
  if (request.options.showLoading || !LoadingFX::Instance()->OffersCancel())
    LoadingFX::Instance()->ToggleLoading(false, true);
  if (!error.empty()) LoadingFX::Instance()->ToggleError(true, error);
}

// ---- requests

Task<> QovHttpClient::CarryOut(Order order, const Type& dataType, void* data, std::optional<ServiceError>& error) {
  if (!MaySend(order.options)) co_return;
  // What order refers to is moved out or turned into text before Send first waits; from here on
  // only request is used, which this coroutine owns.
  Request request{std::move(order.path), order.method, order.type.name, order.bodyOf(order.record),
                  std::move(order.options)};
  error = co_await Send(std::move(request), dataType, data);
}

bool QovHttpClient::MaySend(const RequestOptions& options) const {
  if (!options.requireAuth || options.skipCheckAuth) return true;
  // Exists comes before Instance, so a call made before CoreData is there is held back instead of
  // reaching for it.
  return _app.isLoggedIn && CoreData::Exists() && CoreData::Instance()->globalData.IsRequireLogin();
}

Task<std::optional<ServiceError>> QovHttpClient::Send(Request request, const Type& dataType, void* data) {
  // This leaves before loading is shown, so there is nothing for EndCall to take down.
  if (QovHttpPathConst::RootUrl().empty()) co_return ServiceError::ServiceProvider;
  DebugLogHelper::LogWithColor("call generic request " + request.path, "magenta");
  if (request.options.showLoading && LoadingFX::Exists()) {
    // Both ways out below, answer and exception, call EndCall, which takes the loading down again.
    // A new way out has to do the same.
    LoadingFX::Instance()->ToggleLoading(true, true);
    LoadingFX::Instance()->OfferCancel(request.options.cancellation);
  }
  Log("HttpClient Request: " + request.name + " " + request.path);
  try {
    const HttpAnswer answer =
        co_await (request.options.showLoading ? ExchangeUntilCancelled(request) : Exchange(request));
    const bool isSuccess = answer.IsSuccess();
    // A failed status puts the raw body into the error and leaves data alone. A good status can
    // still give an error, read from the answer's own Error entry.
    std::optional<ServiceError> error =
        isSuccess ? ReadAnswer(answer.body, dataType, data) : ServiceError(answer.body, answer.status);
    if (isSuccess) Log("HttpClient Response: " + request.name + " " + request.path);
    EndCall(request, isSuccess ? "" : NameOf(request.method) + " error: " + StatusName(answer.status));
    LogApiEvent(request, answer.status);
    co_return error;
  } catch (...) {
    const Failure failure(request, std::current_exception());
    FromValue(dataType, data, Value());  // half an answer is none
    LogFailure("HttpClient Request: Unhandled Exception for Request: " + request.path + " \"" + request.name + "\" " +
                   failure.type,
               std::current_exception());
    EndCall(request, failure.shown);
    LogApiEvent(request, -1, &failure);
    // The caller learns just the type name of the exception; its full text goes to analytics with
    // the failure.
    co_return ServiceError::CustomMessage(failure.type);
  }
}

Task<HttpAnswer> QovHttpClient::Exchange(const Request& request) {
  // Player and session are remembered before the first wait, to find out afterwards whether
  // somebody else has signed in.
  const std::string player = _app.id, address = BuildQueryString(request.path, request.options.queryParams);
  const Guid session = _app.sessionId;
  const std::unique_ptr<IHttpClient> transport = GenerateDefaultHttpClient();
  // Used for the first try and for the repeat. A Get leaves the body out, as its parameters are in
  // the address.
  auto send = [&] {
    return request.method == MethodType::Get
               ? transport->GetAsync(address, request.options.cancellation)
               : transport->PostAsync(address, request.body, request.options.cancellation);
  };
  if (request.options.requireAuth) transport->SetRequestHeader("Bearer", AccessToken());
  transport->SetRequestId(request.options.id);
  // Taken before sending, so tokens that another call stores while this one is under way count as
  // newer than the one it was sent with.
  const DateTime sentAt = DateTime::UtcNow();
  HttpAnswer answer = co_await send();
  if (answer.status != 401 || RefreshToken().empty()) co_return answer;

  Log("[*] Qov: " + NameOf(request.method) + ": " + request.path + "\n 401");
  bool isFresh = false;
  try {
    isFresh = co_await RefreshAuthentication(sentAt);
  } catch (const NoTurnYet&) {
    // Told as 429 and not as 401: the session goes on, and the request can be asked again later.
    co_return HttpAnswer{tooOften, "", {}};
  }
  if (!isFresh) {
    // Only the session that sent the request is ended, never that of somebody who came after.
    if (_app.id == player && _app.sessionId == session) _app.HandleServerAuthenticationSessionEnd();
    LogApiEvent(request, answer.status);
    co_return answer;
  }
  // Whoever signed in meanwhile, it is not theirs to send; and what was to be uploaded they have found in the file.
  if (_app.id != player || _app.sessionId != session) co_return answer;
  // Read again, since the refresh has replaced the stored token. The second answer is final, even
  // if it is another 401.
  transport->SetRequestHeader("Bearer", AccessToken());
  co_return co_await send();
}

// Takes the request by value: nobody awaits this task, and it may run on after the caller has been
// called off and its own request is gone. An exception goes into answer, or the one waiting would
// never hear of it.
Task<> QovHttpClient::Relay(Request request, Completion<HttpAnswer> answer) {
  try {
    answer.SetResult(co_await Exchange(request));
  } catch (...) {
    answer.SetError(std::current_exception());
  }
}

static Task<> CancelWith(Cancellation cancellation, Completion<HttpAnswer> answer) {
  // Watching for a finished answer as well lets this task end when nobody cancels. Cancel is
  // reached either way, also with an answer that is already done.
  co_await Until([&] { return answer.IsDone() || cancellation.IsCancelled(); });
  answer.Cancel();
}

/// Nobody waits on once it is called off. It may have arrived by then: as with an answer that got lost.
Task<HttpAnswer> QovHttpClient::ExchangeUntilCancelled(const Request& request) {
  // Its copies share one state: Relay fills it, CancelWith may end it, and the wait below goes on
  // with whichever comes first.
  Completion<HttpAnswer> answer;
  Relay(request, answer);
  CancelWith(request.options.cancellation, answer);
  co_return co_await answer;
}

// ---- new tokens

Task<bool> QovHttpClient::RefreshAuthentication(DateTime sentAt) {
  const DateTime last = LastSuccessSetAuthenticationToken();
  // With tokens stored at 10:05, a call sent at 10:04 has its new ones already and gets true at
  // once; one sent at 10:06 used those very tokens and has to ask.
  if (sentAt < last && last <= DateTime::UtcNow()) co_return true;  // a time to come is that of a wrong clock
  // Waits on a copy, as the member is emptied before the result is given out.
  if (refreshing) co_return co_await Completion(*refreshing);
  Completion<bool> asked;
  // Set before AskForTokens can wait, so a call that comes meanwhile finds it and does not ask a
  // second time.
  refreshing = asked;
  try {
    const bool isFresh = co_await AskForTokens();
    // Emptied before the waiting calls are woken, so one that asks again starts anew and does not
    // get this finished answer.
    refreshing.reset();
    asked.SetResult(isFresh);
    co_return isFresh;
  } catch (...) {
    refreshing.reset();
    asked.SetError(std::current_exception());
    throw;
  }
}

Task<bool> QovHttpClient::AskForTokens() {
  const std::string old = RefreshToken();
  // Sends directly, without a Bearer header and not through Exchange, so a 401 here cannot start
  // another refresh. No cancellation is passed either: others may be waiting for the same tokens.
  const std::unique_ptr<IHttpClient> transport = GenerateDefaultHttpClient();
  const Value body(Value::Table{{"Version", Device::AppVersion()}, {"RefreshToken", old}});
  const HttpAnswer answer =
      co_await transport->PostAsync(BuildQueryString(QovHttpPathConst::PostRefreshTokenRoute, {}), WriteJson(body), {});
  if (answer.status == tooOften) throw NoTurnYet("no new tokens yet");  // the old ones stay good
  if (!answer.IsSuccess() && answer.status != refused) co_return false;
  std::optional<UserLoginResponse> fresh;
  const auto error = ReadAnswer(answer.body, TypeOf<std::optional<UserLoginResponse>>(), &fresh);
  // New tokens are taken only as a pair; with one of them missing, the stored ones stay untouched.
  if (error || !fresh || fresh->accessToken.empty() || fresh->refreshToken.empty()) co_return false;
  if (RefreshToken() != old) co_return false;  // signed out meanwhile, or somebody else in
  SetAuthenticationCredentials(*fresh);
  co_return true;
}

}  // namespace Qov
