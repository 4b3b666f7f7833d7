#pragma once
#include "server/net/routes.h"

namespace Server {

/// Tells the call whose token it came with; false when that opens nothing (any more).
bool SignIn(Call& call, std::string_view accessToken);

/// By what another company calls them, or by the id of their device ("local"); 0 when nobody is known by it.
int64_t FindPlayer(Call& call, std::string_view provider, std::string_view id);
/// The call's player from now on.
void CreatePlayer(Call& call, std::string_view provider, std::string_view id);

}  // namespace Server
