/// The levels of the boss tower and of the two resource rushes.
#pragma once
#include "game/pve/campaign_data.h"

namespace Varnholt {

/// One level of a mode, as the configuration tables give it.
struct GameModeConfigDto : UpperCaseRecord {
  int level = 0;
  std::string name;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(GameModeConfigDto, level, name, winRewards, loseRewards)
};

struct TowerLevel {
  int level = 0;
  std::string name;
  PVELevelData levelData;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(TowerLevel, level, name, levelData, winRewards, loseRewards)
};
class TowerData : public Asset {
public:
  std::vector<TowerLevel> towerLevelData;
  FIELDS(TowerData, towerLevelData)
};

class FarmCoinData : public Asset {
public:
  std::vector<GameModeConfigDto> levelData;
  FIELDS(FarmCoinData, levelData)
};
class FarmSoulData : public Asset {
public:
  std::vector<GameModeConfigDto> levelData;
  FIELDS(FarmSoulData, levelData)
};

}  // namespace Varnholt
