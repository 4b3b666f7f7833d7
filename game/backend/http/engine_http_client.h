#pragma once
#include "engine/data/json.h"
#include "engine/events/event.h"
#include "engine/net/http_client.h"
#include "game/core/names.h"

namespace Qov {

/// Carries one request to the backend and its answer back. Failures of the network are thrown.
class IHttpClient {
public:
  virtual ~IHttpClient() = default;
  /// The header "Authorization", for all later requests: "Bearer" and a token.
  virtual void SetRequestHeader(const std::string& key, const std::string& value) = 0;
  /// The backend answers what it has heard before as it did then. Each request is a new one unless it is told.
  virtual void SetRequestId(std::string) {}
  virtual Task<HttpAnswer> PostAsync(std::string uri, std::string content, Cancellation cancellation) = 0;
  virtual Task<HttpAnswer> GetAsync(std::string url, Cancellation cancellation) = 0;
};

/// Patient: while the network or the server fails, it waits longer and longer and tries again. Only refusals that
/// another try can't change are answers.
class EngineHttpClient : public IHttpClient {
public:
  static inline Event<> toldToWait;  // too much comes from here just now; it asks again

  void SetRequestHeader(const std::string& key, const std::string& value) override;
  void SetRequestId(std::string id) override { requestId = std::move(id); }
  Task<HttpAnswer> PostAsync(std::string uri, std::string content, Cancellation cancellation) override;
  Task<HttpAnswer> GetAsync(std::string url, Cancellation cancellation) override;

private:
  Task<HttpAnswer> SendAndRetry(std::string url, std::string method, std::string content, Cancellation cancellation);

  Map<std::string, std::string> headers;
  std::string requestId;
  float retryScale = 3;  // seconds of the first wait
};

namespace HttpExtensions {
inline std::string ReadAsStringAsync(const HttpAnswer& answer) { return answer.body; }
template <class T>
T ReadFromJsonAsync(const HttpAnswer& answer) {
  return FromJson<T>(answer.body);
}
}  // namespace HttpExtensions

}  // namespace Qov
