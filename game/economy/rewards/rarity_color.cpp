#include "game/economy/rewards/rarity_color.h"

#include "engine/ui/panel.h"

namespace Varnholt {

const RarityEntry* RarityColor::Find(GameRarity rarity) const {
  auto entry = std::ranges::find(rarityEntries, rarity, &RarityEntry::rarity);
  return entry == rarityEntries.end() ? nullptr : &*entry;
}

Color RarityColor::GetRarityColor(GameRarity rarity) const {
  const RarityEntry* entry = Find(rarity);
  return entry ? entry->color : Color();
}

Ref<PanelLook> RarityColor::GetRarityBackground(GameRarity rarity) const {
  const RarityEntry* entry = Find(rarity);
  if (!entry && !rarityEntries.empty()) entry = &rarityEntries.front();
  return entry ? entry->background : nullptr;
}

}  // namespace Varnholt
