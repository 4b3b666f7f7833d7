/*
 * Holds the numbers of one skill at one level and groups five such records into the skill asset of
 * a hero. Ranges stay stored in tiles, and the Convert methods scale them on each call without
 * touching the field. The lock is a plain flag that the record's user switches.
 */
#pragma once
#include "engine/assets/asset.h"
#include "game/data/shared_types.h"

namespace Varnholt {

class AttackData;
// The fixed underlying type makes the enum complete here, so the vector below can hold its values
// without the list of enumerators.
enum class SkillEffect : int;

/// One level of one skill. Distances are in tiles, times in seconds.
struct SkillData {
  int id = 0;
  // AttackData is only declared in this header, so code that looks inside it has to include
  // attack_data.h.
  Ref<AttackData> attackData;
  GameHeroSkillType skillType = GameHeroSkillType::Passive;
  int heroLevelUnlock = 0;
  int heroId = 0;  // the place of its character in the table, from 1
  std::string skillName;
  float timeCountdown = 0, rateActiveSkill = 0, rateDamage = 0, rangeAttack = 0, timeActiveSkill = 0;
  float damageExtra = 0, hpExtra = 0, scaleExtra = 0, aspExtra = 0, movementSpeedExtra = 0;
  // A new record starts locked, so a skill stays closed until Unlock is called or the flag is set
  // otherwise.
  bool isLock = true;
  std::string description;
  float projectileRange = 0, damageProjectileSpeed = 0, damageRadius = 0, critRateExtra = 0, maxCritRateExtra = 0,
        knockbackDistance = 0, rateEffect = 0, effectDuration = 0, damageInterval = 0;
  std::vector<SkillEffect> effects;
  int unitSpawnNo = 0, unitSpawnLevel = 0, unitSpawnMaxNo = 0;
  std::vector<int> unitSpawnIds;
  bool isAddAreaAttack = false;
  float areaAttackRange = 0, areaTimeAttack = 0, areaRateDmgAttack = 0, areaTimeAttackInterval = 0;
  bool bonusHpOnUserSkill = false;
  float rateBonusHp = 0;
  bool isSpawnAttacker = false;
  float attackerRange = 0, attackerDmg = 0, attackerAsp = 0, attackerTimeActive = 0;
  int minTarget = 0, maxTarget = 0;
  float distanceBetweenTargets = 0;

  // Convert exactly once: a range of 3 gives 3 * TILE_TO_MET, and passing that result on as tiles
  // would scale it twice.
  float ConvertRangeAttack() const { return rangeAttack * ConstValue::TILE_TO_MET; }
  float ConvertProjectileRange() const { return projectileRange * ConstValue::TILE_TO_MET; }
  float ConvertDamageRadius() const { return damageRadius * ConstValue::TILE_TO_MET; }
  float ConvertKnockbackDistance() const { return knockbackDistance * ConstValue::TILE_TO_MET; }
  float ConvertDistanceBetweenTargets() const { return distanceBetweenTargets * ConstValue::TILE_TO_MET; }
  // Reads areaAttackRange, unlike ConvertDamageRadius, which reads damageRadius.
  float ConvertRangeAreaRadius() const { return areaAttackRange * ConstValue::TILE_TO_MET; }
  // Neither call looks at heroLevelUnlock; comparing it with the hero's level is up to the caller.
  void Lock() { isLock = true; }
  void Unlock() { isLock = false; }

  FIELDS(SkillData, id, attackData, skillType, heroLevelUnlock, heroId, skillName, timeCountdown, rateActiveSkill,
         rateDamage, rangeAttack, timeActiveSkill, damageExtra, hpExtra, scaleExtra, aspExtra, movementSpeedExtra,
         isLock, description, projectileRange, damageProjectileSpeed, damageRadius, critRateExtra, maxCritRateExtra,
         knockbackDistance, rateEffect, effectDuration, damageInterval, effects, unitSpawnNo, unitSpawnLevel,
         unitSpawnMaxNo, unitSpawnIds, isAddAreaAttack, areaAttackRange, areaTimeAttack, areaRateDmgAttack,
         areaTimeAttackInterval, bonusHpOnUserSkill, rateBonusHp, isSpawnAttacker, attackerRange, attackerDmg,
         attackerAsp, attackerTimeActive, minTarget, maxTarget, distanceBetweenTargets)
};

/// What a hero can do, as designed. In battle the tables replace all but the normal attack.
class HeroSkillConfig : public Asset {
public:
  // Held by value, so locking or changing one of them leaves the other four as they are.
  SkillData normalAttack, skill1, skill2, skill3, ultimate;

private:
  FIELDS(HeroSkillConfig, normalAttack, skill1, skill2, skill3, ultimate)
};

}  // namespace Varnholt
