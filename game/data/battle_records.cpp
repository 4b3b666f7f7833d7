#include "game/data/battle_records.h"

#include "game/data/profile_records.h"

namespace Varnholt {

std::array<const PlayerMapModuleDto*, 3> PlayerFormation::Modules() const {
  auto present = [](const std::optional<PlayerMapModuleDto>& module) { return module ? &*module : nullptr; };
  return {present(castle), present(outskirt), present(frontier)};
}

}  // namespace Varnholt
