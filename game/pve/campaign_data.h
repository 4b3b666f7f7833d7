#pragma once
#include "game/data/profile/rpg_index.h"
#include "game/data/tables/level_configs.h"

namespace Varnholt {

struct DataRound {
  std::string name;
  bool isLastRound = false;
  CampaignMapType mapType = CampaignMapType::Explorer;
  std::string mapName;
  int matchTime = 0;  // seconds of a survival stage
  std::vector<GameResource> winRewards, loseRewards, firstWinRewards;
  FIELDS(DataRound, name, isLastRound, mapType, mapName, matchTime, winRewards, loseRewards, firstWinRewards)
};
struct PVELevelData {
  std::vector<DataRound> listRound;
  FIELDS(PVELevelData, listRound)
};
struct PVELevel {
  int level = 0;
  std::string name;
  bool replayable = false;
  PVELevelData levelData;
  int themeId = 1;

  /// In the text table: CHAPTER_CrabCove for "Crab Cove".
  std::string NameKey() const;
  /// In the player's language. One that is newer than the text table keeps the name that it came with.
  std::string ShownName() const;
  FIELDS(PVELevel, level, name, replayable, levelData, themeId)
};

/// The chapters of the campaign with their stages, and the count that runs through all of them.
class CampaignData : public Asset {
public:
  std::vector<PVELevel> levelData;

  /// A chapter without stages is left out.
  void ParseData(std::vector<GameRPGLevelDto> levels);
  /// Counts the stages anew.
  void OnLoadData();
  int HighestLevel() const { return int(levelData.size()); }

  RpgIndex GetRpgIndex(int chapter, int stage) const;
  RpgIndex GetRpgIndexByIndex(int index) const;

private:
  std::vector<RpgIndex> rpgIndexes;
  RpgIndex minRpgIndex{-1, -1, 1, 0}, maxRpgIndex{0, 0, 0, 1};
  FIELDS(CampaignData, levelData)
};

}  // namespace Varnholt
