/*
 * Fills one reward tile: amount and background at once, the icon when its picture has been loaded.
 */
#include "game/economy/shop/item_ui_shop_pack_reward.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

Task<> ItemUIShopPackReward::SetData(GameResource rs, bool setSize) {
  SpriteDataManager& pictures = *SpriteDataManager::Instance();
  node->SetActive(true);
  txtRwValue->SetText(MoneyFormat::FormatMoney(rs.amount, "F1"));
  if (bgReward) bgReward->SetLook(pictures.GetBgGamResource(rs));
  const Ref<Sprite> icon = co_await pictures.GetIconGamResource(rs);
  // The tile may be gone after the wait, and then its icon must not be touched.
  if (!IsAlive()) co_return;
  iconRw->SetSprite(icon);
  if (setSize) iconRw->SetNativeSize();
}

}  // namespace Varnholt
