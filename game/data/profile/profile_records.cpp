/*
 * Puts gear on heroes and takes it off through one lookup from slot type to field, and compares
 * records so that a sync can tell which ones changed. The lookup has no case for the pet and mount
 * fields, and for a type it doesn't know equipping and unequipping do nothing.
 */
#include "game/data/profile/profile_records.h"

namespace Varnholt {

std::optional<int64_t>* PlayerHeroViewModel::Slot(GearType slot) {
  switch (slot) {
    case GearType::Weapon:
      return &weaponGearId;
    case GearType::Helmet:
      return &helmetGearId;
    case GearType::Armor:
      return &armorGearId;
    case GearType::Boot:
      return &bootGearId;
    default:
      return nullptr;
  }
}

std::vector<int64_t> PlayerHeroViewModel::GetGears() const {
  std::vector<int64_t> gears;
  // Empty slots are skipped, so a position in the result doesn't tell the slot: a hero with only
  // helmet 7 and boots 9 gives {7, 9}.
  for (const auto& slot : {weaponGearId, armorGearId, helmetGearId, bootGearId, petGearId, mountGearId})
    if (slot) gears.push_back(*slot);
  return gears;
}

void PlayerHeroViewModel::EquipGear(int64_t gearId, GearType slot) {
  if (auto* worn = Slot(slot)) *worn = gearId;
}

void PlayerHeroViewModel::UnequipGear(int64_t gearId, GearType slot) {
  if (auto* worn = Slot(slot); worn && *worn == gearId) worn->reset();
}

bool PlayerGain::Equals(const PlayerGain& other) const {
  return name == other.name && day == other.day && Equal(amounts, other.amounts) && gears == other.gears;
}

bool PlayerHeroViewModel::Equals(const PlayerHeroViewModel& other) const {
  return star == other.star && rarity == other.rarity && level == other.level && LB == other.LB &&
         awakening == other.awakening && heroId == other.heroId && weaponGearId == other.weaponGearId &&
         armorGearId == other.armorGearId && helmetGearId == other.helmetGearId && bootGearId == other.bootGearId &&
         petGearId == other.petGearId && mountGearId == other.mountGearId && storyClaimed == other.storyClaimed;
}

}  // namespace Varnholt
