/// The kinds of relics.
#pragma once
#include "game/roguelike/relics/base_relic_card.h"
#include "game/roguelike/relics/relic_root_data.h"

namespace Varnholt {

/// Has a value for each level, and gives it as one of the bonuses.
class LevelledRelicCard : public BaseRelicCard {
public:
  void OnVisit(RelicRootData& relicRootData, int level) const override;
  // Writes the value by its unit, so a new kind needs no text code of its own, just a key and a
  // unit.
  std::string GetDescription() const override;

  /// What its values are, and so how they are written.
  enum class Unit { Points, Percent, Share, WholeShare };
  // Ties together what the two methods above need. A new levelled relic is a derived class with
  // its own vector that returns one of these; the order of members matters, as GetEffect fills
  // them by position.
  struct Effect {
    // A reference, not a copy: it points into the card that made the Effect, which must not
    // outlive that card.
    const std::vector<float>& values;
    // A pointer to a member, so the same code can write a different field of whichever
    // RelicRootData it is given.
    float RelicRootData::* bonus;
    const char* textKey;
    // Points are written as stored, Share and WholeShare as percents, so 0.15 needs one of the
    // latter two to read as 15.
    Unit unit;
  };
  // Called by the two methods above through this base, which is why the overrides can be private.
  virtual Effect GetEffect() const = 0;
  FIELDS(LevelledRelicCard)
};

class BonusAtk : public LevelledRelicCard {
  Effect GetEffect() const override;
  // Holds a value for each level, in points: the number goes into RelicRootData and into the text
  // unscaled.
  std::vector<float> bonusAtkDmg;
  FIELDS(BonusAtk, bonusAtkDmg)
};
class BonusMaxHp : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusMaxHp;
  FIELDS(BonusMaxHp, bonusMaxHp)
};
class BonusCritRate : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusCritRate;
  FIELDS(BonusCritRate, bonusCritRate)
};
class BonusCritDmgRate : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusCritDmgRate;
  FIELDS(BonusCritDmgRate, bonusCritDmgRate)
};
class BonusEvasionRate : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusEvasionRate;
  FIELDS(BonusEvasionRate, bonusEvasionRate)
};
class DecreaseSkillCooldownRate : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> decreaseSkillCooldownRate;
  FIELDS(DecreaseSkillCooldownRate, decreaseSkillCooldownRate)
};
class BonusExpCollectRange : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusExpCollectRange;
  FIELDS(BonusExpCollectRange, bonusExpCollectRange)
};
class BonusExpRateInBattle : public LevelledRelicCard {
  Effect GetEffect() const override;
  // Shares, but shown in whole percents, so a step such as 0.125 loses its decimal on the card.
  std::vector<float> bonusExpRateInBattle;
  FIELDS(BonusExpRateInBattle, bonusExpRateInBattle)
};
class BonusGearDropRateInCampaign : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusGearDropRateInCampaign;
  FIELDS(BonusGearDropRateInCampaign, bonusGearDropRateInCampaign)
};
class BonusHpWhenLevelUp : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusHpWhenLevelUp;
  FIELDS(BonusHpWhenLevelUp, bonusHpWhenLevelUp)
};
class BonusPercentHPFromItem : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusPercentHPFromItem;
  FIELDS(BonusPercentHPFromItem, bonusPercentHPFromItem)
};
class BonusLevelCoinRush : public LevelledRelicCard {
  Effect GetEffect() const override;
  // Goes to its text unscaled, unlike the Share kinds, so the text behind the key must expect the
  // raw rate.
  std::vector<float> bonusCoinGainRate;
  FIELDS(BonusLevelCoinRush, bonusCoinGainRate)
};
class BonusLevelSoulRush : public LevelledRelicCard {
  Effect GetEffect() const override;
  std::vector<float> bonusSoulGainRate;
  FIELDS(BonusLevelSoulRush, bonusSoulGainRate)
};

// ---- of one level

/// The first hero who falls in a battle gets up again.
class RevivalHero : public BaseRelicCard {
public:
  void OnVisit(RelicRootData& relicRootData, int level) const override;
  std::string GetDescription() const override;

private:
  // At the default of 0 the revival is still switched on, with a rate of 0.
  float revivalHPRate = 0;
  FIELDS(RevivalHero, revivalHPRate)
};

// Battles of these kinds begin with levels.
class BonusLevelCampaignCard : public BaseRelicCard {
public:
  // The level is ignored; the relic gives one bonus level, and so does the next kind.
  void OnVisit(RelicRootData& relicRootData, int level) const override;
  FIELDS(BonusLevelCampaignCard)
};
class BonusLevelDefenderMode : public BaseRelicCard {
public:
  void OnVisit(RelicRootData& relicRootData, int level) const override;
  FIELDS(BonusLevelDefenderMode)
};
class BonusLevelBossTowerMode : public BaseRelicCard {
public:
  // Gives its levels in two places, boss and survival chapters, with fixed numbers from the source
  // file rather than from its data.
  void OnVisit(RelicRootData& relicRootData, int level) const override;
  FIELDS(BonusLevelBossTowerMode)
};

/// Mythic cards are offered more often.
class BookOfMythic : public BaseRelicCard {
public:
  void OnVisit(RelicRootData& relicRootData, int level) const override;

private:
  float bonusRate = 0;
  FIELDS(BookOfMythic, bonusRate)
};

/// Ultimate cards are offered more often at one level of a battle.
class DateAtLevel : public BaseRelicCard {
public:
  // The parameter is called relicLevel here so that it does not hide the field level, which is a
  // level of the battle.
  void OnVisit(RelicRootData& relicRootData, int relicLevel) const override;
  std::string GetDescription() const override;

private:
  float rate = 0;
  // At the default of 0 it matches neither case in OnVisit, and the relic gives nothing.
  int level = 0;  // 4 or 16
  FIELDS(DateAtLevel, rate, level)
};

// ---- without an effect, and so in no catalogue

struct BonusAtkDmgRateFightBoss : BaseRelicCard {
  // One number, not a list per level, because this kind derives from BaseRelicCard directly.
  float bonusAtkDmgRateToBoss = 0;
  FIELDS(BonusAtkDmgRateFightBoss, bonusAtkDmgRateToBoss)
};
struct BonusAtkDmgRateToBuilding : BaseRelicCard {
  float bonusAtkDmgRateToBuilding = 0;
  FIELDS(BonusAtkDmgRateToBuilding, bonusAtkDmgRateToBuilding)
};
struct BonusAtkSpeedPercent : BaseRelicCard {
  float bonusAtkSpeedPercent = 0;
  FIELDS(BonusAtkSpeedPercent, bonusAtkSpeedPercent)
};
struct BonusMoveSpeedPercent : BaseRelicCard {
  float bonusMoveSpeedPercent = 0;
  FIELDS(BonusMoveSpeedPercent, bonusMoveSpeedPercent)
};
struct ReduceDmgFromMonsterRate : BaseRelicCard {
  float reduceDmgRateFromMonsterRate = 0;
  FIELDS(ReduceDmgFromMonsterRate, reduceDmgRateFromMonsterRate)
};
struct BonusRerollInBossTower : BaseRelicCard {
  // The five reroll kinds differ in the mode they name and are otherwise alike: one float and no
  // methods of their own.
  float bonusRerollInBossTower = 0;
  FIELDS(BonusRerollInBossTower, bonusRerollInBossTower)
};
struct BonusRerollInCampaign : BaseRelicCard {
  float bonusRerollInCampaign = 0;
  FIELDS(BonusRerollInCampaign, bonusRerollInCampaign)
};
struct BonusRerollInCoinRush : BaseRelicCard {
  float bonusRerollInCoinRush = 0;
  FIELDS(BonusRerollInCoinRush, bonusRerollInCoinRush)
};
struct BonusRerollInDefender : BaseRelicCard {
  float bonusRerollInDefender = 0;
  FIELDS(BonusRerollInDefender, bonusRerollInDefender)
};
struct BonusRerollInSoulRush : BaseRelicCard {
  float bonusRerollInSoulRush = 0;
  FIELDS(BonusRerollInSoulRush, bonusRerollInSoulRush)
};

}  // namespace Varnholt
