#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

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
  FIELDS(DefenderData, countLeveToSave, defenderRoundDatas)
};

}  // namespace Varnholt
