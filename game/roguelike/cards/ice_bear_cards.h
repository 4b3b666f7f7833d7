/// The ice bear's cards: his normal attack, and a line for each of his skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

class GlacierAttackSignatureCard : public BaseHeroCard {
public:
  float rate = 0;      // the chance that a blow freezes all around
  float radius = 0;    // tiles
  float duration = 0;  // seconds
  float vfxScale = 1;
  float buffScaleInDescription = 0;  // the gain in size that its face promises, unless `vfxScale` is 1

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(GlacierAttackSignatureCard, rate, radius, duration, vfxScale, buffScaleInDescription)
  CARD_PARAMS(rate, radius, duration, vfxScale)
};

// ---- ice force

class IceForceCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceForceCard)
};

class IceForceSignatureCard : public BaseHeroCard {
public:
  float speedMultiplier = 1;  // of monsters near him
  float buffMultiplier = 0;   // the share that his other skills gain
  float radiusAura = 1;       // a factor
  bool isMythicCard = false;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(IceForceSignatureCard, speedMultiplier, buffMultiplier, radiusAura, isMythicCard)
  CARD_PARAMS(speedMultiplier, buffMultiplier)
};

class IceForceAddCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceForceAddCard)
};

// ---- ice burst

class IceBurstCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceBurstCard)
};

/// A wider burst, or at the mythic level a second one.
class IceBurstSignatureCard : public BaseHeroCard {
public:
  float radiusMultiplier = 1;
  bool isMythicLevel = false;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(IceBurstSignatureCard, radiusMultiplier, isMythicLevel)
  CARD_PARAMS(radiusMultiplier)
};

class IceBurstAddCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceBurstAddCard)
};

class IceAgeCard : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceAgeCard)
};

// ---- ice meteor

class IceMeteorCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceMeteorCard)
};

class IceMeteorSignatureCard : public BaseHeroCard {
public:
  float bonusWidth = 0, bonusLength = 0;  // only for the card sheet

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(IceMeteorSignatureCard, bonusWidth, bonusLength)
  CARD_PARAMS(bonusWidth, bonusLength)
};

class IceMeteorAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceMeteorAdditionalCard)
};

class IceMeteorMythicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceMeteorMythicCard)
};

// ---- ice missiles

class IceMissilesCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(IceMissilesCard)
};

class IceMissilesSignatureCard : public BaseHeroCard {
public:
  Vec3 pileScale{1};
  bool isMythicLevel = false;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(IceMissilesSignatureCard, pileScale, isMythicLevel)
};

}  // namespace Varnholt
