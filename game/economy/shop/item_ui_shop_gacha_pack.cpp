#include "game/economy/shop/item_ui_shop_gacha_pack.h"

#include "engine/ui/controls/control.h"
