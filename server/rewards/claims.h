#pragma once
#include "game/data/requests/notice_requests.h"
#include "server/net/routes.h"

namespace Server {

// Rewards that each player gets once.
std::optional<DateTime> ClaimedAt(Call& call, std::string_view what, int64_t id);
/// Refuses when it was claimed before.
void Claim(Call& call, std::string_view what, int64_t id, const Qov::ServiceError& refusal);
/// A letter that comes with the player's next sign-in.
void LeaveNotice(Database& data, int64_t player, const NoticeBoardViewModel& notice);

}  // namespace Server
