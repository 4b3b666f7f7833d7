// Which cards the squad holds.
#include "game/roguelike/cards/roguelike_random_rule.h"

#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

void RoguelikeRandomRule::ClearPool() {
  unlockedCards.clear();
  cardsOfRun.clear();
}

// The log of the run is written here and not in BringCard: cards that come along with a mythic one
// are brought again when the run continues, and would come twice if they were logged too.
void RoguelikeRandomRule::ChooseCard(BaseCard& card) {
  BringCard(card);
  cardsOfRun.push_back(&card);
}

void RoguelikeRandomRule::BringCard(BaseCard& card) {
  unlockedCards.push_back(&card);
  AddCardToList(card);
  AddStar(card);
}

void RoguelikeRandomRule::LoadHeroStartCard(BaseCard& card) {
  // Consumable and neutral cards are never recorded as starters, so they get no star and
  // HasChooseCard doesn't find them through this path.
  if (!Exists() || card.subCardType == SubCardType::Consume || card.subCardType == SubCardType::Neutral) return;
  RoguelikeRandomRule& rule = *Instance();
  rule.startedCards.push_back(&card);
  rule.AddCardToList(card);
  rule.AddStar(card);
}

void RoguelikeRandomRule::WinCard(BaseCard& card) {
  LoadHeroStartCard(card);
  // Logged even when the call above turned the card away, so a neutral card won on the way is
  // still part of the run.
  if (Exists()) Instance()->cardsOfRun.push_back(&card);
}

void RoguelikeRandomRule::AddCardToList(BaseCard& card) {
  // Keeps the first card of each line: a later one with the same rootSkillId isn't added.
  const auto file = [&](Cards& list) {
    if (std::ranges::none_of(list, [&](const Ref<BaseCard>& held) { return held->rootSkillId == card.rootSkillId; }))
      list.push_back(&card);
  };
  // Team cards go to the team's list only and never reach the heroes' slots.
  if (card.cardType == CardType::NeutralSupportCard) return file(listUnlockedSkillNt);
  const auto heroes = BattleController::ListHeroesNoNPC();
  // The smaller count guards both arrays: two heroes fill slots 0 and 1, a fourth hero is ignored.
  // A card that several heroes can take is filed for each of them.
  for (size_t slot = 0; slot < std::min(heroes.size(), squadSlots); ++slot)
    if (card.CanApply(*heroes[slot])) file(listUnlockedHeroSkills[slot]);
}

void RoguelikeRandomRule::AddStar(const BaseCard& card) {
  if (card.rootSkillId.empty()) return;
  // A line not seen before counts from the card's own starStar: from 0 its first card makes 1
  // star, the next makes 2.
  const int star = GetSkillStar(card.rootSkillId, card.starStar);
  dictUnlockedSkillsStar[card.rootSkillId] = star + 1;
}

bool RoguelikeRandomRule::HasChooseCard(const BaseCard& card) const {
  // Compares addresses, not slugs, so a copy of a held card counts as not held.
  const auto isIt = [&](const Ref<BaseCard>& held) { return held.Get() == &card; };
  return std::ranges::any_of(unlockedCards, isIt) || std::ranges::any_of(startedCards, isIt);
}

bool RoguelikeRandomRule::HasUnlockSkill(const std::string& rootSkillId) const {
  return dictUnlockedSkillsStar.Find(rootSkillId) != nullptr;
}

int RoguelikeRandomRule::GetSkillStar(const std::string& rootSkillId, int startStar) const {
  return dictUnlockedSkillsStar.Get(rootSkillId, startStar);
}

// ---- cards by their slugs

BaseCard* RoguelikeRandomRule::GetCardData(const std::string& slug) {
  return Exists() ? Instance()->cardDb->GetCard(slug) : nullptr;
}

Cards RoguelikeRandomRule::GetCardData(const std::vector<std::string>& slugs) {
  Cards cards;
  for (const std::string& slug : slugs)
    if (BaseCard* card = GetCardData(slug)) cards.push_back(card);
  return cards;
}

void RoguelikeRandomRule::ParseCards(const std::vector<GameCardConfig>& cardConfigs) {
  const CardDB& db = *cardDb;
  // Takes the lists by address, so the cards in the database itself are updated. A card whose slug
  // has no config keeps its values.
  for (const Cards* cards : {&db.neutralCards, &db.consumeableCards, &db.classSupportCards, &db.HeroCards()})
    for (const Ref<BaseCard>& card : *cards)
      if (auto config = std::ranges::find(cardConfigs, card->slug, &GameCardConfig::slug); config != cardConfigs.end())
        card->Parse(*config);
}

// ---- for developers

void RoguelikeRandomRule::GetAllHeroCards(int customNumCard) {
  int taken = 0;
  for (const Ref<BaseCard>& card : cardDb->GetAllCardsAvailableForTeam(BattleController::ListHeroesAll(), true)) {
    if (HasChooseCard(*card)) continue;
    // Held cards were skipped before the count. With 2 the third new card ends the loop; -1 never
    // equals the count, so all are taken.
    if (taken++ == customNumCard) return;
    unlockedCards.push_back(card);
    for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
      if (card->CanApply(*hero)) card->Apply(*hero, true);
    card->ApplyExtra();
  }
}

void RoguelikeRandomRule::ApplyLastDebugCard() {
  if (cardsBug.empty()) return;
  // Holds its own reference, because pop_back destroys the one in the list.
  const Ref<BaseCard> card = cardsBug.back();
  cardsBug.pop_back();
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (card->CanApply(*hero)) card->Apply(*hero, true);
  unlockedCards.push_back(card);
}

}  // namespace Varnholt
