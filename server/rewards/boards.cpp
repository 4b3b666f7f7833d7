/// Notices with rewards, gift codes, and what players write to us.
#include "engine/data/convert.h"
#include "engine/data/numbers.h"
#include "server/content/content.h"
#include "server/net/bounds.h"
#include "server/net/handlers.h"
#include "server/rewards/claims.h"

namespace Server {

// None when the player has no such claim. The ticks count as UTC; Claim and TakeForClaimed write
// them from call.now.
std::optional<DateTime> ClaimedAt(Call& call, std::string_view what, int64_t id) {
  auto ticks =
      call.data.Number("SELECT claimed FROM claims WHERE player = ? AND what = ? AND id = ?", call.player, what, id);
  return ticks ? std::optional(DateTime(*ticks, DateTime::Kind::Utc)) : std::nullopt;
}

// The insert is also the check: when the claim is there already, ON CONFLICT DO NOTHING changes no
// row, Do gives 0, and the caller's refusal is thrown.
void Claim(Call& call, std::string_view what, int64_t id, const ServiceError& refusal) {
  if (call.data.Do("INSERT INTO claims(player, what, id, claimed) VALUES(?, ?, ?, ?) ON CONFLICT DO NOTHING",
                   call.player, what, id, call.now.Ticks()) == 0)
    throw Refusal(refusal);
}

void LeaveNotice(Database& data, int64_t player, const NoticeBoardViewModel& notice) {
  // An id of 0 becomes NULL, which leaves the number to the database. With an id of its own, a
  // second letter is ignored, so writing it again changes nothing.
  data.Do("INSERT OR IGNORE INTO notices(id, player, content) VALUES(nullif(?, 0), ?, ?)", notice.id, player,
          ToJson(notice));
}

void TakeForClaimed(Call& call, std::string_view gain) {
  // Cuts behind the last space: "gift code 12" gives "gift code " and 12. Without a space, npos +
  // 1 wraps to 0, so the name stays empty and matches nothing below.
  const size_t end = gain.rfind(' ') + 1;
  const std::string_view what = gain.substr(0, end);
  const auto id = TextToNumber<int64_t>(gain.substr(end));
  if (!id) return;
  // A player's own letter needs no row in claims: deleting it is the claim, as in
  // ClaimPlayerNotice.
  if (what == "notice player ") call.data.Do("DELETE FROM notices WHERE player = ? AND id = ?", call.player, *id);
  // Turns the names that stand in gain into those that claims are kept under. A claim that is
  // there keeps its first time, and nothing is refused.
  for (const auto& [name, claim] : {std::pair("notice global ", "notice"), std::pair("gift code ", "gift")})
    if (what == name)
      call.data.Do("INSERT OR IGNORE INTO claims(player, what, id, claimed) VALUES(?, ?, ?, ?)", call.player, claim,
                   *id, call.now.Ticks());
}

PlayerNoticeBoardResponse GetNotices(Call& call) {
  PlayerNoticeBoardResponse board;
  for (Rows rows = call.data.Find("SELECT id, content FROM notices WHERE player = ? ORDER BY id", call.player);
       rows.Next();) {
    auto& notice = board.playerNoticeBoards.emplace_back(FromJson<NoticeBoardViewModel>(rows.Text(1)));
    // A letter left with id 0 has that in its JSON, too. The row's id replaces it, since
    // ClaimPlayerNotice deletes by that one.
    notice.id = rows.Number(0);
  }
  for (const NoticeBoardViewModel& notice : call.content.notices)
    if (!ClaimedAt(call, "notice", notice.id)) board.globalNoticeBoards.push_back(notice);
  return board;
}

void ClaimPlayerNotice(Call& call, const ClaimPlayerNoticeBoardCommand& command) {
  if (call.data.Do("DELETE FROM notices WHERE player = ? AND id = ?", call.player, command.playerNoticeBoardId) == 0)
    throw Refusal(ServiceError::UserAlreadyClaimedMailReward);
}

void ClaimGlobalNotice(Call& call, const ClaimGlobalNoticeBoardCommand& command) {
  const std::vector<NoticeBoardViewModel>& notices = call.content.notices;
  // Looked up first, so that no claim is kept for an id that isn't among the notices.
  if (std::none_of(notices.begin(), notices.end(), [&](auto& one) { return one.id == command.globalNoticeBoardId; }))
    throw Refusal(ServiceError::MailIsNotActive);
  Claim(call, "notice", command.globalNoticeBoardId, ServiceError::UserAlreadyClaimedMailReward);
}

// At the very moment of until it is over; without one it stays open.
static bool IsOpen(const Call& call, const GiftCode& code) { return !code.until || call.now < *code.until; }

RetrieveGiftCodeResponse CheckGiftCode(Call& call, const RetrieveGiftCodeCommand& command) {
  for (const GiftCode& code : call.content.giftCodes)
    if (SameIgnoringCase(code.code, command.giftCode)) {
      const bool isClaimed = ClaimedAt(call, "gift", code.id).has_value();
      // This looks and claims nothing. The rewards are in the answer even when the code is claimed
      // or over.
      return {{}, code.id, isClaimed, !isClaimed && IsOpen(call, code), code.rewards};
    }
  throw Refusal(ServiceError::InvalidPromotionCode);
}

// The path's part is compared as text, so "07" doesn't find code 7.
void ClaimGiftCode(Call& call) {
  for (const GiftCode& code : call.content.giftCodes)
    if (std::to_string(code.id) == call.part) {
      // Comes before the claim, so a code that is over leaves no row.
      if (!IsOpen(call, code)) throw Refusal(ServiceError::PromotionIsNotActive);
      return Claim(call, "gift", code.id, ServiceError::UserAlreadyClaimedPromotionReward);
    }
  throw Refusal(ServiceError::InvalidPromotionCode);
}

void TakeReview(Call& call, const GameReviewModel& review) {
  ExpectAtMost(review.message.size(), longestReview);
  call.data.Do("INSERT INTO reviews(player, message) VALUES(?, ?)", call.player, review.message);
}

void TakeLogs(Call&) {}  // nobody reads them on this machine

}  // namespace Server
