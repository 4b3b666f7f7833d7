#pragma once
#include "engine/events/callback.h"
#include "game/core/names.h"

/// What a raid costs. Only revenges take none, and the stored islands of players who have no name yet.
namespace Varnholt::RaidTicket {

bool IsFree();
/// Whoever has none left is told when the next ones come.
bool IsThere();
void TellWhenNext(Callback<> onRead = nullptr);
/// With the last moment in which somebody else can be looked for.
bool Pay();

}  // namespace Varnholt::RaidTicket
