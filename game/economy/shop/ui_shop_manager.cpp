#include "game/economy/shop/ui_shop_manager.h"

namespace Varnholt {

Task<> UIShopManager::UpdateCharacterPacks() { co_return; }
void UIShopManager::ScrollToGemPacks() {}

}  // namespace Varnholt
