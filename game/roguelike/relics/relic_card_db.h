/// All relics there are, and what a roll for one costs.
#pragma once
#include "game/roguelike/relics/relic_cards.h"

namespace Varnholt {

struct ExportGameRelicModel : UpperCaseRecord {
  int id = 0;
  GameRarity gameRarity = GameRarity::Common;
  int maxLevel = 0;
  std::string title, description;
  FIELDS(ExportGameRelicModel, id, gameRarity, maxLevel, title, description)
};
/// The table "game_relic_config".
struct ExportGameRelicDbModel : UpperCaseRecord {
  std::vector<int> rootPricesPerBlockes;
  int numCardPerBlock = 0, defaultPrice = 0;
  Map<GameRarity, int> weights;
  std::vector<ExportGameRelicModel> relics;
  FIELDS(ExportGameRelicDbModel, rootPricesPerBlockes, numCardPerBlock, defaultPrice, weights, relics)
};

/// A relic as it is exported for whoever writes the table.
struct RelicCardViewModel {
  int id = 0;
  GameRarity rarity = GameRarity::Common;
  int maxLevel = 1;
  std::string cardTitle, cardDescription;
  FIELDS(RelicCardViewModel, id, rarity, maxLevel, cardTitle, cardDescription)
};

class RelicCardDB : public Asset {
public:
  std::vector<Ref<BaseRelicCard>> relicCards;
  // Those that a battle shows when they act.
  Ref<RevivalHero> relicRevivalHero;
  Ref<BonusLevelCampaignCard> bonusLevelCampaignCard;
  Ref<BonusLevelDefenderMode> bonusLevelDefenderMode;
  Ref<BonusLevelBossTowerMode> bonusLevelTowerMode;
  Map<GameRarity, int> rarityWeights;
  int numCardPerBlock = 5;
  int DEFAULT_PRICE = 100;      // after the last block
  std::vector<int> roolPrices;  // of each block of rolls, in coins

  /// Relics that have no card here are left out; cards without a row stay as they are.
  void Setup(const ExportGameRelicDbModel& model);
  /// None when there is none.
  const BaseRelicCard* GetCardConfig(int id) const;
  /// The player's own first, and among equals the rarest.
  std::vector<Ref<BaseRelicCard>> GetUniqRelicCard(bool includeFullLevelCard) const;
  int GetCardWeight(GameRarity rarity) const { return rarityWeights.Get(rarity); }
  /// By weight, among those that can still rise; evenly where none of them weighs anything. None when there is none.
  const BaseRelicCard* DrawRelicCard() const;
  /// Of the roll that follows so many.
  int GetRollPrice(int currTurn) const;

  // For developers.
  void UnlockAllRelicCard() const;
  void ExportRelicCard(const std::string& path) const;

private:
  FIELDS(RelicCardDB, relicCards, relicRevivalHero, bonusLevelCampaignCard, bonusLevelDefenderMode, bonusLevelTowerMode,
         rarityWeights, numCardPerBlock, DEFAULT_PRICE, roolPrices)
};

}  // namespace Varnholt
