/*
 * Shows the amount and name of a currency at once while its icon loads on its own, and starts the
 * flip, whose clip length tells the caller how long to wait.
 */
#include "game/economy/rewards/loot_card.h"

#include "engine/animation/animator.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void LootCard::SetData(CurrencyType type, int amount) {
  amtText->SetText(std::to_string(amount));
  nameText->SetText(Localized("CURRENCY_" + EnumToText(TypeOf<CurrencyType>(), int64_t(type))));
  LoadIcon(type).Forget();
}

Task<> LootCard::LoadIcon(CurrencyType type) {
  Ref<Sprite> picture = co_await SpriteDataManager::Instance()->GetIconGamResource(ItemCategory::Currency, int(type));
  // The card may be destroyed during the load, so its icon is touched only if it still lives.
  if (IsAlive()) icon->SetSprite(picture);
}

float LootCard::TriggerAnim() {
  animator->SetTrigger("Flip");
  animator->SetInt("Rarity", int(rarity));
  return animator->ClipLength(flipClip);
}

}  // namespace Varnholt
