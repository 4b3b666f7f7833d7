#pragma once
#include "game/data/requests/notice_requests.h"
#include "server/net/routes.h"

namespace Server {

// Rewards that each player gets once.
std::optional<DateTime> ClaimedAt(Call& call, std::string_view what, int64_t id);
/// Refuses when it was claimed before.
void Claim(Call& call, std::string_view what, int64_t id, const Qov::ServiceError& refusal);
/// The store may have forgotten that, and gone back to a copy: the phone still knows what it was paid for.
void TakeForClaimed(Call& call, std::string_view gain);
/// A letter that comes with the player's next sign-in. One that could be written again has an id of its own, below 0.
void LeaveNotice(Database& data, int64_t player, const NoticeBoardViewModel& notice);

}  // namespace Server
