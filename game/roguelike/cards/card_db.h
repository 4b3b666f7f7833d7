#pragma once
#include "game/roguelike/cards/base_card.h"

namespace Varnholt {

class BaseHeroLevelUpAbility;

/// A row of the card sheet.
struct CardExportRecord : UpperCaseRecord {
  int id = 0;
  std::string slug, name, description;
  CardType cardType = CardType::ClassSupportCard;
  std::string cardParam;  // a JSON object
  FIELDS(CardExportRecord, id, slug, name, description, cardType, cardParam)
};

/// All cards there are. Whoever asks for a single one gets none when there is none.
class CardDB : public Asset {
public:
  using Squad = std::vector<Ref<BaseHeroController>>;

  Cards classSupportCards;  // one for each class
  Cards arthurCards, lunarCards, arielCards, icebearCards, bladeDancerCards, gunMasterCards, teslaCards;
  Cards neutralCards, consumeableCards;
  Cards heroLimitBreakCards;  // that only limit breaks grant
  std::vector<Ref<BaseHeroLevelUpAbility>> heroLevelUpAbilities;

  /// Of all heroes; gathered once.
  const Cards& HeroCards() const;
  /// With those of limit breaks.
  Cards HeroUpgradeCards() const;
  Cards GetAllCards() const;
  BaseCard* GetCard(std::string_view slug) const;

  const Cards& GetClassSupportCard() const { return classSupportCards; }
  BaseCard* GetClassSupportCard(HeroClassType heroClassClass) const;
  Cards GetHeroSupportCard(int heroId) const;
  /// Of its three skills, not of its ultimate.
  Cards GetHeroMythicCard(int heroId) const;
  /// Without those whose buff the squad has in full.
  Cards GetNeutralCards() const;
  const Cards& GetConsumableCards() const { return consumeableCards; }
  BaseHeroLevelUpAbility* GetHeroLevelUpAbilities(int heroId) const;

  // The dead and NPCs don't count.
  /// The flag adds the cards of their classes; neutral cards come either way, consumable ones never.
  Cards GetAllCardsAvailableForTeam(const Squad& heroes, bool includeConsumeAndNeutralCard) const;
  Cards GetAllMythicCardAvailableForteam(const Squad& heroes) const;

  /// The card sheet, which also goes to the log.
  std::vector<CardExportRecord> FetchAllCards() const;

private:
  mutable Cards heroCards;
  FIELDS(CardDB, classSupportCards, arthurCards, lunarCards, arielCards, icebearCards, bladeDancerCards, gunMasterCards,
         teslaCards, neutralCards, consumeableCards, heroLimitBreakCards, heroLevelUpAbilities)
};

/// A handful of cards, picked by a designer.
class CustomCardPool : public Asset {
public:
  Cards poolCard;
  FIELDS(CustomCardPool, poolCard)
};

}  // namespace Varnholt
