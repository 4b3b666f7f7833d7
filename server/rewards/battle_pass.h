#pragma once
#include "server/net/routes.h"

namespace Server {

/// Leaves a letter with everything that the call's player had reached in seasons that have ended, and not claimed.
void SettlePasses(Call& call);

}  // namespace Server
