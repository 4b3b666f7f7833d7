/*
 * Queues notices, hands them out one by one and claims their rewards. TakeNotices fills both
 * queues from the backend's answer and from the claims noted on this device, DequeueNoticeBoard
 * takes the next one out, and ClaimNotice notes the whole notice before it is settled. Those notes
 * are what the next TakeNotices reads, so the names of the claims must be the same in both.
 */
#include "game/backend/services/notice_board_service.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_claims.h"

namespace Qov {

/// Without those that were paid already: a backend that went back to a copy doesn't know it yet.
static std::deque<NoticeBoardViewModel> Unpaid(const std::vector<NoticeBoardViewModel>& notices, bool isPlayer) {
  std::deque<NoticeBoardViewModel> unpaid;
  // Copied on purpose: isPlayer is set on the copy before its claim is looked up and before it
  // joins the queue.
  for (NoticeBoardViewModel notice : notices) {
    notice.isPlayer = isPlayer;
    if (!NamedGains::IsKnown(notice.Claim())) unpaid.push_back(std::move(notice));
  }
  return unpaid;
}

void NoticeBoardService::TakeNotices(const PlayerNoticeBoardResponse& fetched) {
  playerNoticeBoards = Unpaid(fetched.playerNoticeBoards, true);
  globalNoticeBoards = Unpaid(fetched.globalNoticeBoards, false);
  // Notes marked unsent come first, so one that the second round marks as unsent isn't gone
  // through again in this call.
  for (const std::string& kind : {UnpaidClaims::unsent, std::string()})
    for (const auto& [claim, json] : UnpaidClaims::OfKind(kind + "notice ")) try {
        auto unpaid = FromJson<NoticeBoardViewModel>(json);
        auto& queue = unpaid.isPlayer ? playerNoticeBoards : globalNoticeBoards;
        const auto waiting = std::ranges::find(queue, unpaid.id, &NoticeBoardViewModel::id);
        if (waiting != queue.end()) {  // no claim got through
          // The player gets the rewards noted with the first claim, not those just fetched.
          waiting->rewards = std::move(unpaid.rewards);
          // The note moves to its unsent name, and only if it was still there to take.
          if (kind.empty() && UnpaidClaims::Take(claim)) UnpaidClaims::Note({{UnpaidClaims::unsent + claim, json}});
        } else if (kind.empty()) {
          // The claim went out and the backend lists the notice no more, so it goes to the front,
          // marked as claimed.
          unpaid.isClaimed = true;
          queue.push_front(std::move(unpaid));
        } else {
          // Known as unsent and no longer listed: there is nothing left to claim, so the note
          // goes.
          UnpaidClaims::Take(claim);
        }
      } catch (const DataError&) {
        // Only this note is passed over; the loop goes on with the next.
        LogError("an unpaid notice can't be read: " + json, std::current_exception());
      }
}

std::optional<NoticeBoardViewModel> NoticeBoardService::DequeueNoticeBoard() {
  if (!AnyNotice()) return std::nullopt;
  const bool isPlayer = !playerNoticeBoards.empty();
  auto& queue = isPlayer ? playerNoticeBoards : globalNoticeBoards;
  NoticeBoardViewModel next = std::move(queue.front());
  queue.pop_front();
  // Set from the queue it came out of, because ClaimNotice picks the route by it.
  next.isPlayer = isPlayer;
  return next;
}

static Task<ServiceResult<EmptyServiceResponse>> SendPlayerClaim(QovHttpClient& client, int64_t noticeId) {
  return client.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostClaimPlayerNoticeBoardRoute,
                                                     MethodType::Post, ClaimPlayerNoticeBoardCommand{{}, noticeId},
                                                     {.showLoading = true});
}

static Task<ServiceResult<EmptyServiceResponse>> SendGlobalClaim(QovHttpClient& client, int noticeId) {
  return client.GenericRequest<EmptyServiceResponse>(QovHttpPathConst::PostClaimGlobalNoticeBoardRoutee,
                                                     MethodType::Post, ClaimGlobalNoticeBoardCommand{{}, noticeId},
                                                     {.showLoading = true});
}

Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimNotice(
    std::optional<NoticeBoardViewModel> noticeBoard) {
  if (!noticeBoard) co_return EmptyServiceResponse();
  const std::string claim = noticeBoard->Claim();
  // From here on the claim is noted under its plain name, so the unsent note must not stay beside
  // it.
  UnpaidClaims::Take(UnpaidClaims::unsent + claim);
  const auto send = [&] {
    return noticeBoard->isPlayer ? SendPlayerClaim(_httpClient, noticeBoard->id)
                                 : SendGlobalClaim(_httpClient, int(noticeBoard->id));
  };
  // The note holds the full notice, since TakeNotices needs its id, its queue and its rewards to
  // bring it back.
  co_return (co_await UnpaidClaims::Claim({{claim, ToJson(*noticeBoard)}}, send)).Answer();
}

// Sends the claim without a note, so unlike with ClaimNotice nothing is left for TakeNotices if no
// answer comes.
Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimPlayerNoticeBoard(int64_t noticeId) {
  co_return (co_await SendPlayerClaim(_httpClient, noticeId)).Answer();
}

Task<std::optional<EmptyServiceResponse>> NoticeBoardService::ClaimGlobalNoticeBoard(int noticeId) {
  co_return (co_await SendGlobalClaim(_httpClient, noticeId)).Answer();
}

}  // namespace Qov
