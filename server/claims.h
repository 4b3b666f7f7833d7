#pragma once
#include "server/routes.h"

namespace Server {

// Rewards that each player gets once.
std::optional<DateTime> ClaimedAt(Call& call, std::string_view what, int64_t id);
/// Refuses when it was claimed before.
void Claim(Call& call, std::string_view what, int64_t id, const Qov::ServiceError& refusal);

}  // namespace Server
