/*
 * Fills a small tile from a card: its art, a border colour looked up by rarity, and a row of
 * stars. SetData goes through ShowCard, which ends in LoadStar.
 */
#include "game/battle/offer/learned_skill_button.h"

#include "engine/ui/image_view.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

void LearnedSkillButton::SetData(const BaseCard& card) {
  node->SetActive(true);
  ShowCard(card, card.cardRarityVisual);
}

void LearnedSkillButton::ShowCard(const BaseCard& card, CardRarity rarity) {
  BeginCard();
  ShowArt(imgIcon, card);
  borderImg->SetColor(borderColor.at(size_t(rarity)));
  LoadStar(card.rootSkillId, card.starStar);
}

void LearnedSkillButton::LoadStar(const std::string& rootSkillId, int startStar) {
  const int stars =
      RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance()->GetSkillStar(rootSkillId, startStar) : startStar;
  // A count of -1 hides the whole group. With 2 stars, the first two images show and the others
  // are switched off.
  starGroup->SetActive(stars != -1);
  for (int i = 0; i < int(imgStars.size()); ++i) imgStars[size_t(i)]->node->SetActive(i < stars);
}

}  // namespace Varnholt
