#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

// As the configuration tables give them.
struct GameTowerDefenderRoundDto : UpperCaseRecord {
  int round = 0;
  std::string name, mapName;
  int timeAutoNextRound = 0, timeWarning = 0;
  bool isSaveRound = false;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(GameTowerDefenderRoundDto, round, name, mapName, timeAutoNextRound, timeWarning, isSaveRound, winRewards,
         loseRewards)
};
struct GameTowerDefenderUpgradeConfigDto : UpperCaseRecord {
  int level = 0, hp = 0, gold = 0, wood = 0;
  FIELDS(GameTowerDefenderUpgradeConfigDto, level, hp, gold, wood)
};
/// The table "tower_defender".
struct DefenderConfigDto {
  std::vector<GameTowerDefenderRoundDto> towerRounds;
  std::vector<GameTowerDefenderUpgradeConfigDto> towerUpgrades;
  FIELDS(DefenderConfigDto, towerRounds, towerUpgrades)
};

struct DefenderRoundData {
  int round = 0;
  std::string name, mapName;
  int timeAutoNextRound = 0, timeWarning = 0;
  bool isSaveRound = false;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(DefenderRoundData, round, name, mapName, timeAutoNextRound, timeWarning, isSaveRound, winRewards, loseRewards)
};

/// The rounds of the crystal defence, played several at a time.
class DefenderData : public Asset {
public:
  int countLeveToSave = 5;  // rounds in one game
  std::vector<DefenderRoundData> defenderRoundDatas;
  void Parse(const std::vector<GameTowerDefenderRoundDto>& dtos);
  /// For developers: writes "DefenderData.json" into the data folder.
  void Dumps() const;
  FIELDS(DefenderData, countLeveToSave, defenderRoundDatas)
  METHODS(DefenderData, Dumps)
};

struct DefenderTowerLevel {
  int level = 0, hp = 0;
  std::vector<GameResource> resourceUpdate;  // the price of reaching it
  FIELDS(DefenderTowerLevel, level, hp, resourceUpdate)
};
/// What is defended, by its level.
class DataDefenderTower : public Asset {
public:
  std::vector<DefenderTowerLevel> dataTowerLevel;
  void Parse(const std::vector<GameTowerDefenderUpgradeConfigDto>& dtos);
  /// For developers: writes "DefenderTower.json" into the data folder.
  void Dumps() const;
  FIELDS(DataDefenderTower, dataTowerLevel)
  METHODS(DataDefenderTower, Dumps)
};

}  // namespace Varnholt
