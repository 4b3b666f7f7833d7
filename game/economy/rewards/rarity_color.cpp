/*
 * Looks up the colour and surface of a rarity in a list of entries, where the first match wins.
 * Both getters go through `Find` and differ in their fallback when nothing matches.
 */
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

bool RarityColor::Show(const std::vector<Ref<Graphic>>& lights, GameRarity rarity) const {
  // Epic and whatever ranks above it is precious. Other lights are switched off, yet still get
  // their colour.
  const bool isPrecious = rarity >= GameRarity::Epic;
  for (const Ref<Graphic>& light : lights) {
    light->node->SetActive(isPrecious);
    light->SetColor(GetRarityColor(rarity));
  }
  return isPrecious;
}

}  // namespace Varnholt
