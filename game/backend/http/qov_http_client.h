#pragma once
#include "engine/format/date_time.h"
#include "engine/net/http_client.h"
#include "engine/time/clock.h"
#include "game/backend/http/rest_messages.h"

namespace Qov {

class IHttpClient;
class QovApp;
struct UserLoginResponse;

struct RequestOptions {
  bool requireAuth = true;     // comes from the player: without one who is signed in it succeeds unsent, without data
  bool showLoading = false;    // the player waits for it, and may call it off
  bool requireLog = true;      // developers see its errors, analytics hear of it
  bool skipCheckAuth = false;  // sent with the token we have, signed in or not
  std::string id;              // of a request that is asked again; none: a new one
  Map<std::string, std::string> queryParams;
  Cancellation cancellation;
};

/// Every request to the backend goes through here: signed with the player's token, repeated while the network fails,
/// and always ending in a result.
class QovHttpClient {
public:
  explicit QovHttpClient(QovApp& app) : _app(app) {}
  QovHttpClient(const QovHttpClient&) = delete;

  /// The record is read inside the call. Whatever happens is told by the result.
  template <class TResult, class TRequest = EmptyServiceRequest>
  Task<ServiceResult<TResult>> GenericRequest(std::string path, MethodType method, const TRequest& requestEntity = {},
                                              RequestOptions options = {}) {
    auto body = [](const void* record) { return BodyOf(*static_cast<const TRequest*>(record)); };
    return Ask<TResult>({path, method, TypeOf<TRequest>(), &requestEntity, body, options});
  }
  template <class TResult>
  Task<ServiceResult<TResult>> GetDataAsync(std::string path, RequestOptions options = {}) {
    return GenericRequest<TResult>(std::move(path), MethodType::Get, EmptyServiceRequest(), std::move(options));
  }

  /// For a call sent with tokens that the backend no longer takes: whether there are new ones since. Calls that ask
  /// together share one answer.
  Task<bool> RefreshAuthentication(DateTime sentAt = DateTime::UtcNow());
  void SetAuthenticationCredentials(const UserLoginResponse& response);

  // Kept on the device, unreadable for others; empty when there is none.
  std::string AccessToken() const;
  std::string RefreshToken() const;
  void SetAccessToken(const std::string& token);
  void SetRefreshToken(const std::string& token);
  DateTime LastSuccessSetAuthenticationToken() const;

  static std::string BuildQueryString(const std::string& path, const Map<std::string, std::string>& queryParams);
  static std::unique_ptr<IHttpClient> GenerateDefaultHttpClient();

private:
  struct Request {
    std::string path;
    MethodType method;
    std::string name;  // of its record, for the log: what it says may be secret
    std::string body;
    RequestOptions options;
    double began = Time::Real();
  };
  /// A request whatever its record; good only inside the call that it is handed to, up to the first wait.
  struct Order {
    std::string& path;
    MethodType method;
    const Type& type;
    const void* record;
    std::string (*bodyOf)(const void* record);
    RequestOptions& options;
  };
  /// All that is compiled for each kind of answer.
  template <class TResult>
  Task<ServiceResult<TResult>> Ask(Order order) {
    ServiceResult<TResult> result;
    co_await CarryOut(order, TypeOf<std::optional<TResult>>(), &result.data, result.error);
    co_return result;
  }
  Task<> CarryOut(Order order, const Type& dataType, void* data, std::optional<ServiceError>& error);
  bool MaySend(const RequestOptions& options) const;
  Task<std::optional<ServiceError>> Send(Request request, const Type& dataType, void* data);
  Task<HttpAnswer> Exchange(const Request& request);
  Task<HttpAnswer> ExchangeUntilCancelled(const Request& request);
  Task<> Relay(Request request, Completion<HttpAnswer> answer);
  Task<bool> AskForTokens();
  struct Failure;
  static void LogApiEvent(const Request& request, int status, const Failure* failure = nullptr);
  static void EndCall(const Request& request, const std::string& error);

  QovApp& _app;
  std::optional<Completion<bool>> refreshing;
};

}  // namespace Qov
