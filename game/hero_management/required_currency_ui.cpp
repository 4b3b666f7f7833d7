/*
 * Shows what is owned against what is needed, as text and as a bar, and adds an icon that loads
 * later and is drawn only if its type is still the one shown.
 */
#include "game/hero_management/required_currency_ui.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void RequiredCurrencyUI::SetData(const CurrencyUsageData& data) {
  txtValue->SetText(Format("{0}/{1}", {data.owned, data.required}));
  slider->SetRange(0, float(data.required));
  slider->SetValue(float(data.owned));
  // The old icon is cleared only when the type changes, so refreshing the same currency does not
  // blink.
  if (std::exchange(shown, data.type) != data.type) iconShard->SetSprite(nullptr);
  LoadIcon(data.type);
}

Task<> RequiredCurrencyUI::LoadIcon(CurrencyType type) {
  Ref<Sprite> icon = co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(type));
  if (IsAlive() && type == shown) iconShard->SetSprite(icon);
}

}  // namespace Varnholt
