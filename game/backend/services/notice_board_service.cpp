#include "game/backend/services/notice_board_service.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/sync/unpaid_claims.h"

namespace Qov {

void NoticeBoardService::TakeNotices(const PlayerNoticeBoardResponse& fetched) {
  playerNoticeBoards.assign(fetched.playerNoticeBoards.begin(), fetched.playerNoticeBoards.end());
  globalNoticeBoards.assign(fetched.globalNoticeBoards.begin(), fetched.globalNoticeBoards.end());
  for (const auto& [claim, json] : UnpaidClaims::OfKind("notice ")) try {
      auto unpaid = FromJson<NoticeBoardViewModel>(json);
      auto& queue = unpaid.isPlayer ? playerNoticeBoards : globalNoticeBoards;
      const auto waiting = std::ranges::find(queue, unpaid.id, &NoticeBoardViewModel::id);
      unpaid.isClaimed = waiting == queue.end();
      unpaid.isClaimed ? queue.push_front(std::move(unpaid)) : void(waiting->rewards = std::move(unpaid.rewards));
    } catch (const DataError&) {
      LogError("an unpaid notice can't be read: " + json, std::current_exception());
    }
}

std::optional<NoticeBoardViewModel> NoticeBoardService::DequeueNoticeBoard() {
  if (!AnyNotice()) return std::nullopt;
  const bool isPlayer = !playerNoticeBoards.empty();
  auto& queue = isPlayer ? playerNoticeBoards : globalNoticeBoards;
  NoticeBoardViewModel next = std::move(queue.front());
  queue.pop_front();
  next.isPlayer = isPlayer;
  return next;
}

Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimNotice(
    std::optional<NoticeBoardViewModel> noticeBoard) {
  if (!noticeBoard) co_return EmptyServiceResponse();
  co_return noticeBoard->isPlayer ? co_await ClaimPlayerNoticeBoard(noticeBoard->id)
                                  : co_await ClaimGlobalNoticeBoard(int(noticeBoard->id));
}

Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimPlayerNoticeBoard(int64_t noticeId) {
  auto result = co_await _httpClient.GenericRequest<EmptyServiceResponse>(
      QovHttpPathConst::PostClaimPlayerNoticeBoardRoute, MethodType::Post, ClaimPlayerNoticeBoardCommand{{}, noticeId},
      {.showLoading = true});
  co_return std::move(result).Answer();
}

Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimGlobalNoticeBoard(int noticeId) {
  auto result = co_await _httpClient.GenericRequest<EmptyServiceResponse>(
      QovHttpPathConst::PostClaimGlobalNoticeBoardRoutee, MethodType::Post, ClaimGlobalNoticeBoardCommand{{}, noticeId},
      {.showLoading = true});
  co_return std::move(result).Answer();
}

}  // namespace Qov
