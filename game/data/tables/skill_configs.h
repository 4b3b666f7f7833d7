/// Skills, stat rows and cards, as the configuration tables give them. Distances are in tiles.
#pragma once
#include "engine/data/value.h"
#include "game/data/shared_types.h"

namespace Varnholt {

// Declared with its underlying type, so that a vector of it can stand here without including
// skill_effect.h.
enum class SkillEffect : int;

// TestCardUI shows these names as they stand, so renaming one changes its text.
ENUM(CardType, ClassSupportCard, HeroCard, NeutralSupportCard)

struct BaseStateConfig : UpperCaseRecord {
  float hp = 0, attackDamage = 0, attackSpeed = 0, attackRange = 0, criticalHitChance = 0, criticalDamageMultilier = 0,
        dodgeChance = 0, movementSpeed = 0, healthRegeneration = 0, attackProjectileSpeed = 0, itemCollectRange = 0,
        detechRange = 0, blockRate = 0;
  FIELDS(BaseStateConfig, hp, attackDamage, attackSpeed, attackRange, criticalHitChance, criticalDamageMultilier,
         dodgeChance, movementSpeed, healthRegeneration, attackProjectileSpeed, itemCollectRange, detechRange,
         blockRate)
};

// One level of a skill, in the same flat row whatever the skillType. Every number starts at 0 and
// every flag at false.
struct GameCharacterSkillLevelConfig : UpperCaseRecord {
  int level = 0;
  int heroLevelUnlock = 0;
  std::string description;
  Map<std::string, float> stats;
  float timeCountdown = 0, rateActiveSkill = 0;
  // Untyped: nothing here fixes which keys it has, so its shape is up to the code that uses it.
  Value attackData;
  float rateDamage = 0, rangeAttack = 0, timeActiveSkill = 0, damageExtra = 0, hpExtra = 0, aspExtra = 0,
        scaleExtra = 0, movementSpeedExtra = 0, projectileRange = 0, damageProjectileSpeed = 0, damageRadius = 0,
        critRateExtra = 0, maxCritRateExtra = 0, knockbackDistance = 0, rateEffect = 0, effectDuration = 0,
        damageInterval = 0;
  std::vector<SkillEffect> effects;
  float unitSpawnNo = 0, unitSpawnLevel = 0;
  std::vector<int> unitSpawnIds;
  float unitSpawnMaxNo = 0;
  bool isAddAreaAttack = false;
  float areaAttackRange = 0, areaTimeAttack = 0, areaRateDmgAttack = 0, areaTimeAttackInterval = 0;
  bool bonusHpOnUserSkill = false;
  float rateBonusHp = 0;
  bool isSpawnAttacker = false;
  float attackerRange = 0, attackerDmg = 0, attackerAsp = 0, attackerTimeActive = 0;
  int minTarget = 0, maxTarget = 0;
  float distanceBetweenTargets = 0;
  // Kept in step with the members by hand. A member missing from the list still compiles, as
  // cardParamObj does in GameCardConfig, but is not among the fields.
  FIELDS(GameCharacterSkillLevelConfig, level, heroLevelUnlock, description, stats, timeCountdown, rateActiveSkill,
         attackData, rateDamage, rangeAttack, timeActiveSkill, damageExtra, hpExtra, aspExtra, scaleExtra,
         movementSpeedExtra, projectileRange, damageProjectileSpeed, damageRadius, critRateExtra, maxCritRateExtra,
         knockbackDistance, rateEffect, effectDuration, damageInterval, effects, unitSpawnNo, unitSpawnLevel,
         unitSpawnIds, unitSpawnMaxNo, isAddAreaAttack, areaAttackRange, areaTimeAttack, areaRateDmgAttack,
         areaTimeAttackInterval, bonusHpOnUserSkill, rateBonusHp, isSpawnAttacker, attackerRange, attackerDmg,
         attackerAsp, attackerTimeActive, minTarget, maxTarget, distanceBetweenTargets)
};

struct GameCharacterSkillConfig : UpperCaseRecord {
  std::string name;
  int internalCharacterSkillId = 0;
  GameHeroSkillType skillType = GameHeroSkillType::Passive;
  // Each row carries its own level number, besides its place in the list.
  std::vector<GameCharacterSkillLevelConfig> levels;
  FIELDS(GameCharacterSkillConfig, name, internalCharacterSkillId, skillType, levels)
};

/// The hero levels at which a skill reaches its steps.
struct HeroSkillUpgradeLevelConfig : UpperCaseRecord {
  int internalCharacterSkillId = 0;
  int level1 = 1, level2 = 0, level3 = 0, level4 = 0;
  FIELDS(HeroSkillUpgradeLevelConfig, internalCharacterSkillId, level1, level2, level3, level4)
};

// A card keeps its particular settings as JSON text in cardParam, so a new setting needs no new
// field. The text is parsed at the first lookup and the result is kept.
struct GameCardConfig : UpperCaseRecord {
  int id = 0;
  std::string slug, name, description;
  CardType cardType = CardType::ClassSupportCard;
  // Has to be set before the first lookup; after that the parsed copy answers, and a new text goes
  // unnoticed.
  std::string cardParam;  // a JSON object

  // The reference points into this card and lasts no longer than it does.
  const Value& CardParamObj() const;
  /// Looked up with its first letter in upper case, then as it is.
  template <class T>
  T GetParam(const std::string& key, T defaultValue) const {
    // defaultValue is this function's own copy, so ReadParam may write into it. With Radius at 3
    // in the JSON, asking for radius with a default of 5 gives 3; without that entry it gives 5.
    ReadParam(key, TypeOf<T>(), &defaultValue);
    return defaultValue;
  }
  void Preprocess() {}
  FIELDS(GameCardConfig, id, slug, name, description, cardType, cardParam)

private:
  // type must describe what value points to, which the compiler can't check behind void*; GetParam
  // ensures it by taking both from T.
  void ReadParam(std::string key, const Type& type, void* value) const;
  // Mutable because lookups are const, and left out of FIELDS because it is derived from
  // cardParam.
  mutable std::optional<Value> cardParamObj;
};

struct RogueLikeConfig : UpperCaseRecord {
  float expPerOrb = 0;
  std::vector<float> experiments;
  FIELDS(RogueLikeConfig, expPerOrb, experiments)
};

}  // namespace Varnholt
