#include "game/data/battle_records.h"

#include "engine/data/numbers.h"
#include "game/data/profile_records.h"

namespace Varnholt {

StartPvpWithUserCommand::StartPvpWithUserCommand(std::string text, Guid revengeMatchId)
    : nickName(std::move(text)), id(TextToNumber<int>(nickName)), revengeMatchId(revengeMatchId) {}

std::array<const PlayerMapModuleDto*, 3> PlayerFormation::Modules() const {
  auto present = [](const std::optional<PlayerMapModuleDto>& module) { return module ? &*module : nullptr; };
  return {present(castle), present(outskirt), present(frontier)};
}

}  // namespace Varnholt
