/*
 * Throws a dropped reward in an arc to its landing place and reports its arrival. Init stores the
 * path and the callback and starts the flight, whose progress comes back through Fall and Arrive,
 * while the picture loads on its own.
 */
#include "game/pve/item_drop_in_map.h"

#include "engine/particles/particles.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

constexpr float InitTimeMove = 0.5f;  // seconds of the jump

void ItemDropInMap::Init(DropRateItem item, Vec3 targetPos, float highestPosY,
                         std::function<void(ItemDropInMap&)> collect) {
  dataDrop = std::move(item);
  onComplete = std::move(collect);
  thrownFrom = node->Position();
  // Keeps the height of the start; the y of the target is ignored.
  landing = {targetPos.x, thrownFrom.y, targetPos.z};
  height = highestPosY;
  Drop(InitTimeMove);
  SetVisual();
}

Task<> ItemDropInMap::SetVisual() {
  for (const auto& [rarity, light] : dictionaryVfx) light->SetActive(rarity == dataDrop.rarity);
  if (!SpriteDataManager::Exists()) co_return;
  Sprite* picture = co_await SpriteDataManager::Instance()->GetIconGamResource(dataDrop.item);
  // The item may be gone by the time its picture has loaded.
  if (!IsAlive() || !picture) co_return;
  icon->SetSprite(picture);
  icon->node->SetActive(true);
}

void ItemDropInMap::Fall(float part) {
  // With height 2 and a curve value of 0.5, the item is 1 above the straight line.
  node->SetPosition(glm::mix(thrownFrom, landing, part) + Vec3(0, yPosAnimationCurve.At(part) * height, 0));
}

void ItemDropInMap::Arrive() {
  TellCollected();
  if (onComplete) onComplete(*this);
  if (SoundManager::instance) SoundManager::instance->PlayCollectXp();
}

}  // namespace Varnholt
