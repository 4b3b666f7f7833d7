/*
 * Places a chest, shows the model of its rarity, or the common one if none is found, and calls
 * back on arrival.
 */
#include "game/battle/loot/chest.h"

namespace Varnholt {

void Chest::Init(Vec3 targetPos, const ChestData& chest, std::function<void()> collect) {
  content = chest;
  onComplete = std::move(collect);
  node->SetPosition(targetPos);
  SetVisualByData(chest);
  // With no time to fall, it can be caught as soon as timeToEnableCollect has passed.
  Drop(0);
}

void Chest::SetVisualByData(const ChestData& chest) {
  const Ref<Node>* shown = OfRarity(chest.chestRarity, chestCommon, chestRare, chestEpic, chestLegend, chestCommon);
  for (const Ref<Node>& visual : {chestCommon, chestRare, chestEpic, chestLegend})
    visual->SetActive(visual == (shown ? *shown : chestCommon));
}

void Chest::Arrive() {
  if (onComplete) onComplete();
}

}  // namespace Varnholt
