#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;

ENUM(SubCardType, BasicSkill, BasicAttackUpgrade, Ultimate, ClassSupport, Consume, Neutral)

/// An upgrade that heroes take in battle, or hold from the start of it.
class BaseCard : public Asset {
public:
  std::string slug;         // its name in tables and saved runs
  std::string rootSkillId;  // the line of cards that it belongs to, if any
  int starStar = 0;         // stars of that line before its first card
  SubCardType subCardType = SubCardType::BasicSkill;
  bool isConsumeableCard = false;

  virtual bool CanApply(const BaseHeroController&) const { return false; }
  virtual void Apply(BaseHeroController&, bool /*isShowEff*/) {}
  /// What happens once, however many heroes take it.
  virtual void ApplyExtra() {}

private:
  FIELDS(BaseCard, slug, rootSkillId, starStar, subCardType, isConsumeableCard)
};

// Of stats. A limit break may grant one for good.
class AttackDmgCard : public BaseCard {
public:
  float buffAtkDmg = 0;
  FIELDS(AttackDmgCard, buffAtkDmg)
};
class CooldownReduceCard : public BaseCard {
public:
  float percent = 0;
  FIELDS(CooldownReduceCard, percent)
};
class EvasionCard : public BaseCard {
public:
  float rate = 0;
  FIELDS(EvasionCard, rate)
};
class CritRateCard : public BaseCard {
public:
  float critRate = 0;
  FIELDS(CritRateCard, critRate)
};
class MaxHPCard : public BaseCard {
public:
  float rate = 0;
  FIELDS(MaxHPCard, rate)
};
class BlockDmgCard : public BaseCard {
public:
  float percent = 0;
  FIELDS(BlockDmgCard, percent)
};

}  // namespace Varnholt
