#pragma once
#include "engine/precompiled.h"
#include "game/core/names.h"

/// What players may call themselves.
namespace Varnholt::PlayerName {

/// Without the blanks around it, in any alphabet. Empty when there is nothing to read.
std::string Of(std::string_view typed);
/// This player's, as it is shown to them: until they choose one, the word for a hero in their language.
std::string Own();
/// False for what nobody may be called; the player is told so.
bool IsAllowed(const std::string& name);

}  // namespace Varnholt::PlayerName
