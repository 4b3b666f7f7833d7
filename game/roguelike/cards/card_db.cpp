/*
 * Gathers the upgrade cards held in the lists of one asset and answers which of them belong to a
 * slug, a class, a hero or a squad. The lists of the single heroes are merged into heroCards on
 * first use, and the queries about heroes read that merged list. Queries that narrow a list work
 * on a copy, so the asset's own lists stay whole. Squad queries pass over heroes that GetsCards
 * turns away and collect the rest hero by hero.
 */
#include "game/roguelike/cards/card_db.h"

#include "engine/data/json.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"

namespace Varnholt {

/// Each card once, where it first stands.
static Cards UnionOf(std::initializer_list<const Cards*> lists) {
  Cards all;
  // Sameness goes by the card's address, not its slug: one asset named in two lists comes out
  // once, while two assets with equal slugs both stay.
  Set<const BaseCard*> seen;
  for (const Cards* list : lists)
    for (const Ref<BaseCard>& card : *list)
      if (card && seen.Add(card.Get())) all.push_back(card);
  return all;
}

// `more` must be another list than `cards`, since a vector can't insert a range of its own
// elements.
static void AppendCards(Cards& cards, const Cards& more) { cards.insert(cards.end(), more.begin(), more.end()); }

static bool GetsCards(const Ref<BaseHeroController>& hero) { return hero && !hero->IsDead() && !hero->isNPC; }

const Cards& CardDB::HeroCards() const {
  // Emptiness is the sign that nothing is gathered yet. Once filled, the list doesn't follow later
  // changes to the seven hero lists; if all seven are empty, the merge runs again on the next
  // call.
  if (heroCards.empty())
    heroCards = UnionOf(
        {&arthurCards, &lunarCards, &arielCards, &icebearCards, &bladeDancerCards, &gunMasterCards, &teslaCards});
  return heroCards;
}

Cards CardDB::HeroUpgradeCards() const { return UnionOf({&HeroCards(), &heroLimitBreakCards}); }

Cards CardDB::GetAllCards() const {
  return UnionOf({&classSupportCards, &HeroCards(), &neutralCards, &consumeableCards, &heroLimitBreakCards});
}

BaseCard* CardDB::GetCard(std::string_view slug) const {
  // UnionOf has dropped empty entries, so `card` needs no null test. The list is a temporary, but
  // the database's own lists still hold the card whose pointer goes out.
  for (const Ref<BaseCard>& card : GetAllCards())
    if (card->slug == slug) return card.Get();
  return nullptr;
}

BaseCard* CardDB::GetClassSupportCard(HeroClassType heroClassClass) const {
  // The cast gives null for an empty entry or another kind of card, which skips it. The first card
  // of the class wins.
  for (const Ref<BaseCard>& card : classSupportCards)
    if (auto* support = dynamic_cast<BaseClassSupportCard*>(card.Get()))
      if (support->heroClassClassType == heroClassClass) return support;
  return nullptr;
}

Cards CardDB::GetHeroSupportCard(int heroId) const {
  Cards cards;
  for (const Ref<BaseCard>& card : HeroCards())
    if (auto* own = dynamic_cast<BaseHeroCard*>(card.Get()); own && own->heroId == heroId) cards.push_back(card);
  return cards;
}

Cards CardDB::GetHeroMythicCard(int heroId) const {
  Cards cards = GetHeroSupportCard(heroId);
  // Both conditions must hold to stay: a mythic card of subtype Ultimate goes, and so does a
  // BasicSkill card of another rarity.
  std::erase_if(cards, [](const Ref<BaseCard>& card) {
    return card->cardRarity != CardRarity::Mythic || card->subCardType != SubCardType::BasicSkill;
  });
  return cards;
}

Cards CardDB::GetNeutralCards() const {
  // The limits are asked once, before the filtering, so the whole list is judged by the same state
  // of the battle.
  const struct {
    NeutralCardType type;
    bool isReached;
    const char* name;
  } caps[] = {{NeutralCardType::MOVE_SPEED, BattleController::HasReachMaxBuffSpeed(), "move speed"},
              {NeutralCardType::ATTACK_SPEED, BattleController::HasReachMaxBuffAtkSpeed(), "attack speed"},
              {NeutralCardType::CRIT, BattleController::HasReachMaxCritDmgStack(), "crit"}};
  Cards cards = neutralCards;
  for (const auto& cap : caps)
    std::erase_if(cards, [&](const Ref<BaseCard>& card) {
      auto* neutral = dynamic_cast<BaseNeutralCard*>(card.Get());
      const bool isUseless = cap.isReached && neutral && neutral->neutralCardType == cap.type;
      if (isUseless) Log(std::string("Can't add ") + cap.name + " card");
      return isUseless;
    });
  return cards;
}

BaseHeroLevelUpAbility* CardDB::GetHeroLevelUpAbilities(int heroId) const {
  for (const Ref<BaseHeroLevelUpAbility>& ability : heroLevelUpAbilities)
    if (ability->heroId == heroId) return ability.Get();
  return nullptr;
}

Cards CardDB::GetAllCardsAvailableForTeam(const Squad& heroes, bool includeConsumeAndNeutralCard) const {
  Cards cards;
  Set<HeroClassType> seen;
  for (const Ref<BaseHeroController>& hero : heroes) {
    if (!GetsCards(hero)) continue;
    AppendCards(cards, GetHeroSupportCard(hero->id));
    if (!includeConsumeAndNeutralCard) continue;
    // A type is marked as seen only when it has a card. Two heroes who share a class thus bring
    // one support card between them.
    for (HeroClassType type : hero->heroClassTypes)
      if (BaseCard* support = GetClassSupportCard(type); support && seen.Add(type)) cards.push_back(support);
  }
  AppendCards(cards, GetNeutralCards());
  return cards;
}

Cards CardDB::GetAllMythicCardAvailableForteam(const Squad& heroes) const {
  Cards cards;
  for (const Ref<BaseHeroController>& hero : heroes)
    if (GetsCards(hero)) AppendCards(cards, GetHeroMythicCard(hero->id));
  return cards;
}

std::vector<CardExportRecord> CardDB::FetchAllCards() const {
  std::vector<CardExportRecord> sheet;
  // Cards found only in heroLimitBreakCards get no row, and `id` keeps its 0 in each row.
  for (const Ref<BaseCard>& card : UnionOf({&classSupportCards, &neutralCards, &HeroCards(), &consumeableCards})) {
    CardExportRecord& row = sheet.emplace_back();
    row.slug = card->slug;
    row.name = card->key;
    row.description = card->GetDescription();
    row.cardType = card->cardType;
    row.cardParam = card->ParamsJson();
  }
  Log(ToJson(sheet, true));
  return sheet;
}

}  // namespace Varnholt
