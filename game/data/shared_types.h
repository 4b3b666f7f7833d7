/// Rarity, progression, gear slots and the other words that profile, tables and battles have in common. They travel as
/// their numbers.
#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(GameRarity, None = -1, Common = 0, Rare, Epic, Legendary, Mythic)
ENUM(GameLimitBreak, LB0, LB1, LB2, LB3, LB4, LB5, LB6, LB7, LB8, LB9, LB10, LB11)
ENUM(GameAwakening, None, Awakening)
ENUM(CharacterClass, Knight, Mage, Ranger, Rogue, Fighter)
/// The hundreds are the rarity, the units the steps above it.
ENUM(GearMergeRarity, None = -1, Common = 0, Rare = 100, Epic = 200, Epic1, Epic2, Legendary = 300, Legendary1,
     Legendary2, Legendary3, Mythic = 400, Mythic1, Mythic2, Mythic3, Mythic4)
ENUM(UpgradeBtnType, None = -1, LevelUp = 0, LimitBreak, Awakening, LevelMax)
ENUM(GearType, All, Weapon, Helmet, Armor, Boot)
ENUM(TypeGearBuff, Skill = -2, None = -1, AttackSpeed = 0, MovementSpeed, CooldownReduce, CritDamage,
     ExpCollectInBattle, Evasion, BlockRate, SkillChance, CritChance, AttackDamagePoint, HealthPoint,
     AttackDamagePercent, HealthPercent)
ENUM(GameHeroSkillType, Passive, Active1, Active2, Ultimate, NormalAttack, Awake)
ENUM(GameAssetStatus, Live, Hidden)
ENUM(MapModuleType, Castle, Outskrit, Frontier)
ENUM(ModuleType, Castle, Outskirt, Frontier)

/// The one of five that belongs to a rarity; none for any other value.
template <class T>
const T* OfRarity(GameRarity rarity, const T& common, const T& rare, const T& epic, const T& legendary,
                  const T& mythic) {
  const T* all[] = {&common, &rare, &epic, &legendary, &mythic};
  return rarity < GameRarity::Common || rarity > GameRarity::Mythic ? nullptr : all[int(rarity)];
}

namespace ConstValue {
constexpr float TILE_TO_MET = 2;     // every configured distance is multiplied by it where it is used
constexpr float INFITITY_TIME = -1;  // the duration of an effect that lasts until it is removed
}  // namespace ConstValue

/// Begins the names of its fields upper-case in JSON, as backend and tables write them.
struct UpperCaseRecord {
  /// For records that compare by default; those that say nothing of it can't be compared by mistake.
  template <std::same_as<UpperCaseRecord> Base>
  bool operator==(const Base&) const {
    return true;
  }
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
};

// Places in JSON.
struct SerializedVector2 {
  float x = 0, y = 0;
  SerializedVector2() = default;
  SerializedVector2(float x, float y) : x(x), y(y) {}
  explicit SerializedVector2(Vec2 v) : x(v.x), y(v.y) {}
  operator Vec2() const { return {x, y}; }
  bool operator==(const SerializedVector2&) const = default;
  FIELDS(SerializedVector2, x, y)
};
struct SerializedVector2Int {
  int x = 0, y = 0;
  SerializedVector2Int() = default;
  SerializedVector2Int(int x, int y) : x(x), y(y) {}
  explicit SerializedVector2Int(Int2 v) : x(v.x), y(v.y) {}
  operator Int2() const { return {x, y}; }
  bool operator==(const SerializedVector2Int&) const = default;
  FIELDS(SerializedVector2Int, x, y)
};
struct SerializedVector3 {
  float x = 0, y = 0, z = 0;
  SerializedVector3() = default;
  SerializedVector3(float x, float y, float z) : x(x), y(y), z(z) {}
  explicit SerializedVector3(Vec3 v) : x(v.x), y(v.y), z(v.z) {}
  operator Vec3() const { return {x, y, z}; }
  bool operator==(const SerializedVector3&) const = default;
  FIELDS(SerializedVector3, x, y, z)
};

}  // namespace Varnholt
