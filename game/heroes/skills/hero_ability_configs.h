/// What the heroes' abilities do at each of their levels; a kit finds its row with `AbilityRow`. Arthur's table lies
/// with his kit.
#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

// One row of the table. It carries its level itself, and a field added to it has to be named in
// FIELDS as well. The cooldown starts at 2, the other numbers at 0.
struct ArielManaBurstSkillLevel {
  int level = 0;
  float rateActive = 0, rateDmg = 0, rangeAoe = 0;
  int amount = 0;
  float speed = 0, rangeMove = 0, cooldown = 2;
  FIELDS(ArielManaBurstSkillLevel, level, rateActive, rateDmg, rangeAoe, amount, speed, rangeMove, cooldown)
};
// Holds the rows as a plain list; nothing here sorts them or keeps two from having the same level.
class ArielManaBurstSkillConfig : public Asset {
public:
  std::vector<ArielManaBurstSkillLevel> listArielManaBurstSkillLevel;
  FIELDS(ArielManaBurstSkillConfig, listArielManaBurstSkillLevel)
};

// The only number that changes with the level is the health rate; this row has no chance and no
// cooldown.
struct BladeDaneDecoySkillLevel {
  int level = 0;
  float rateHp = 0;
  FIELDS(BladeDaneDecoySkillLevel, level, rateHp)
};
class BladeDaneDecoySkillConfig : public Asset {
public:
  std::vector<BladeDaneDecoySkillLevel> listBladeDaneDecoySkillLevel;
  FIELDS(BladeDaneDecoySkillConfig, listBladeDaneDecoySkillLevel)
};

// The cooldown starts at 0 here, not at 2 as in the other rows that have one, so a row must bring
// its own. Two damage rates stand apart: rateDmg, and rateDmgExplore beside its own range.
struct GunMasterRedButtonSkillLevel {
  int level = 0;
  int amount = 0;
  float cooldown = 0, rateActive = 0, timeAlive = 0, asp = 0, rateDmg = 0, speedMove = 0, speedFollow = 0;
  float rangeAoeExplore = 0, rateDmgExplore = 0, distanceToFollow = 0;
  FIELDS(GunMasterRedButtonSkillLevel, level, amount, cooldown, rateActive, timeAlive, asp, rateDmg, speedMove,
         speedFollow, rangeAoeExplore, rateDmgExplore, distanceToFollow)
};
class GunMasterRedButtonSkillConfig : public Asset {
public:
  std::vector<GunMasterRedButtonSkillLevel> listGunMasterRedButtonSkillLevel;
  FIELDS(GunMasterRedButtonSkillConfig, listGunMasterRedButtonSkillLevel)
};

// The area has a range and a stun time but no damage rate.
struct IceBearSnowflakeSkillLevel {
  int level = 0;
  float rateActive = 0;
  int amount = 0;
  float aoeRange = 0, aoeStunTime = 0, rangeSpawn = 0, speedMove = 0, cooldown = 2;
  FIELDS(IceBearSnowflakeSkillLevel, level, rateActive, amount, aoeRange, aoeStunTime, rangeSpawn, speedMove, cooldown)
};
class IceBearSnowflakeSkillConfig : public Asset {
public:
  // The list's name lacks the `Level` ending that the row type has, which matters when it is
  // looked up by name.
  std::vector<IceBearSnowflakeSkillLevel> listIceBearSnowflakeSkill;
  FIELDS(IceBearSnowflakeSkillConfig, listIceBearSnowflakeSkill)
};

// A chance and a duration make up this row, with no damage or range.
struct LunarSproutSkillLevel {
  int level = 0;
  float timeTied = 0, rateTied = 0, cooldown = 2;
  FIELDS(LunarSproutSkillLevel, level, timeTied, rateTied, cooldown)
};
class LunarSproutSkillConfig : public Asset {
public:
  std::vector<LunarSproutSkillLevel> listLunarSproutSkillLevel;
  FIELDS(LunarSproutSkillConfig, listLunarSproutSkillLevel)
};

// A shock has a chance, a radius and a damage rate; hasStunned says whether the level stuns at
// all, so a duration alone does not tell. The cooldown is the least time between two shocks.
struct TeslaStaticElectricitySkillLevel {
  int level = 0;
  float rateActive = 0, radius = 0, rateDmg = 0;
  bool hasStunned = false;
  float stunDuration = 0, cooldown = 2;
  FIELDS(TeslaStaticElectricitySkillLevel, level, rateActive, radius, rateDmg, hasStunned, stunDuration, cooldown)
};
class TeslaStaticElectricitySkillConfig : public Asset {
public:
  // This name ends in `Levels`, where the other lists have `Level` or neither.
  std::vector<TeslaStaticElectricitySkillLevel> listTeslaStaticElectricitySkillLevels;
  FIELDS(TeslaStaticElectricitySkillConfig, listTeslaStaticElectricitySkillLevels)
};

}  // namespace Varnholt
