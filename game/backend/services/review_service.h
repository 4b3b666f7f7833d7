#pragma once
#include "game/backend/services/base_service.h"

namespace Qov {

struct GameReviewModel : UpperCaseRecord {
  std::string message;
  FIELDS(GameReviewModel, message)
};

/// What players write about the game.
class ReviewService : public BaseService {
public:
  using BaseService::BaseService;
  /// Nobody waits for the answer; the log tells.
  void SendReviewAsync(std::string msg);
};

}  // namespace Qov
