/*
 * Copies the exported relic table into the card database: the general numbers first, then the
 * texts and top level of each card.
 */
#include "game/roguelike/relic_card_db.h"

namespace Varnholt {

void RelicCardDB::Setup(const ExportGameRelicDbModel& model) {
  rarityWeights = model.weights;
  numCardPerBlock = model.numCardPerBlock;
  DEFAULT_PRICE = model.defaultPrice;
  roolPrices = model.rootPricesPerBlockes;
  // Rows find their card by id. A card without a row keeps what it had, a row without a card is
  // ignored, and of two rows with one id the first counts.
  for (const Ref<BaseRelicCard>& card : relicCards)
    if (auto row = std::ranges::find(model.relics, card->id, &ExportGameRelicModel::id); row != model.relics.end()) {
      card->cardTitle = row->title;
      card->cardDescription = row->description;
      card->maxLevel = row->maxLevel;
    }
}

}  // namespace Varnholt
