/*
 * Looks up a code that the player typed in, and claims a code by its numeric id. The two steps are
 * separate requests, and only the claim goes through UnpaidClaims with the caller's notes.
 */
#include "game/backend/services/gift_code_service.h"

#include "game/backend/http/qov_http_path_const.h"

namespace Qov {

Task<std::optional<RetrieveGiftCodeResponse>> GiftCodeService::RetrieveGiftCodeAsync(std::string giftCode) {
  auto result = co_await _httpClient.GenericRequest<RetrieveGiftCodeResponse>(
      QovHttpPathConst::PostCheckGiftCodeRoute, MethodType::Post, RetrieveGiftCodeCommand{{}, std::move(giftCode)},
      {.showLoading = true});
  co_return std::move(result).Answer();
}

Task<std::optional<EmptyServiceResponse>> GiftCodeService::ConsumeGiftCodeAsync(int64_t giftCodeId,
                                                                                UnpaidClaims::Notes notes) {
  // Passed as a function, so that UnpaidClaims::Claim decides when the request starts. It refers
  // to `giftCodeId` in this frame, which stays alive while Claim is awaited.
  const auto send = [&] {
    return _httpClient.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostCheckClaimGiftCodeRoute(giftCodeId),
                                                            MethodType::Post, EmptyServiceRequest(),
                                                            {.showLoading = true});
  };
  co_return (co_await UnpaidClaims::Claim(std::move(notes), send)).Answer();
}

}  // namespace Qov
