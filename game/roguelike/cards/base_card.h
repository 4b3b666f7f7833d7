/// What every card is, and its three families: for a class of heroes, for one hero, for the whole team.
#pragma once
#include "engine/assets/asset.h"
#include "game/data/tables/skill_configs.h"
#include "game/heroes/classes/hero_classes.h"

namespace Engine {
class Sprite;
}

namespace Varnholt {

class BaseHeroController;

ENUM(SubCardType, BasicSkill, BasicAttackUpgrade, Ultimate, ClassSupport, Consume, Neutral)
ENUM(CardRarity, Common, Rare, Epic, Legendary, Mythic)
ENUM(CardTag, Passive, Ultimate, Ability_Upgrade, Active_Chance, Consume)
ENUM(NeutralCardType, HP, MOVE_SPEED, ATTACK_SPEED, SHIELD, SKILL, CRIT, EVASION, ATTACK, COOLDOWN_REDUCTION,
     BLOCK_RATE, CRIT_RATE)

/// Names the fields that tune a card: those that go into the card sheet.
struct CardParamAttribute {
  std::string_view fieldNames;
};
/// One line in a card's class; it names those of its bases too.
#define CARD_PARAMS(...) \
  CardParamAttribute CardParams() const override { return {#__VA_ARGS__}; }

/// An upgrade that heroes take in battle, or hold from the start of it.
class BaseCard : public Asset {
public:
  std::string slugId;           // its name in reports
  std::string slug;             // its name in tables and saved runs
  std::string rootSkillId;      // the line of cards that it belongs to, if any
  int starStar = 0;             // stars of that line before its first card; -1: it shows none
  Ref<BaseCard> conditionCard;  // must be held before this one is offered
  CardType cardType = CardType::ClassSupportCard;
  SubCardType subCardType = SubCardType::BasicSkill;
  CardRarity cardRarity = CardRarity::Common;        // for the rules
  CardRarity cardRarityVisual = CardRarity::Common;  // for its frame
  CardTag cardTag = CardTag::Passive;
  std::string cardTitle, cardDescription;  // keys of the text table; players read Title and GetDescription
  bool canAppearMultipleTime = false;
  bool isConsumeableCard = false;  // acts once: neither a start card nor a continued run applies it
  AssetId<Sprite> cardIconSprite, cardAdditionalIconSprite;
  int randomWeight = 1;
  float bonusRelicWeightRate = 0;  // written by the offers

  /// Its weight in every draw.
  int ConvertRate() const { return int((bonusRelicWeightRate + 1) * float(randomWeight)); }

  virtual bool CanApply(const BaseHeroController&) const { return false; }
  /// `isShowEff` asks for the floating text of the gain.
  virtual void Apply(BaseHeroController&, bool /*isShowEff*/) {}
  /// What happens once, however many heroes take it.
  virtual void ApplyExtra() {}
  /// To every hero of the squad who can take it, NPCs aside; then the extra. What fails is logged, and the rest goes
  /// on.
  void ApplyToSquad(bool isShowEff);

  // In the player's language.
  std::string Title() const;
  virtual std::string GetDescription() const;
  virtual std::string GetCardTypeName() const { return ""; }

  /// Cards keep their own numbers, whatever the table says.
  virtual void Parse(const GameCardConfig&) {}
  virtual CardParamAttribute CardParams() const { return {}; }
  std::string ParamsJson() const;
  void DumpParamsToJson() const;

protected:
  /// 0.255 reads "25.5".
  static std::string Percent(float share);
  /// The hero as the kit or the class that this card is made for; throws when it is something else.
  template <class Kit, class Hero>
  Kit& As(Hero& hero) const {
    if (auto* kit = dynamic_cast<Kit*>(&hero)) return *kit;
    RefuseHero(hero);
  }
  void LogNothingFor(const BaseHeroController& hero) const;

private:
  [[noreturn]] void RefuseHero(const BaseHeroController& hero) const;

  FIELDS(BaseCard, slugId, slug, rootSkillId, starStar, conditionCard, cardType, subCardType, cardRarity,
         cardRarityVisual, cardTag, cardTitle, cardDescription, canAppearMultipleTime, isConsumeableCard,
         cardIconSprite, cardAdditionalIconSprite, randomWeight, bonusRelicWeightRate)
  METHODS(BaseCard, DumpParamsToJson)
};
using Cards = std::vector<Ref<BaseCard>>;

/// For every hero of one class.
class BaseClassSupportCard : public BaseCard {
public:
  HeroClassType heroClassClassType = HeroClassType::Knight;

  BaseClassSupportCard() { subCardType = SubCardType::ClassSupport; }
  bool CanApply(const BaseHeroController& hero) const override;
  void Apply(BaseHeroController& hero, bool) override { LogNothingFor(hero); }
  std::string GetCardTypeName() const override;
  FIELDS(BaseClassSupportCard, heroClassClassType)
};

/// Changes the kit of one hero.
class BaseHeroCard : public BaseCard {
public:
  int heroId = 0;
  int heroSkllId = 0;                               // from 0: the skill whose chance the card's face shows
  std::vector<Ref<BaseHeroCard>> listPreviousCard;  // of its line
  float additionalMythicCooldown = 0;               // seconds
  float customMythicDmgRate = 0;                    // a factor; 0 leaves the damage

  BaseHeroCard() { cardType = CardType::HeroCard; }
  bool CanApply(const BaseHeroController& hero) const override;
  void Apply(BaseHeroController& hero, bool) override { LogNothingFor(hero); }
  std::string GetCardTypeName() const override;
  /// Those that the player skipped; they count as chosen from then on.
  void ApplyAllPreviousCard(BaseHeroController& hero);
  FIELDS(BaseHeroCard, heroId, heroSkllId, listPreviousCard, additionalMythicCooldown, customMythicDmgRate)
};

/// For every hero who lives, or for the squad as a whole.
class BaseNeutralCard : public BaseCard {
public:
  NeutralCardType neutralCardType = NeutralCardType::HP;
  AssetId<Node> vfx;  // small: it is loaded when it first shows

  BaseNeutralCard() { cardType = CardType::NeutralSupportCard, subCardType = SubCardType::Neutral; }
  bool CanApply(const BaseHeroController& hero) const override;
  void Apply(BaseHeroController& hero, bool) override { LogNothingFor(hero); }
  std::string GetCardTypeName() const override;
  void SpawnVFX(const Node& target) const;
  FIELDS(BaseNeutralCard, neutralCardType, vfx)
};

}  // namespace Varnholt
