/*
 * Loads pictures for a view that shows one card after another. The card's number is kept when a
 * load starts and compared when it ends, so a slow picture can't land on a later card.
 */
#include "game/battle/offer/base_card_view.h"

#include "engine/base/log.h"
#include "engine/ui/image_view.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

Task<> BaseCardView::ShowWhenLoaded(Ref<ImageView> image, Task<Sprite*> picture) {
  const int shown = cardNumber;
  image->SetSprite(nullptr);
  try {
    Sprite* sprite = co_await std::move(picture);
    if (IsAlive() && shown == cardNumber) image->SetSprite(sprite);
  } catch (const std::exception& error) {
    // ShowArt doesn't wait for the task, so a failure has to end here.
    Log(std::string("A card stays without its picture: ") + error.what());
  }
}

void BaseCardView::ShowArt(const Ref<ImageView>& image, const BaseCard& card) {
  if (card.cardIconSprite.IsEmpty()) return image->SetSprite(nullptr);
  ShowWhenLoaded(image, InSceneAssetManager::Instance()->LoadAssetAsync(card.cardIconSprite));
}

}  // namespace Varnholt
