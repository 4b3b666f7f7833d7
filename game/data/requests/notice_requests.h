/// Messages with rewards, gift codes, and what players write about the game.
#pragma once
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

struct GameReviewModel : UpperCaseRecord {
  std::string message;
  FIELDS(GameReviewModel, message)
};

}  // namespace Qov
