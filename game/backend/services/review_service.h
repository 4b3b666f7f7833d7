#pragma once
#include "game/backend/services/base_service.h"
#include "game/data/requests/notice_requests.h"

namespace Qov {

/// What players write about the game.
class ReviewService : public BaseService {
public:
  using BaseService::BaseService;
  /// Nobody waits for the answer; the log tells.
  void SendReviewAsync(std::string msg);
};

}  // namespace Qov
