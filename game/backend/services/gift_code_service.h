#pragma once
#include "game/backend/services/base_service.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/data/game_resource.h"

namespace Qov {

struct RetrieveGiftCodeCommand : UpperCaseRecord {
  std::string giftCode;
  FIELDS(RetrieveGiftCodeCommand, giftCode)
};
struct RetrieveGiftCodeResponse : UpperCaseRecord {
  int64_t id = 0;
  bool consumed = false;    // by this player
  bool consumable = false;  // now
  std::vector<GameResource> rewards;
  FIELDS(RetrieveGiftCodeResponse, id, consumed, consumable, rewards)
};
struct ConsumeGiftCodeCommand : UpperCaseRecord {
  int64_t giftCodeId = 0;
  FIELDS(ConsumeGiftCodeCommand, giftCodeId)
};

/// Codes that players type in for a reward: looked up, then marked as claimed before anything is granted.
class GiftCodeService : public BaseService {
public:
  using BaseService::BaseService;
  Task<std::optional<RetrieveGiftCodeResponse>> RetrieveGiftCodeAsync(std::string giftCode);
  Task<std::optional<EmptyServiceResponse>> ConsumeGiftCodeAsync(int64_t giftCodeId, UnpaidClaims::Notes notes = {});
};

}  // namespace Qov
