/// The levels of the boss tower and of the two resource rushes.
#pragma once
#include "engine/assets/text_asset.h"
#include "engine/scenes/node.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

/// One level of a mode, as the configuration tables give it.
struct GameModeConfigDto : UpperCaseRecord {
  int level = 0;
  std::string name;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(GameModeConfigDto, level, name, winRewards, loseRewards)
};

/// The table "game_mode".
struct AllGameModeConfigDto : UpperCaseRecord {
  std::vector<GameModeConfigDto> bossTowerModes, soulModes, coinModes;
  FIELDS(AllGameModeConfigDto, bossTowerModes, soulModes, coinModes)
};

/// A round of the boss tower, for servers that number them; the game takes the levels above.
struct GameBossTowerRoundDto : UpperCaseRecord {
  int round = 0;
  std::string name, mapName;
  bool isSaveRound = false;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(GameBossTowerRoundDto, round, name, mapName, isSaveRound, winRewards, loseRewards)
};

struct TowerDataRound : DataRound {
  AssetId<TextAsset> bossConfig;  // its phases and stats
  float customScale = 1;
  AssetId<Node> bossAsset;
  FIELDS(TowerDataRound, bossConfig, customScale, bossAsset)
};
struct TowerLevelData {
  std::vector<TowerDataRound> listRound;
  FIELDS(TowerLevelData, listRound)
};
struct TowerLevel {
  int level = 0;
  std::string name;
  TowerLevelData levelData;
  std::vector<GameResource> winRewards, loseRewards;
  FIELDS(TowerLevel, level, name, levelData, winRewards, loseRewards)
};
class TowerData : public Asset {
public:
  std::vector<TowerLevel> towerLevelData;
  /// Names and rewards; rounds and bosses stay as designed. Levels that the design lacks go through it again.
  void ParseData(const std::vector<GameModeConfigDto>& data);
  /// Levels count from 1, here and below; one that isn't there pays nothing.
  std::vector<GameResource> GetRewards(int level) const;
  FIELDS(TowerData, towerLevelData)

private:
  std::optional<size_t> designed;  // so many levels it had before the first table came
};

class FarmCoinData : public Asset {
public:
  std::vector<GameModeConfigDto> levelData;
  void ParseData(std::vector<GameModeConfigDto> data) { levelData = std::move(data); }
  std::vector<GameResource> GetRewards(int level) const;
  FIELDS(FarmCoinData, levelData)
};
class FarmSoulData : public Asset {
public:
  std::vector<GameModeConfigDto> levelData;
  void ParseData(std::vector<GameModeConfigDto> data) { levelData = std::move(data); }
  std::vector<GameResource> GetRewards(int level) const;
  FIELDS(FarmSoulData, levelData)
};

}  // namespace Varnholt
