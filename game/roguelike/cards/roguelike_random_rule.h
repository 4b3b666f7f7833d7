#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseCard;
class CardDB;

/// Knows the cards that the squad holds in this battle. Where it is missing there are no cards.
class RoguelikeRandomRule : public Singleton<RoguelikeRandomRule> {
public:
  Ref<CardDB> cardDb;

  /// Slugs without a card are skipped.
  static std::vector<Ref<BaseCard>> GetCardData(const std::vector<std::string>& slugs);
  /// A hero holds it from the start, as if it had been chosen.
  static void LoadHeroStartCard(BaseCard& card);

  bool HasChooseCard(const BaseCard& card) const;
  int GetSkillStar(const std::string& rootSkillId, int startStar) const {
    return dictUnlockedSkillsStar.Get(rootSkillId, startStar);
  }

private:
  FIELDS(RoguelikeRandomRule, cardDb)

  std::vector<Ref<BaseCard>> startedCards;
  Map<std::string, int> dictUnlockedSkillsStar;
};

}  // namespace Varnholt
