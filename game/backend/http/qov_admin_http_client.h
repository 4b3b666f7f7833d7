/*
 * Sends coroutine requests and gives back either a ServiceResult, with data or an error, or the
 * bare record. The templates only fix the types: they turn the record into a body, bundle it with
 * path, method and query into a Request, and hand that to Send or SendBare with a run-time Type
 * and a pointer to the result. The object holds no state, so what a call needs travels in its
 * Request.
 */
#pragma once
#include "engine/data/guid.h"
#include "engine/format/date_time.h"
#include "engine/net/http_client.h"
#include "game/backend/http/rest_messages.h"
#include "game/data/requests/content_requests.h"

namespace Qov {

/// Requests of developer tools to the content management.
class QovAdminHttpClient {
public:
  using Parameters = Map<std::string, std::string>;

  template <class TResult, class TRequest = EmptyServiceRequest>
  Task<ServiceResult<TResult>> GenericRequest(std::string path, MethodType method, const TRequest& requestEntity = {},
                                              Parameters queryParams = {}, Cancellation cancellation = {}) {
    ServiceResult<TResult> result;
    // The body is made before the first wait, since requestEntity is a reference and may be a
    // temporary that is gone when the answer comes.
    Request request{std::move(path), method, TypeOf<TRequest>().name, BodyOf(requestEntity), std::move(queryParams)};
    // The Type must describe exactly what the pointer leads to, as the void* drops the compiler's
    // check. The result lives in this coroutine, so the pointer holds while Send waits.
    result.error = co_await Send(std::move(request), cancellation, TypeOf<std::optional<TResult>>(), &result.data);
    co_return result;
  }
  template <class TResult>
  Task<ServiceResult<TResult>> GetDataAsync(std::string path, Parameters queryParams = {},
                                            Cancellation cancellation = {}) {
    return GenericRequest<TResult>(std::move(path), MethodType::Get, EmptyServiceRequest(), std::move(queryParams),
                                   cancellation);
  }
  /// For answers that are the bare record, or any text. A failure gives an empty one.
  template <class TResult, class TRequest = EmptyServiceRequest>
  Task<TResult> GenericRequestWithoutWrapper(std::string path, MethodType method, const TRequest& requestEntity = {},
                                             Parameters queryParams = {}, Cancellation cancellation = {}) {
    TResult result{};
    Request request{std::move(path), method, TypeOf<TRequest>().name, BodyOf(requestEntity), std::move(queryParams)};
    // SendBare brings no error back, so the caller has only the record itself to go by.
    co_await SendBare(std::move(request), cancellation, TypeOf<TResult>(), &result);
    co_return result;
  }

  static std::string BuildQueryString(const std::string& path, const Parameters& queryParams);
  static HttpClient GenerateDefaultHttpClient();

private:
  struct Request {
    std::string path;
    MethodType method;
    std::string name;  // of its record, for the log
    std::string body;
    Parameters queryParams;
  };
  static Task<HttpAnswer> Exchange(const Request& request, Cancellation cancellation);
  static Task<std::optional<ServiceError>> Send(Request request, Cancellation cancellation, const Type& dataType,
                                                void* data);
  static Task<> SendBare(Request request, Cancellation cancellation, const Type& type, void* result);
};

}  // namespace Qov
