/*
 * Sends web requests as coroutines, all of them through Get. Any result other than a connection
 * error counts as a success, so the JSON getter can also return the text of an error reply.
 */
#include "game/core/network_utils.h"

#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Varnholt::NetworkUtils {

constexpr float longestWaitForJson = 5;  // seconds

struct Probe {
  std::string address = "https://example.com";
};
static Static<Probe> probe;
// Returned by reference, so callers can change the address that is probed.
std::string& UrlToCheckConnection() { return probe->address; }

// The url is taken by value because a reference could dangle once the coroutine is suspended.
static Task<WebRequest> Get(std::string url, float timeout) {
  WebRequest request(std::move(url));
  request.timeout = timeout;
  co_await request.Send();
  co_return request;
}

Task<bool> CheckConnectionAsync() {
  // A copy, so the log names the probed address even if it changes during the wait.
  std::string address = UrlToCheckConnection();
  WebRequest request = co_await Get(address, 0);
  bool isOnline = request.Result() != WebResult::ConnectionError;
  LogError((isOnline ? "Successful connect to " : "Error When Try Connect To Internet By Ping ") + address);
  co_return isOnline;
}

Task<WebRequest> GetFromUrl(std::string url) { return Get(std::move(url), 0); }

Task<std::optional<std::string>> GetJSONFromURl(std::string url) {
  LogError("Get from url: " + url);
  WebRequest request = co_await Get(url, longestWaitForJson);
  if (request.Result() == WebResult::ConnectionError) {
    LogError("Error When Get JSON from " + url);
    co_return std::nullopt;
  }
  LogError("Successful connect to Get Json from " + url);
  co_return request.Text();
}

}  // namespace Varnholt::NetworkUtils
