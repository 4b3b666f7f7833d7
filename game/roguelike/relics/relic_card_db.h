/// All relics there are, and what a roll for one costs.
#pragma once
#include "engine/assets/asset.h"
#include "engine/graphics/textures/texture.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct RelicRootData;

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

class BaseRelicCard : public Asset {
public:
  int id = 0;
  GameRarity rarity = GameRarity::Common;
  int maxLevel = 1;
  std::string cardTitle, cardDescription;  // as the table has them; players read Title and Description
  Ref<Sprite> cardIconSprite;

  std::string Title() const;
  std::string Description() const;

  /// Writes what it gives at that level.
  virtual void OnVisit(RelicRootData&, int /*level*/) const {}
  FIELDS(BaseRelicCard, id, rarity, maxLevel, cardTitle, cardDescription, cardIconSprite)
};

/// The first hero who falls in a battle gets up again.
class RevivalHero : public BaseRelicCard {
public:
  void OnVisit(RelicRootData& relicRootData, int level) const override;

private:
  float revivalHPRate = 0;
  FIELDS(RevivalHero, revivalHPRate)
};

class RelicCardDB : public Asset {
public:
  std::vector<Ref<BaseRelicCard>> relicCards;
  Ref<RevivalHero> relicRevivalHero;
  Map<GameRarity, int> rarityWeights;
  int numCardPerBlock = 5;
  int DEFAULT_PRICE = 100;      // after the last block
  std::vector<int> roolPrices;  // of each block of rolls, in coins

  /// Relics that have no card here are left out.
  void Setup(const ExportGameRelicDbModel& model);
  /// None when there is none.
  const BaseRelicCard* GetCardConfig(int id) const;
  FIELDS(RelicCardDB, relicCards, relicRevivalHero, rarityWeights, numCardPerBlock, DEFAULT_PRICE, roolPrices)
};

}  // namespace Varnholt
