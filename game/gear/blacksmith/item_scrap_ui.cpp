/*
 * Shows the amount at once, and loads the icon when the currency differs from the last one.
 */
#include "game/gear/blacksmith/item_scrap_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void ItemScrapUI::SetData(const GameResource& resource) {
  node->SetActive(true);
  txtAmount->SetText("x" + MoneyFormat::FormatMoney(resource.amount, "F1"));
  if (std::exchange(currencyShown, resource.id) != resource.id) LoadIcon(resource).Forget();
}

Task<> ItemScrapUI::LoadIcon(GameResource resource) {
  Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(resource);
  // Meanwhile the view may be gone or show another currency, and a late icon must not replace the
  // right one.
  if (IsAlive() && currencyShown == resource.id) iconShard->SetSprite(icon);
}

}  // namespace Varnholt
