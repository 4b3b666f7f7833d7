#pragma once
#include "engine/net/http_client.h"
#include "game/core/names.h"

namespace Qov {

namespace ExceptionHelper {
using Engine::IsNetworkError;
}

/// How much longer the wait after an attempt is than the first one.
int GetRetryCount(int attempt);
/// Throws `Cancelled` when it is cancelled meanwhile.
Task<> WaitToRetry(int attempt, float retryScale, Cancellation cancellation);
/// Those that are cancelled end without waiting for a frame to notice it.
void EndCancelledRetryWaits();

/// Sends a message up to three times while the network fails or the server is too busy. Every other answer passes.
class RetryHandler : public HttpHandler {
public:
  explicit RetryHandler(std::shared_ptr<HttpHandler> innerHandler, float retryScale = 1)
      : innerHandler(std::move(innerHandler)), retryScale(retryScale) {}
  Task<HttpAnswer> Send(HttpMessage message, Cancellation cancellation) override;

private:
  std::shared_ptr<HttpHandler> innerHandler;
  float retryScale;  // seconds of the first wait
};

/// For what can wait: four more attempts, each after about twice the time, also when the server itself fails.
class PolicyRetryHandler : public HttpHandler {
public:
  explicit PolicyRetryHandler(std::shared_ptr<HttpHandler> innerHandler) : innerHandler(std::move(innerHandler)) {}
  Task<HttpAnswer> Send(HttpMessage message, Cancellation cancellation) override;

private:
  std::shared_ptr<HttpHandler> innerHandler;
};

}  // namespace Qov
