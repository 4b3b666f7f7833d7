#include "game/backend/http/engine_http_client.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/http/refusals.h"
#include "game/backend/http/retry_handler.h"

namespace Qov {

constexpr float longestAttempt = 5;  // seconds
constexpr int transportAttempts = 3;

void EngineHttpClient::SetRequestHeader(const std::string& key, const std::string& value) {
  headers["Authorization"] = key + " " + value;
}

Task<HttpAnswer> EngineHttpClient::PostAsync(std::string uri, std::string content, Cancellation cancellation) {
  return SendAndRetry(std::move(uri), "POST", std::move(content), cancellation);
}
Task<HttpAnswer> EngineHttpClient::GetAsync(std::string url, Cancellation cancellation) {
  return SendAndRetry(std::move(url), "GET", "", cancellation);
}

/// A clear answer: nothing would change if it were asked again.
static bool IsHttpCodeErrrorNormal(int status) {
  return status == refused || status == 401 || status == 403 || status == overtaken;
}

Task<HttpAnswer> EngineHttpClient::SendAndRetry(std::string url, std::string method, std::string content,
                                                Cancellation cancellation) {
  // What is sent twice is not bought twice.
  const std::string id = requestId.empty() ? TextForm<Guid>::ToText(Guid::New()) : requestId;
  for (int attempt = 1; attempt <= transportAttempts; ++attempt) {
    WebRequest request(url, method, content);
    request.timeout = longestAttempt;
    request.SetHeader("ApiKey", QovHttpPathConst::ApiKey());
    request.SetHeader("RequestId", id);
    request.SetHeader("Content-Type", "application/json");
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    co_await request.Send();
    if (request.Result() == WebResult::Success || IsHttpCodeErrrorNormal(request.Status()))
      co_return HttpAnswer{request.Status(), request.Text(), request.Headers()};
    if (request.Status() == tooOften) toldToWait();
    co_await WaitToRetry(attempt, retryScale, cancellation);
    if (attempt == transportAttempts && request.Status() == tooOften)
      co_return HttpAnswer{tooOften, request.Text(), request.Headers()};
  }
  throw HttpTimeout("Over 3 time retry");
}

}  // namespace Qov
