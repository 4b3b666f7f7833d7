/// Chapters of the campaign and their stages, as the configuration tables give them.
#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

ENUM(CampaignMapType, Explorer, Survival, Defender, Boss, Dungeon, Bonus, Camp, Escort)

struct GamePVERoundDto : UpperCaseRecord {
  int round = 0;
  std::string name;
  CampaignMapType mapType = CampaignMapType::Explorer;
  std::string mapName;
  int survivalTime = 0;  // seconds
  std::vector<std::string> featureEnables;
  std::vector<GameResource> firstWinRewards, winRewards, loseRewards;
  FIELDS(GamePVERoundDto, round, name, mapType, mapName, survivalTime, featureEnables, firstWinRewards, winRewards,
         loseRewards)
};
struct GameRpgRouteDto : UpperCaseRecord {
  int route = 0;
  std::string name;
  std::vector<GamePVERoundDto> rounds;
  FIELDS(GameRpgRouteDto, route, name, rounds)
};
struct GamePVELevelDto : UpperCaseRecord {
  int level = 0;
  bool replayable = false;
  std::string name;
  FIELDS(GamePVELevelDto, level, replayable, name)
};
/// A chapter; of its routes only the lowest is played.
struct GameRPGLevelDto : GamePVELevelDto {
  std::vector<GameRpgRouteDto> routes;
  int themeId = 1;  // of its island on the chapter map
  FIELDS(GameRPGLevelDto, routes, themeId)
};

struct GameTowerRoundDto : UpperCaseRecord {
  int round = 0;
  std::string name;
  FIELDS(GameTowerRoundDto, round, name)
};
struct GameTowerLevelDto : GamePVELevelDto {
  std::vector<GameResource> winRewards, loseRewards;
  std::vector<GameTowerRoundDto> rounds;
  FIELDS(GameTowerLevelDto, winRewards, loseRewards, rounds)
};

/// How a boss enters.
class BossSpawnTimeConfig : public Asset {
public:
  Ref<Node> entranceVFX;
  float timeSpawnAfterVFX = 1.3f, delayStartSpawnBoss = 4;  // seconds
  FIELDS(BossSpawnTimeConfig, entranceVFX, timeSpawnAfterVFX, delayStartSpawnBoss)
};

}  // namespace Varnholt
