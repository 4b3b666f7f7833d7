/// The gun master's cards: his normal attack, and a line for each of his skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

// Changes the normal attack rather than a skill. Apply hands over `rateDmg` first and `level`
// second, the reverse of their order here; int and float convert into each other, so a swapped
// call can compile without an error.
class GunMasterSignatureAttackCard : public BaseHeroCard {
public:
  int level = 0;  // bullets after the first
  float rateDmg = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(GunMasterSignatureAttackCard, level, rateDmg)
  CARD_PARAMS(rateDmg)
};

// ---- shotgun barrage

class ShotgunBarrageCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ShotgunBarrageCard)
};

class ShotgunBarrageSignatureCard : public BaseHeroCard {
public:
  // The same plain count goes to the kit and into the text, with no conversion between them.
  int bonusNumBullet = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(ShotgunBarrageSignatureCard, bonusNumBullet)
  CARD_PARAMS(bonusNumBullet)
};

// Has no fields of its own: `rate`, its type and the text come from BaseAdditionalCard, so the
// data decides whether a card betters chance, cooldown, damage or duration.
class ShotgunBarrageAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ShotgunBarrageAdditionalCard)
};

// Its cooldown and damage numbers are inherited, and so is its text; only Apply is its own.
class ShotgunBarrageCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ShotgunBarrageCardMythic)
};

// `cooldown` and `duration` come from BaseMegaCard, 1 and 5 seconds unless the data says
// otherwise. The inherited text shows the duration alone, so a new cooldown doesn't show in it.
class MiniGunCard : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(MiniGunCard)
};

// ---- piercing shot

class PiercingShotCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PiercingShotCard)
};

class PiercingShotSignatureCard : public BaseHeroCard {
public:
  // The neutral value is 1, not the default 0: the text takes 1 off and would turn 0 into a loss,
  // so a card has to set this above 1 to promise a gain.
  float bonusProjectileRange = 0;  // a factor

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(PiercingShotSignatureCard, bonusProjectileRange)
  CARD_PARAMS(bonusProjectileRange)
};

class PiercingShotAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PiercingShotAdditionalCard)
};

class PiercingShotMythicCard : public BaseHeroCard {
public:
  float scale = 0;  // a factor

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(PiercingShotMythicCard, scale)
  CARD_PARAMS(scale)
};

// Shaped like MiniGunCard, with the same inherited times and text; it differs in the kit operation
// that it calls.
class PiercingAllCard : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(PiercingAllCard)
};

// ---- wild fire

class WildFireCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WildFireCard)
};

class WildFireSignatureCard : public BaseHeroCard {
public:
  // Both go to the kit and the text by position, minimum first. As both are ints, a swap would
  // compile unnoticed.
  int bonusMinTarget = 0, bonusMaxTarget = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(WildFireSignatureCard, bonusMinTarget, bonusMaxTarget)
  CARD_PARAMS(bonusMinTarget, bonusMaxTarget)
};

/// Betters two numbers; its face tells the first.
class WildFireAdditionalCard : public BaseAdditionalCard {
public:
  // Read like `rate`: added for Chance, a factor for the other types. Left at its defaults the
  // pair adds 0 to the chance, but a factor type needs a value set, since 0 isn't neutral there.
  float rateVal2 = 0;
  AdditionalCardType additionalCardTypeVal2 = AdditionalCardType::Chance;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WildFireAdditionalCard, rateVal2, additionalCardTypeVal2)
  CARD_PARAMS(rateVal2, additionalCardTypeVal2)
};

class WildFireAdditionalCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WildFireAdditionalCardMythic)
};

// ---- it's show time

class ItsShowTimeCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ItsShowTimeCard)
};

class ItsShowTimeSignatureCard : public BaseHeroCard {
public:
  int bonusNumBomb = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(ItsShowTimeSignatureCard, bonusNumBomb)
  CARD_PARAMS(bonusNumBomb)
};

// Takes its cooldown and damage numbers from its base, like the other mythic cards here.
class ItsShowTimeCardMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ItsShowTimeCardMythic)
};

}  // namespace Varnholt
