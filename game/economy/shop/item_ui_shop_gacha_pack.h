#pragma once
#include "engine/scenes/component.h"
#include "game/economy/chest_data_manager.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// One of the chests of the shop: what a draw costs now, and how long until the next free one.
class ItemUIShopGachaPack : public Component {
public:
  const Ref<Button>& DrawButton() const { return btnDraw; }

private:
  ChestType chestType = ChestType::Silver;
  Ref<Button> btnDraw;
  FIELDS(ItemUIShopGachaPack, chestType, btnDraw)
};

}  // namespace Varnholt
