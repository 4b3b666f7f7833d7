#pragma once
#include <deque>

#include "game/backend/services/base_service.h"
#include "game/data/game_resource.h"

namespace Qov {

struct NoticeBoardViewModel : UpperCaseRecord {
  int64_t id = 0;
  std::vector<GameResource> rewards;
  std::string title, message;
  bool isPlayer = false;  // for this player alone
  FIELDS(NoticeBoardViewModel, id, rewards, title, message, isPlayer)

  bool isClaimed = false;  // at the backend; its rewards are still to be paid
  /// By which it is noted among the unpaid claims.
  std::string Claim() const { return (isPlayer ? "notice player " : "notice global ") + std::to_string(id); }
};
struct PlayerNoticeBoardResponse : UpperCaseRecord {
  std::vector<NoticeBoardViewModel> playerNoticeBoards, globalNoticeBoards;
  FIELDS(PlayerNoticeBoardResponse, playerNoticeBoards, globalNoticeBoards)
};
struct ClaimPlayerNoticeBoardCommand : UpperCaseRecord {
  int64_t playerNoticeBoardId = 0;
  FIELDS(ClaimPlayerNoticeBoardCommand, playerNoticeBoardId)
};
struct ClaimGlobalNoticeBoardCommand : UpperCaseRecord {
  int globalNoticeBoardId = 0;
  FIELDS(ClaimGlobalNoticeBoardCommand, globalNoticeBoardId)
};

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
