/*
 * Holds the list of relics and answers which can still be won, which one a roll brings and what it
 * costs. Setup overwrites the prices, the weights and parts of the cards from a loaded table; a
 * draw then leaves out what RelicDatabase reports at full level.
 */
#include "game/roguelike/relics/relic_card_db.h"

#include "engine/data/json.h"
#include "engine/random/random.h"
#include "game/core/files/file_helper.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

const BaseRelicCard* RelicCardDB::GetCardConfig(int id) const {
  for (const Ref<BaseRelicCard>& card : relicCards)
    if (card->id == id) return card.Get();
  return nullptr;
}

void RelicCardDB::Setup(const ExportGameRelicDbModel& model) {
  rarityWeights = model.weights;
  numCardPerBlock = model.numCardPerBlock;
  DEFAULT_PRICE = model.defaultPrice;
  roolPrices = model.rootPricesPerBlockes;
  for (const Ref<BaseRelicCard>& card : relicCards)
    if (auto row = std::ranges::find(model.relics, card->id, &ExportGameRelicModel::id); row != model.relics.end()) {
      card->cardTitle = row->title;
      card->cardDescription = row->description;
      card->maxLevel = row->maxLevel;
    }
}

std::vector<Ref<BaseRelicCard>> RelicCardDB::GetUniqRelicCard(bool includeFullLevelCard) const {
  const RelicDatabase& owned = *RelicDatabase::Instance();
  std::vector<Ref<BaseRelicCard>> cards;
  for (const Ref<BaseRelicCard>& card : relicCards) {
    // GetCardConfig returns the first card with an id, so a later duplicate is not itself and
    // drops out here.
    if (GetCardConfig(card->id) != card.Get()) continue;
    if (includeFullLevelCard || owned.GetRelicUnlockedLevel(card->id) < card->maxLevel) cards.push_back(card);
  }
  std::ranges::stable_sort(cards, std::greater{}, [&](const Ref<BaseRelicCard>& card) {
    return std::pair(owned.IsRelicUnlocked(card->id), card->rarity);
  });
  return cards;
}

// Takes each card's weight off a random number until it falls below zero. With weights 30 and 70,
// a draw of 45 leaves 15, then -55, so the second card wins. Weights count per card, so more cards
// of one rarity raise its share. If they add up to zero, each card counts as 1.
const BaseRelicCard* RelicCardDB::DrawRelicCard() const {
  const std::vector<Ref<BaseRelicCard>> cards = GetUniqRelicCard(false);
  int total = 0;
  for (const Ref<BaseRelicCard>& card : cards) total += GetCardWeight(card->rarity);
  int left = engineRandom.Below(total > 0 ? total : int(cards.size()));
  for (const Ref<BaseRelicCard>& card : cards)
    if ((left -= total > 0 ? GetCardWeight(card->rarity) : 1) < 0) return card.Get();
  return nullptr;
}

// With 5 rolls to a block, turns 0 to 4 cost the first price and turn 7 the second; with three
// prices, turn 15 falls past the list to DEFAULT_PRICE. A block size of zero puts all turns in the
// first block.
int RelicCardDB::GetRollPrice(int currTurn) const {
  int block = numCardPerBlock > 0 ? currTurn / numCardPerBlock : 0;
  return block >= 0 && block < std::ssize(roolPrices) ? roolPrices[block] : DEFAULT_PRICE;
}

void RelicCardDB::UnlockAllRelicCard() const {
  for (const Ref<BaseRelicCard>& card : relicCards) card->Unlock();
  RelicDatabase::Instance()->SaveData();
}

void RelicCardDB::ExportRelicCard(const std::string& path) const {
  std::vector<RelicCardViewModel> rows;
  for (const Ref<BaseRelicCard>& card : relicCards)
    rows.push_back({card->id, card->rarity, card->maxLevel, card->cardTitle, card->cardDescription});
  FileHelper::SaveFile(ToJson(rows, true), path);
}

}  // namespace Varnholt
