#pragma once
#include <deque>

#include "game/backend/services/base_service.h"
#include "game/data/game_resource.h"
#include "game/data/requests/notice_requests.h"

namespace Qov {

/// Messages with rewards, waiting to be shown one after the other.
class NoticeBoardService : public BaseService {
public:
  using BaseService::BaseService;

  std::deque<NoticeBoardViewModel> playerNoticeBoards, globalNoticeBoards;  // filled with the profile

  /// Those that came with the profile. One whose claim got no answer keeps the rewards that were rolled for it, and
  /// comes back to be paid when the backend has it no longer.
  void TakeNotices(const PlayerNoticeBoardResponse& fetched);
  bool AnyNotice() const { return !playerNoticeBoards.empty() || !globalNoticeBoards.empty(); }
  /// The player's own come first.
  std::optional<NoticeBoardViewModel> DequeueNoticeBoard();
  /// None when it can't be claimed; claiming no notice succeeds.
  Task<std::optional<EmptyServiceResponse>> ClaimNotice(std::optional<NoticeBoardViewModel> noticeBoard);
  Task<std::optional<EmptyServiceResponse>> ClaimPlayerNoticeBoard(int64_t noticeId);
  Task<std::optional<EmptyServiceResponse>> ClaimGlobalNoticeBoard(int noticeId);
};

}  // namespace Qov
