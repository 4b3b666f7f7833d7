/*
 * Sends a message again through an inner handler while its failure looks temporary, with growing
 * waits between the attempts. Each wait stands in a shared list until its `Completion` is done,
 * and two sides can finish it: `EndInTime`, which looks at the clock, and
 * `EndCancelledRetryWaits`, which needs no further frame. Either way `Wait` then checks the
 * cancellation, so a cancelled request throws instead of being sent again.
 */
#include "game/backend/http/retry_handler.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"

namespace Qov {

constexpr int attempts = 3;
constexpr int policyRetries = 4;
constexpr float policyFirstWait = 2, policyLongestAttempt = 30;  // seconds

int GetRetryCount(int attempt) { return attempt == 3 ? 5 : attempt == 2 ? 3 : 1; }

namespace {

struct RetryWait {
  Cancellation cancellation;
  Completion<> over;
};
Static<std::vector<RetryWait>> retryWaits;

Task<> EndInTime(RetryWait wait, double seconds) {
  const double until = Time::Real() + seconds;
  co_await Until([&] { return Time::Real() >= until || wait.cancellation.IsCancelled(); });
  wait.over.SetResult();
  // Clears out every finished wait, also those that `EndCancelledRetryWaits` ended.
  std::erase_if(*retryWaits, [](const RetryWait& one) { return one.over.IsDone(); });
}

Task<> Wait(double seconds, Cancellation cancellation) {
  const RetryWait wait = retryWaits->emplace_back(cancellation);
  EndInTime(wait, seconds);
  co_await wait.over;
  cancellation.ThrowIfCancelled();
}

}  // namespace

void EndCancelledRetryWaits() {
  for (RetryWait& wait : *retryWaits)
    if (wait.cancellation.IsCancelled()) wait.over.SetResult();
}

Task<> WaitToRetry(int attempt, float retryScale, Cancellation cancellation) {
  // Cut to whole milliseconds. With a `retryScale` of 1 the waits after attempts 1, 2 and 3 are 1,
  // 3 and 5 seconds.
  return Wait(int(retryScale * float(GetRetryCount(attempt)) * 1000) / 1000.0, cancellation);
}

Task<HttpAnswer> RetryHandler::Send(HttpMessage message, Cancellation cancellation) {
  for (int attempt = 1; attempt <= attempts; ++attempt) {
    Log("- [" + std::to_string(attempt) + "/" + std::to_string(attempts) + "] Send request " + message.method + " to " +
        message.address);
    try {
      HttpAnswer answer = co_await innerHandler->Send(message, cancellation);
      if (answer.status != 429 && answer.status != 503) co_return answer;
      Log(answer.status == 429 ? "Retry by Too many request" : "Retry by ServiceUnavailable");
    } catch (const std::exception& failure) {
      if (!ExceptionHelper::IsNetworkError(std::current_exception())) throw;
      Log(std::string("Retry by network error: ") + failure.what());
    }
    // Stands after the catch block because C++ allows no `co_await` inside one.
    co_await WaitToRetry(attempt, retryScale, cancellation);
  }
  // A last 429 or 503 ends here too: the caller gets an exception, not that answer.
  throw HttpFailure("Over 3 time retry");
}

static bool IsWorthAnotherTry(int status) { return status > 499 || status == 408 || status == 429; }

Task<HttpAnswer> PolicyRetryHandler::Send(HttpMessage message, Cancellation cancellation) {
  float wait = policyFirstWait;
  // Five sends at most, with waits of 2, 4, 8 and 16 seconds between them before the random
  // factor.
  for (int retriesLeft = policyRetries;; --retriesLeft, wait *= 2) {
    try {
      HttpAnswer answer = co_await innerHandler->Send(message, cancellation.Within(policyLongestAttempt));
      // With no retries left even a 500 goes back to the caller as an answer.
      if (!retriesLeft || !IsWorthAnotherTry(answer.status)) co_return answer;
    } catch (const std::exception&) {
      if (!retriesLeft || cancellation.IsCancelled() || !ExceptionHelper::IsNetworkError(std::current_exception()))
        throw;
    }
    co_await Wait(wait * RandomSource().Float(0.5f, 1.5f), cancellation);  // not all players at once
  }
}

}  // namespace Qov
