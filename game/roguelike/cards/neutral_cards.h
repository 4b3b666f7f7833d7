/// Cards for the whole team. Their numbers are shares, 0.1 for 10 %, where nothing else is said.
#pragma once
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

// ---- for the rest of the battle

class AttackDmgCard : public BaseNeutralCard {
public:
  float buffAtkDmg = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(AttackDmgCard, buffAtkDmg)
  CARD_PARAMS(buffAtkDmg)
};

class AttackSpeedCard : public BaseNeutralCard {
public:
  float buffAtkSpd = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(AttackSpeedCard, buffAtkSpd)
  CARD_PARAMS(buffAtkSpd)
};

class BlockDmgCard : public BaseNeutralCard {
public:
  float percent = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(BlockDmgCard, percent)
  CARD_PARAMS(percent)
};

class CooldownReduceCard : public BaseNeutralCard {
public:
  float percent = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(CooldownReduceCard, percent)
  CARD_PARAMS(percent)
};

class CritCard : public BaseNeutralCard {
public:
  float critDmg = 0;
  float maxCritDmgStack = 0;  // what all such cards add at most

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(CritCard, critDmg, maxCritDmgStack)
  CARD_PARAMS(critDmg, maxCritDmgStack)
};

class CritRateCard : public BaseNeutralCard {
public:
  float critRate = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(CritRateCard, critRate)
  CARD_PARAMS(critRate)
};

class EvasionCard : public BaseNeutralCard {
public:
  float rate = 0;
  float maxRate = 0;  // what all such cards add at most

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(EvasionCard, rate, maxRate)
  CARD_PARAMS(rate, maxRate)
};

/// Heroes pick up orbs from farther away.
class GreedIsGoodCard : public BaseNeutralCard {
public:
  float rate = 0;  // a factor
  float time = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(GreedIsGoodCard, rate, time)
  CARD_PARAMS(rate, time)
};

/// Normal attacks hit harder.
class IronFirstCard : public BaseNeutralCard {
public:
  float rateDmg = 0;  // a factor

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(IronFirstCard, rateDmg)
  CARD_PARAMS(rateDmg)
};

class MaxHPCard : public BaseNeutralCard {
public:
  float rate = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(MaxHPCard, rate)
  CARD_PARAMS(rate)
};

class MoveSpeedCard : public BaseNeutralCard {
public:
  float buffMoveSpd = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  void ApplyExtra() override;
  std::string GetDescription() const override;
  FIELDS(MoveSpeedCard, buffMoveSpd)
  CARD_PARAMS(buffMoveSpd)
};

// ---- once

/// Heals the living hero with the least health.
class HPCard1 : public BaseNeutralCard {
public:
  float percentHPRecover = 0;

  void Apply(BaseHeroController&, bool) override {}
  void ApplyExtra() override;
  std::string GetDescription() const override;
  FIELDS(HPCard1, percentHPRecover)
  CARD_PARAMS(percentHPRecover)
};

/// Heals each hero who takes it.
class HPCard2 : public BaseNeutralCard {
public:
  float percentHPRecover = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(HPCard2, percentHPRecover)
  CARD_PARAMS(percentHPRecover)
};

/// Heals all who live, NPCs too; a health orb does the same.
class HPCard3 : public BaseNeutralCard {
public:
  float percentHPRecover = 0;

  void Apply(BaseHeroController&, bool) override {}
  void ApplyExtra() override;
  std::string GetDescription() const override;
  FIELDS(HPCard3, percentHPRecover)
  CARD_PARAMS(percentHPRecover)
};

/// Every ultimate that is open is ready again.
class RefreshUltimateCard : public BaseNeutralCard {
public:
  /// It isn't offered before anybody has one.
  bool CanApply(const BaseHeroController& hero) const override;
  void ApplyExtra() override;
  FIELDS(RefreshUltimateCard)
};

/// One of the fallen gets up with full health.
class ResurrectionCard : public BaseNeutralCard {
public:
  void ApplyExtra() override;
  FIELDS(ResurrectionCard)
};

class ShieldCard : public BaseNeutralCard {
public:
  float rateExtraHP = 0;  // of the hero's health

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(ShieldCard, rateExtraHP)
  CARD_PARAMS(rateExtraHP)
};

}  // namespace Varnholt
