#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/game_resource.h"
#include "game/data/requests/notice_requests.h"

namespace Qov {

/// Codes that players type in for a reward: looked up, then marked as claimed before anything is granted.
class GiftCodeService : public BaseService {
public:
  using BaseService::BaseService;
  Task<std::optional<RetrieveGiftCodeResponse>> RetrieveGiftCodeAsync(std::string giftCode);
  Task<std::optional<EmptyServiceResponse>> ConsumeGiftCodeAsync(int64_t giftCodeId, UnpaidClaims::Notes notes = {});
};

}  // namespace Qov
