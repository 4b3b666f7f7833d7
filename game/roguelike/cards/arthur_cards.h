/// The knight's cards: his normal attack, and a line for each of his skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

class ArthurSignatureAttackCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ArthurSignatureAttackCard)
};

// Being derived from the unlocking card does not make it unlock anything: its Apply replaces the
// inherited one and only calls UpgradeSignatureAttack.
class ArthurSignatureAttackCardUpgrade : public ArthurSignatureAttackCard {
public:
  // A share, shown through Percent: 0.3 reads "30", and 0 adds nothing.
  float amount = 0;  // added to its size

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(ArthurSignatureAttackCardUpgrade, amount)
};

// ---- power strike

class PowerStrikeCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PowerStrikeCard)
};

class PowerStrike2Card : public BaseHeroCard {
public:
  // UnlockPowerStrike2 takes the distance first and the time second. Both are floats, so swapped
  // arguments would still compile.
  float knockbackDistance = 0;  // tiles
  float time = 0;               // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PowerStrike2Card, knockbackDistance, time)
  CARD_PARAMS(knockbackDistance, time)
};

// Its rate and additionalCardType live in BaseAdditionalCard, so this class has no numbers to
// declare.
class PowerStrikeAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PowerStrikeAdditionalCard)
};

class PowerStrikeMythicCard : public BaseHeroCard {
public:
  // Used in place of the inherited additionalMythicCooldown, which this card's Apply does not
  // read. It is not named in a CARD_PARAMS line, so ParamsJson leaves it out.
  float additionalCooldown = 3;  // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(PowerStrikeMythicCard, additionalCooldown)
};

// The cooldown and duration that Apply hands over are inherited from BaseMegaCard.
class FreeStrike : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(FreeStrike)
};

// ---- wing slash

class WingSlashCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WingSlashCard)
};

class WingSlash2Card : public BaseHeroCard {
public:
  // 1 keeps the radius and 1.25 reads "25" on the card. The default 0 is not neutral, as it would
  // read "-100", so the card's data has to set it.
  float extraRadius = 0;  // a factor

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(WingSlash2Card, extraRadius)
  CARD_PARAMS(extraRadius)
};

class WingSlashAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WingSlashAdditionalCard)
};

class WingSlashMythicCard : public BaseHeroCard {
public:
  // Plays the same part as the field of this name in PowerStrikeMythicCard, but with a default of
  // 1 instead of 3.
  float additionalCooldown = 1;  // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(WingSlashMythicCard, additionalCooldown)
};

class MegaSlash : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(MegaSlash)
};

// ---- grand cross

class GrandCrossCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(GrandCrossCard)
};

class GrandCrossSignatureCard : public BaseHeroCard {
public:
  // Goes to the hero together with the duration, but the description shows only the duration.
  float rateDmg = 0;
  float duration = 0;  // seconds

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(GrandCrossSignatureCard, rateDmg, duration)
  CARD_PARAMS(rateDmg, duration)
};

class GrandCrossAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(GrandCrossAdditionalCard)
};

class GrandCrossMythicCard : public BaseHeroCard {
public:
  // A factor on the size: the default 2 doubles it and reads "100". The cooldown and the damage
  // factor that go with it come from BaseHeroCard.
  float customMythicScale = 2;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(GrandCrossMythicCard, customMythicScale)
};

// ---- justice sword

class JusticeSwordCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(JusticeSwordCard)
};

class JusticeSwordSignatureCard : public BaseHeroCard {
public:
  // Apply passes neither of them on, so changing them here does not change the fight.
  float reflectDmgRate = 0, extraHPBonus = 0;  // only for the card sheet

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(JusticeSwordSignatureCard, reflectDmgRate, extraHPBonus)
  CARD_PARAMS(reflectDmgRate, extraHPBonus)
};

class JusticeSwordMythicCard : public BaseHeroCard {
public:
  // Reads only the inherited additionalMythicCooldown.
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(JusticeSwordMythicCard)
};

}  // namespace Varnholt
