/*
 * Sends a player's review to the backend and logs how it went, without telling the caller.
 */
#include "game/backend/services/review_service.h"

#include "engine/base/log.h"
#include "game/backend/http/qov_http_path_const.h"

namespace Qov {

// Takes the review by value, as the caller returns while the request is still under way.
static Task<> Send(QovHttpClient& client, GameReviewModel review) {
  auto result =
      co_await client.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostReviewRoute, MethodType::Post, review);
  if (result.Succeeded())
    Log("Review sent successfully");
  else
    Log("Failed to send review: " + result.error->message);
}

void ReviewService::SendReviewAsync(std::string msg) { Send(_httpClient, {{}, std::move(msg)}); }

}  // namespace Qov
