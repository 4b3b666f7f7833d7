#include "game/pve/pve_map_loader.h"

namespace Varnholt {

Task<> PVEMapLoader::LoadCurrentMap() { co_return; }
void PVEMapLoader::ClearCurrentMap() {}

}  // namespace Varnholt
