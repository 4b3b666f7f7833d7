/// What the player owns, as profile and backend keep it. `IsSameEntity` and `Equals` decide what a sync sends.
#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

struct PlayerCurrencyViewModel : UpperCaseRecord {
  int currencyId = 0, amount = 0;
  bool IsSameEntity(const PlayerCurrencyViewModel& other) const { return currencyId == other.currencyId; }
  bool Equals(const PlayerCurrencyViewModel& other) const { return IsSameEntity(other) && amount == other.amount; }
  FIELDS(PlayerCurrencyViewModel, currencyId, amount)
};

struct PlayerChestBoxViewModel : UpperCaseRecord {
  int chestId = 0, amount = 0;
  bool IsSameEntity(const PlayerChestBoxViewModel& other) const { return chestId == other.chestId; }
  bool Equals(const PlayerChestBoxViewModel& other) const { return IsSameEntity(other) && amount == other.amount; }
  FIELDS(PlayerChestBoxViewModel, chestId, amount)
};

struct PlayerGachaBoxViewModel : UpperCaseRecord {
  int gachaBoxId = 0, openCount = 0;
  bool IsSameEntity(const PlayerGachaBoxViewModel& other) const { return gachaBoxId == other.gachaBoxId; }
  bool Equals(const PlayerGachaBoxViewModel& other) const {
    return IsSameEntity(other) && openCount == other.openCount;
  }
  FIELDS(PlayerGachaBoxViewModel, gachaBoxId, openCount)
};

struct PlayerAssetPackViewModel : UpperCaseRecord {
  int assetPackId = 0, amount = 0;
  FIELDS(PlayerAssetPackViewModel, assetPackId, amount)
};

struct PlayerGearViewModel : UpperCaseRecord {
  int id = 0;      // of this one item
  int gearId = 0;  // of its model
  int level = 0;
  std::string iconName;
  GearMergeRarity mergeRarity = GearMergeRarity::Common;
  GameRarity rarity = GameRarity::Common;
  GameLimitBreak LB = GameLimitBreak::LB0;
  GameAwakening awakening = GameAwakening::None;
  int rareBuffId = 0, epicBuffId = 0, legendaryBuffId = 0, commonBuffId = 0, mythicBuffId = 0;
  int gearSetId = 0;

  bool IsSameEntity(const PlayerGearViewModel& other) const { return id == other.id; }
  bool Equals(const PlayerGearViewModel& other) const {
    return id == other.id && level == other.level && rarity == other.rarity && LB == other.LB &&
           awakening == other.awakening && mergeRarity == other.mergeRarity;
  }
  bool operator==(const PlayerGearViewModel& other) const { return Equals(other); }
  FIELDS(PlayerGearViewModel, id, gearId, level, iconName, mergeRarity, rarity, LB, awakening, rareBuffId, epicBuffId,
         legendaryBuffId, commonBuffId, mythicBuffId, gearSetId)
};

/// What one thing has brought so far and, below 0, what it has cost. Its name tells two phones that did the same.
struct PlayerGain : UpperCaseRecord {
  std::string name;       // "sign_in 739979", "hero 2"
  int day = 0;            // on which it last changed, since year 1: names of long ago are forgotten
  int since = 0;          // the day on which it began to count
  Map<int, int> amounts;  // by currency
  std::vector<int> gears;
  bool IsSameEntity(const PlayerGain& other) const { return name == other.name; }
  bool Equals(const PlayerGain& other) const;
  FIELDS(PlayerGain, name, day, since, amounts, gears)
};

/// What became of a piece of gear that was used up, and what it was.
struct PlayerGearUse : UpperCaseRecord {
  static constexpr int scrapped = 0, takenBack = -1;  // the latter: as it turned out, the player still has it
  int id = 0, gearId = 0, level = 1;
  GearMergeRarity tier = GearMergeRarity::Common;
  GameLimitBreak LB = GameLimitBreak::LB0;
  int into = scrapped;                                                            // or the piece it was merged with,
  GearMergeRarity before = GearMergeRarity::None, after = GearMergeRarity::None;  // and how that one rose
  int levelBefore = 0, levelAfter = 0;
  Map<int, int> pay;  // by currency, for what was scrapped
  int day = 0;        // since year 1: those of long ago are forgotten
  bool IsSameEntity(const PlayerGearUse& other) const { return id == other.id; }
  bool Equals(const PlayerGearUse& other) const { return id == other.id && into == other.into && after == other.after; }
  FIELDS(PlayerGearUse, id, gearId, level, tier, LB, into, before, after, levelBefore, levelAfter, pay, day)
};

struct PlayerHeroSkillViewModel : UpperCaseRecord {
  int internalCharacterSkillId = 0, level = 0;
  FIELDS(PlayerHeroSkillViewModel, internalCharacterSkillId, level)
};

struct PlayerHeroViewModel : UpperCaseRecord {
  int star = 0;
  GameRarity rarity = GameRarity::Common;
  GameLimitBreak LB = GameLimitBreak::LB0;
  GameAwakening awakening = GameAwakening::None;
  int level = 0;
  int heroId = 0;
  bool storyClaimed = false;
  std::optional<int64_t> weaponGearId, armorGearId, helmetGearId, bootGearId, petGearId, mountGearId;
  std::vector<PlayerHeroSkillViewModel> skills;

  /// Of what it wears, in the order of the slots above.
  std::vector<int64_t> GetGears() const;
  void EquipGear(int64_t gearId, GearType slot);
  /// Only if the slot holds that one.
  void UnequipGear(int64_t gearId, GearType slot);

  bool IsSameEntity(const PlayerHeroViewModel& other) const { return heroId == other.heroId; }
  /// Skills don't count.
  bool Equals(const PlayerHeroViewModel& other) const;
  bool operator==(const PlayerHeroViewModel& other) const { return Equals(other); }
  FIELDS(PlayerHeroViewModel, star, rarity, LB, awakening, level, heroId, storyClaimed, weaponGearId, armorGearId,
         helmetGearId, bootGearId, petGearId, mountGearId, skills)

private:
  std::optional<int64_t>* Slot(GearType slot);
};

struct PlayerTeam : UpperCaseRecord {
  std::optional<int> slot1HeroId, slot2HeroId, slot3HeroId, slot4HeroId, slot5HeroId;
  bool operator==(const PlayerTeam&) const = default;
  FIELDS(PlayerTeam, slot1HeroId, slot2HeroId, slot3HeroId, slot4HeroId, slot5HeroId)
};

struct PlayerRelicDto : UpperCaseRecord {
  int relicId = 0, level = 0;
  bool IsSameEntity(const PlayerRelicDto& other) const { return relicId == other.relicId; }
  bool Equals(const PlayerRelicDto& other) const { return IsSameEntity(other) && level == other.level; }
  FIELDS(PlayerRelicDto, relicId, level)
};

struct MapModuleViewModel : UpperCaseRecord {
  ModuleType type = ModuleType::Castle;
  std::vector<int> removedIndices;  // tiles taken out of the variant
  std::string variantId;
  SerializedVector2 position;
  int capacity = 0;
  FIELDS(MapModuleViewModel, type, removedIndices, variantId, position, capacity)
};

struct BuildingPlacementViewModel : UpperCaseRecord {
  int id = 0;          // of this one building
  int buildingId = 0;  // of its kind
  SerializedVector2 position;
  ModuleType module = ModuleType::Castle;
  bool active = false;  // on the map, not in store
  FIELDS(BuildingPlacementViewModel, id, buildingId, position, module, active)
};

/// The backend's answer to purchases and changes of the inventory; lists that it doesn't mention are absent.
struct InventoryViewModel : UpperCaseRecord {
  std::optional<std::vector<BuildingPlacementViewModel>> buildings;
  std::optional<std::vector<PlayerHeroViewModel>> heroes;
  std::optional<std::vector<PlayerGearViewModel>> equipments;
  std::optional<std::vector<PlayerChestBoxViewModel>> chests;
  std::optional<std::vector<PlayerGachaBoxViewModel>> gachaBoxes;
  std::optional<std::vector<PlayerCurrencyViewModel>> currencies;
  std::optional<std::vector<PlayerAssetPackViewModel>> assetPacks;
  FIELDS(InventoryViewModel, buildings, heroes, equipments, chests, gachaBoxes, currencies, assetPacks)
};

}  // namespace Varnholt
