#include "game/roguelike/relics/relic_card_db.h"

#include "game/core/texts/localization_manager.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

std::string BaseRelicCard::Title() const { return Localized(Format("RELIC_{0}", {id})); }
std::string BaseRelicCard::Description() const { return Localized(Format("RELIC_{0}_NOTE", {id})); }

void RevivalHero::OnVisit(RelicRootData& relicRootData, int) const {
  relicRootData.revivalFirstHeroDie = true;
  relicRootData.revivalFirstHeroHPRate = revivalHPRate;
}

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

}  // namespace Varnholt
