/*
 * Reads an opponent typed as text, and lists a formation's modules as pointers.
 */
#include "game/data/battle_records.h"

#include "engine/data/numbers.h"
#include "game/data/profile_records.h"

namespace Varnholt {

/// Players type blanks around it.
static std::optional<int> TypedNumber(std::string_view text) {
  // Blanks alone give npos, which min cuts to the whole length; below, npos + 1 wraps to 0 and
  // leaves an empty text.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  return TextToNumber<int>(text.substr(0, text.find_last_not_of(" \t\r\n") + 1));
}

StartPvpWithUserCommand::StartPvpWithUserCommand(std::string text, Guid revengeMatchId)
    : nickName(std::move(text)), id(TypedNumber(nickName)), revengeMatchId(revengeMatchId) {}

std::array<const PlayerMapModuleDto*, 3> PlayerFormation::Modules() const {
  // Points into the formation, so it must outlive the result; an absent module is null.
  auto present = [](const std::optional<PlayerMapModuleDto>& module) { return module ? &*module : nullptr; };
  return {present(castle), present(outskirt), present(frontier)};
}

}  // namespace Varnholt
