/// One card for each class of heroes. Their numbers are shares; `valueShowDescription` is the one that players read.
#pragma once
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

class KnightSupportCard : public BaseClassSupportCard {
public:
  float percentBlockAttack = 0, valueShowDescription = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(KnightSupportCard, percentBlockAttack, valueShowDescription)
  CARD_PARAMS(percentBlockAttack)
};

class MageSupportCard : public BaseClassSupportCard {
public:
  float dmg = 0, atkRange = 0;  // of explosions
  bool isCustomDescription = false;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(MageSupportCard, dmg, atkRange, isCustomDescription)
  CARD_PARAMS(dmg, atkRange)
};

class FighterSupportCard : public BaseClassSupportCard {
public:
  float hp = 0, speed = 0;  // so much attack speed for each such share of health lost

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(FighterSupportCard, hp, speed)
  CARD_PARAMS(hp, speed)
};

class RangerSupportCard : public BaseClassSupportCard {
public:
  float range = 0, valueShowDescription = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(RangerSupportCard, range, valueShowDescription)
  CARD_PARAMS(range)
};

class RogueSupportCard : public BaseClassSupportCard {
public:
  float evasion = 0, valueShowDescription = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(RogueSupportCard, evasion, valueShowDescription)
  CARD_PARAMS(evasion)
};

}  // namespace Varnholt
