/// HTTP through a chain of handlers, each of which may look at, delay or repeat what passes. Failures are thrown, and
/// each kind has its own type.
#pragma once
#include "engine/net/web_request.h"

namespace Engine {

struct HttpFailure : std::runtime_error {
  using runtime_error::runtime_error;
};
struct HttpTimeout : HttpFailure {
  using HttpFailure::HttpFailure;
};
struct SocketFailure : HttpFailure {
  using HttpFailure::HttpFailure;
};
/// Whether a failure, or one that it wraps (std::nested_exception), comes from the network or was cancelled.
bool IsNetworkError(const std::exception_ptr& failure);

struct HttpMessage {
  std::string method = "GET", address, body;
  Map<std::string, std::string> headers;
};
struct HttpAnswer {
  int status = 0;
  std::string body;
  Map<std::string, std::string> headers;  // names in lower case
  bool IsSuccess() const { return status >= 200 && status < 300; }
};

class HttpHandler {
public:
  virtual ~HttpHandler() = default;
  virtual Task<HttpAnswer> Send(HttpMessage message, Cancellation cancellation) = 0;
};

/// The end of every chain: really sends.
class PlainHttpHandler : public HttpHandler {
public:
  Task<HttpAnswer> Send(HttpMessage message, Cancellation cancellation) override;
};

class HttpClient {
public:
  explicit HttpClient(std::shared_ptr<HttpHandler> handler = std::make_shared<PlainHttpHandler>())
      : handler(std::move(handler)) {}

  float timeout = 100;                    // seconds for one call, with all that its handlers repeat; 0 for none
  Map<std::string, std::string> headers;  // sent with every message

  Task<HttpAnswer> Send(HttpMessage message, Cancellation cancellation = {});
  Task<HttpAnswer> Get(std::string address) { return Send({"GET", std::move(address), "", {}}); }
  Task<HttpAnswer> Post(std::string address, std::string body) {
    return Send({"POST", std::move(address), std::move(body), {}});
  }

private:
  std::shared_ptr<HttpHandler> handler;
};

}  // namespace Engine
