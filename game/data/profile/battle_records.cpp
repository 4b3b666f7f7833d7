/*
 * Fills the request to attack a chosen player from the text typed in, and lists the modules of a
 * base in fixed order.
 */
#include "game/data/profile/battle_records.h"

#include "engine/format/number.h"
#include "game/data/profile/profile_records.h"

namespace Varnholt {

// A number too large for int counts as no number, rather than being cut to a wrong id.
static std::optional<int> TypedNumber(std::string_view text) {
  const std::optional<int64_t> number = ParseInteger(text);
  return number && std::in_range<int>(*number) ? std::optional(int(*number)) : std::nullopt;
}

StartPvpWithUserCommand::StartPvpWithUserCommand(std::string text, Guid revengeMatchId)
    : nickName(std::move(text)), id(TypedNumber(nickName)), revengeMatchId(revengeMatchId) {}

// The pointers lead into this formation and must not outlive it; a missing module leaves null in
// its place.
std::array<const PlayerMapModuleDto*, 3> PlayerFormation::Modules() const {
  auto present = [](const std::optional<PlayerMapModuleDto>& module) { return module ? &*module : nullptr; };
  return {present(castle), present(outskirt), present(frontier)};
}

}  // namespace Varnholt
