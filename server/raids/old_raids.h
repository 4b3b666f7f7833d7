#pragma once
#include "server/store/database.h"

namespace Server {

/// Looks at so many old raids, those that come next in turn, and deletes what neither side can see any more: so a store
/// doesn't grow with the years. False at the end of a round.
bool ForgetRaids(Database& data, int count);

}  // namespace Server
