/// Prepared players: tests/content/players/NAME.yaml. Heroes, gear and relics go by their English names in the tables.
///
///   name: Ada                                   # and with it an island, laid out as that of an islander
///   island: Widow Thistle
///   chapter: 5                                  # as the home screen counts
///   heroes: { Arthur: 12, Lunar: { level: 25, star: 2 } }          # the first three are the team
///   gear: [Militia Cap, { name: Frost Spear, level: 8, merged: Epic1, wornBy: Arthur }]
///   bag: 300                                    # so much more gear, of every model and rarity, half of it unused
///   relics: { Phoenix Egg: 1 }
///   wallet: { Coin: 5000, Gem: 300 }            # stamina is full unless it stands here
#pragma once
#include "engine/assets/asset.h"
#include "game/data/currency_type.h"
#include "game/data/shared_types.h"

namespace Varnholt {

struct PreparedHero {
  int level = 1, star = 1;
  FIELDS(PreparedHero, level, star)
};

struct PreparedGear {
  std::string name;
  int level = 1;
  GearMergeRarity merged = GearMergeRarity::None;  // as it was found
  std::string wornBy;
  FIELDS(PreparedGear, name, level, merged, wornBy)
};

/// What it leaves out is as a new player has it.
class PreparedPlayer : public Asset {
public:
  std::string name, island;
  int chapter = 1;
  Map<std::string, PreparedHero> heroes;
  std::vector<PreparedGear> gear;
  int bag = 0;
  Map<std::string, int> relics;
  Map<CurrencyType, int> wallet;
  FIELDS(PreparedPlayer, name, island, chapter, heroes, gear, bag, relics, wallet)
};
ASSET_FOLDER(players, PreparedPlayer)

}  // namespace Varnholt
