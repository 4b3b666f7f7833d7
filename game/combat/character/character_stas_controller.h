/// The numbers that a character fights with, what a battle adds to them, and the damage they make.
#pragma once
#include "engine/scenes/component.h"
#include "game/combat/pools/reusable.h"
#include "game/data/heroes/character_stats.h"

namespace Engine {
class TextAsset;
}

namespace Varnholt {

/// Factors on how fast somebody walks and strikes.
struct Pace {
  float walking = 1, striking = 1;
};

/// What a battle adds to the stats; forgotten between two lives.
struct StatBuffs {
  float buffAtkDmgRate = 0;  // on every hit
  float cooldownReduce = 0;
  float ultimateCdrPercent = 1, ultimateDmgPercent = 1;

protected:
  float buffMoveSpeed = 0;
  float ironFistDmgRate = 1;  // factor on normal attacks
  float baseHp = 0, baseDmg = 0;

  struct GivenPace {
    Ref<const Object> giver;
    Pace pace;
  };
  std::vector<GivenPace> givenPaces;
  Pace pace;  // all of them together
};

class CharacterStasController : public Component, public IReusable, public StatBuffs {
public:
  static constexpr float MAX_BUFF_MOVE_SPEED = 0.5f;

  CharacterStasConfig generalConfig;  // its own: changes never reach the tables

  /// From `newConfig` when there is one, else from the tables. Where they have no row, the block stays.
  virtual void LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool isNpc = false);
  /// From a JSON object. A text that can't be read is logged and changes nothing.
  void OverrideStats(const TextAsset& config);
  void ResetForReuse() override { StatBuffs::operator=({}); }

  /// Of one hit; rolls whether it is critical. What this one target adds comes on top of chance and multiplier.
  float GetFinalDamage(float rateDmg, bool isSkillDmg, bool& isCrit, float extraCritRate = 0, float extraCritDmg = 0);
  float GetNormalAttackBuffRateDamage() const { return std::max(ironFistDmgRate - 1, 0.0f); }
  /// What lies above 1 adds up.
  void SetIronFistRate(float rate) { ironFistDmgRate += rate - 1; }
  virtual float GetCriticalRate() const { return generalConfig.crit; }
  virtual float GetCriticalMultiplier() const { return generalConfig.critDmg; }
  // As loaded, before the battle's buffs.
  virtual float GetBasicDamage();
  virtual float GetBasicHp();
  void SetBaseDamage(float damage) { baseDmg = damage; }

  virtual float GetEvasionRate() { return generalConfig.evasion; }
  virtual float GetEvasionRateIgnore() const { return generalConfig.evasionIgnore; }

  // In metres.
  virtual float GetAttackRange() const { return generalConfig.ConvertRange(); }
  virtual float GetDetectRange() const { return generalConfig.ConvertDetechRange(); }
  virtual void IncreaseAtkRange(float multiplier) { generalConfig.range *= multiplier; }

  /// Without the slowness, which the character applies when it moves.
  float GetMovementSpeed() const { return generalConfig.spd * (1 + buffMoveSpeed); }
  void IncreaseMoveSpd(float value) { buffMoveSpeed = std::min(buffMoveSpeed + value, MAX_BUFF_MOVE_SPEED); }
  void SetCustomMoveSpeed(float speed);
  /// Those of several givers multiply. Each has one, until it gives another or takes it back.
  void SetPace(const Object& giver, Pace given);
  void TakeBackPace(const Object& giver);
  bool HasPaceOf(const Object& giver) const;
  void TakeBackAllPaces() { givenPaces.clear(), pace = {}; }
  float GetSlowVal() const { return pace.walking; }
  float GetStrikingPace() const { return pace.striking; }
  float GetSizeScale() const { return generalConfig.sizeScale; }

  void IncreaseAtkDmg(float value) { generalConfig.dmg += value; }
  void BuffAtkDmg(float rate) { generalConfig.dmg *= rate; }
  void BuffAtkDmgByBaseDmg(float rate) { generalConfig.dmg += GetBasicDamage() * rate; }
  void BuffHpByBaseHp(float rate) { generalConfig.hp += GetBasicHp() * rate; }
  void SetDmg(float damage) { generalConfig.dmg = damage; }

  void OnWake() override { AssembledConfig(); }

protected:
  void Grow(float factor) { node->SetLocalScale(node->LocalScale() * factor); }
  /// What content gave it, whatever was loaded since.
  const CharacterStasConfig& AssembledConfig();

private:
  void MultiplyPaces();

  FIELDS(CharacterStasController, generalConfig)

  std::optional<CharacterStasConfig> assembled;
};

/// With what cards add to evasion and critical damage.
class HeroStasController : public CharacterStasController {
public:
  float GetCriticalMultiplier() const override { return generalConfig.critDmg + currCritDmgStack; }
  /// 1 for the first roll after a neutral card.
  float GetEvasionRate() override;

  void IncreaseCritRate(float bonusRate) { generalConfig.crit += bonusRate; }
  void IncreaseCritDmg(float value) { generalConfig.critDmg += value; }
  void IncreaseCritDmg(float value, float maxCritDmgStack);
  bool HasReachMaxCritDmgStack() const { return currCritDmgStack >= maxCritStack; }
  void IncreaseEvasion(float rate) { generalConfig.evasion += rate; }
  void IncreaseEvasion(float rate, bool isFromNeutralCard, float maxRateFromNeutralCard);

private:
  FIELDS(HeroStasController)

  bool isGetEvasionCard = false;
  float totalEvasionFromNeutralCards = 0, totalEvasionFromOtherCards = 0;
  float currCritDmgStack = 0, maxCritStack = 0.6f;
};

class MonsterStasController : public CharacterStasController {
public:
  void LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool isNpc = false) override;

  CharacterStasConfig bossRaidConfig;
  float customScaleRate = 0;  // 0 leaves its size

private:
  FIELDS(MonsterStasController, bossRaidConfig, customScaleRate)
};

class BossStasController : public MonsterStasController {
public:
  void LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool isNpc = false) override;

  bool isForceCustomConfig = false;  // `bossRaidConfig`, whatever is asked for

private:
  FIELDS(BossStasController, isForceCustomConfig)
};

class SlimeStasController : public MonsterStasController {
public:
  void LoadCharacterStats(int id, int level, const CharacterStasConfig* newConfig, bool isNpc = false) override;

private:
  FIELDS(SlimeStasController)
};

}  // namespace Varnholt
