/// What the configuration tables say of items and gacha boxes.
#pragma once
#include "game/data/game_resource.h"

namespace Varnholt {

struct GameAssetAnalyticDto : UpperCaseRecord {
  ItemCategory itemCategory = ItemCategory::Currency;
  int iId = 0;
  std::string name, analyticDescription = "PlaceHolder", iconName, analyticName;
  GameRarity analyticRarity = GameRarity::Common;
  bool gachable = false;
  FIELDS(GameAssetAnalyticDto, itemCategory, iId, name, analyticDescription, iconName, analyticName, analyticRarity,
         gachable)
};

/// Rates in percent.
struct GameGachaRateDto : UpperCaseRecord {
  int id = 0;
  float commonRate = 0, rareRate = 0, epicRate = 0, legendaryRate = 0;
  std::string guaranteeDescription, description;
  std::optional<GameRarity> guaranteeRarity;
  int guaranteeCount = 0;  // draws that bring the guaranteed rarity
  FIELDS(GameGachaRateDto, id, commonRate, rareRate, epicRate, legendaryRate, guaranteeDescription, description,
         guaranteeRarity, guaranteeCount)
};

}  // namespace Varnholt
