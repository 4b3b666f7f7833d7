#include "game/roguelike/cards/roguelike_random_rule.h"

#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

std::vector<Ref<BaseCard>> RoguelikeRandomRule::GetCardData(const std::vector<std::string>& slugs) {
  std::vector<Ref<BaseCard>> cards;
  if (!Exists()) return cards;
  for (const std::string& slug : slugs)
    if (BaseCard* card = Instance()->cardDb->GetCard(slug)) cards.push_back(card);
  return cards;
}

void RoguelikeRandomRule::LoadHeroStartCard(BaseCard& card) {
  if (!Exists() || card.subCardType == SubCardType::Consume || card.subCardType == SubCardType::Neutral) return;
  RoguelikeRandomRule& rule = *Instance();
  rule.startedCards.push_back(&card);
  if (card.rootSkillId.empty()) return;
  int star = rule.GetSkillStar(card.rootSkillId, card.starStar);
  rule.dictUnlockedSkillsStar[card.rootSkillId] = star + 1;
}

bool RoguelikeRandomRule::HasChooseCard(const BaseCard& card) const {
  return std::ranges::any_of(startedCards, [&](const Ref<BaseCard>& held) { return held.Get() == &card; });
}

}  // namespace Varnholt
