#include "game/economy/shop/show_chest_info.h"

namespace Varnholt {

void ShowChestInfo::ShowInfo(ChestType) {}

}  // namespace Varnholt
