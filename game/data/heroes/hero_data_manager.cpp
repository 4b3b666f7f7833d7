/*
 * Finds a hero's assets by id with a linear search; the returned pointer leads into entries, so
 * changing that vector can invalidate it.
 */
#include "game/data/heroes/hero_data_manager.h"

#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/scenes/node.h"

namespace Varnholt {

const HeroDataEntry* HeroDataManager::GetEntryById(int id) const {
  auto entry = std::ranges::find(entries, id, &HeroDataEntry::id);
  return entry == entries.end() ? nullptr : &*entry;
}

}  // namespace Varnholt
