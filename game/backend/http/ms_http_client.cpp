#include "game/backend/http/ms_http_client.h"

#include "game/backend/backend_settings.h"
#include "game/backend/http/retry_handler.h"

namespace Qov {

constexpr float longestCall = 15;  // seconds, with all attempts

static std::shared_ptr<HttpHandler> SharedHandler() {
  static const auto handler = std::make_shared<RetryHandler>(std::make_shared<PlainHttpHandler>());
  return handler;
}

MsHttpClient::MsHttpClient() : _httpClient(SharedHandler()) {
  _httpClient.timeout = longestCall;
  _httpClient.headers["ApiKey"] = BackendSettings::Get().apiKey;
}

void MsHttpClient::SetRequestHeader(const std::string& key, const std::string& value) {
  _httpClient.headers["Authorization"] = key + " " + value;
}

Task<HttpAnswer> MsHttpClient::PostAsync(std::string uri, std::string content, Cancellation cancellation) {
  return _httpClient.Send({"POST", std::move(uri), std::move(content), {{"Content-Type", "application/json"}}},
                          cancellation);
}
Task<HttpAnswer> MsHttpClient::GetAsync(std::string url, Cancellation cancellation) {
  return _httpClient.Send({"GET", std::move(url), "", {}}, cancellation);
}

const std::string& CustomDnsResolver::Resolve(const std::string& /*host*/) {
  return BackendSettings::Get().dnsResolver;
}

}  // namespace Qov
