/// The fire mage's cards: her normal attack, and a line for each of her skills.
#pragma once
#include "game/roguelike/cards/hero_card_shapes.h"

namespace Varnholt {

// The inherited CanApply lets in only the hero whose id equals heroId, so ApplyToSquad passes over
// the rest of the squad.
class ArielNormalAttackExtendCard : public BaseHeroCard {
public:
  float rateDmgSpawnMore = 0;  // of each that splits off
  int countSpawnMore = 0;
  float angleSpawn = 0;  // degrees

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  // Replaces BaseCard's version, which looks the text up without handing it any numbers.
  std::string GetDescription() const override;
  // Each name in CARD_PARAMS below must stand in this list too. CARD_PARAMS turns its arguments
  // into plain text, so the compiler does not catch a stale name; ParamsJson logs an error for it
  // and leaves it out of the sheet.
  FIELDS(ArielNormalAttackExtendCard, rateDmgSpawnMore, countSpawnMore, angleSpawn)
  CARD_PARAMS(rateDmgSpawnMore, countSpawnMore, angleSpawn)
};

// ---- fire ball

class FireBallBasicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  // No fields of its own: heroId, texts and rarity all come from the bases.
  FIELDS(FireBallBasicCard)
};

class FireBall2Card : public BaseHeroCard {
public:
  // The first is the whole span and the second the gap between ticks: 3 and 0.5 make room for six
  // gaps.
  float timeAreaAttack = 0, timeAreaAttackInterval = 0;  // seconds
  float rangeAreaAttack = 0;                             // tiles
  float rateDmgAreaAttack = 0;                           // of each tick

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  // The sheet uses these names as its keys, so renaming a field also renames its entry there.
  FIELDS(FireBall2Card, timeAreaAttack, timeAreaAttackInterval, rangeAreaAttack, rateDmgAreaAttack)
  CARD_PARAMS(timeAreaAttack, timeAreaAttackInterval, rangeAreaAttack, rateDmgAreaAttack)
};

class FireBallAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(FireBallAdditionalCard)
};

// Adds no numbers: the extra cooldown, the damage factor and the list of earlier cards are already
// fields of BaseHeroCard.
class FireBallMythicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(FireBallMythicCard)
};

class FireAllCard : public BaseMegaCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(FireAllCard)
};

// ---- scorching ray

class ScorchingRayBasicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ScorchingRayBasicCard)
};

class ScorchingRay2Card : public BaseHeroCard {
public:
  // Starts at 1, the value that changes nothing. At 0.8 the same damage falls in 0.8 of the time,
  // which is 1 / 0.8 = 1.25 times as much each second.
  float valRate = 1;  // of the time over which its damage is spread: below 1 it burns hotter

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(ScorchingRay2Card, valRate)
  CARD_PARAMS(valRate)
};

class ScorchingRay3Card : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ScorchingRay3Card)
};

class ScorchingRayMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(ScorchingRayMythic)
};

class UnlimitedBeamCard : public BaseMegaCard {
public:
  float rateDmg = 0, rotateSpeed = 0;  // only for the card sheet

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(UnlimitedBeamCard, rateDmg, rotateSpeed)
  CARD_PARAMS(rateDmg, rotateSpeed)
};

// ---- wings of flame

class WingsOfFlameCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WingsOfFlameCard)
};

class WingsOfFlameSignatureCard : public BaseHeroCard {
public:
  // An addition, so 0 leaves the size alone; a factor such as WingSlash2Card's extraRadius does so
  // at 1.
  float scale = 0;  // added to the phoenix's size

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(WingsOfFlameSignatureCard, scale)
  CARD_PARAMS(scale)
};

class WingsOfFlameAdditionalCard : public BaseAdditionalCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WingsOfFlameAdditionalCard)
};

class WingOfFlameMythic : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(WingOfFlameMythic)
};

// ---- holy flame

class HolyFlameBasicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(HolyFlameBasicCard)
};

// asp is a gap, so a smaller one means faster attacks: with time 4 and asp 0.5 the flame has 4 /
// 0.5 = 8 gaps to strike in.
class HolyFlame2Card : public BaseHeroCard {
public:
  // Of the flame that stays: seconds, metres, damage in blows, seconds between its attacks.
  float time = 0, range = 0, rateDmg = 0, asp = 0;

  void Apply(BaseHeroController& hero, bool isShowEff) override;
  std::string GetDescription() const override;
  FIELDS(HolyFlame2Card, time, range, rateDmg, asp)
  CARD_PARAMS(time, range, rateDmg, asp)
};

class HolyFlameMythicCard : public BaseHeroCard {
public:
  void Apply(BaseHeroController& hero, bool isShowEff) override;
  FIELDS(HolyFlameMythicCard)
};

}  // namespace Varnholt
