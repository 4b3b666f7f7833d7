/*
 * Sends web requests as tasks on behalf of the connection check and the two downloads. All of them
 * go through `Send`, which completes the address with `FullAddress` and gives back the finished
 * request, so callers judge the result themselves.
 */
#include "game/core/files/network_utils.h"

#include "engine/base/log.h"
#include "engine/reflection/static.h"
#include "game/backend/backend_settings.h"

namespace Varnholt::NetworkUtils {

constexpr float longestWaitForJson = 5;  // seconds

struct Probe {
  std::string address = "/";
};
static Static<Probe> probe;
std::string& UrlToCheckConnection() { return probe->address; }

std::string FullAddress(const std::string& address) {
  // Only a leading slash marks a backend path; other addresses pass unchanged.
  if (!address.starts_with('/')) return address;
  const Qov::BackendSettings& backend = Qov::BackendSettings::Get();
  return backend.rootUrl.empty() ? "" : backend.AddressOf(backend.rootUrl) + address;
}

static Task<WebRequest> Send(std::string method, std::string url, float timeout = 0) {
  WebRequest request(FullAddress(url), std::move(method));
  request.timeout = timeout;
  co_await request.Send();
  co_return request;
}

Task<bool> CheckConnectionAsync() {
  // A copy, so that the log names the address that was asked even if the setting changes during
  // the wait.
  std::string address = UrlToCheckConnection();
  WebRequest request = co_await Send("HEAD", address);
  bool isOnline = request.Result() != WebResult::ConnectionError;
  Log((isOnline ? "Successful connect to " : "Error When Try Connect To Internet By Ping ") + address);
  co_return isOnline;
}

Task<WebRequest> GetFromUrl(std::string url) { return Send("GET", std::move(url)); }

Task<std::optional<std::string>> GetJSONFromURl(std::string url) {
  Log("Get from url: " + url);
  // `url` is copied here, not moved, because the log lines after the wait still need it.
  WebRequest request = co_await Send("GET", url, longestWaitForJson);
  if (request.Result() == WebResult::ConnectionError) {
    Log("Error When Get JSON from " + url);
    co_return std::nullopt;
  }
  Log("Successful connect to Get Json from " + url);
  co_return request.Text();
}

}  // namespace Varnholt::NetworkUtils
