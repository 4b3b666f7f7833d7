#include "game/pve/game_mode_data.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

void TowerData::ParseData(const std::vector<GameModeConfigDto>& data) {
  for (size_t i = 0; i < data.size(); ++i) {
    if (i == towerLevelData.size()) towerLevelData.push_back(i ? towerLevelData.front() : TowerLevel());
    TowerLevel& level = towerLevelData[i];
    level.level = int(i) + 1;
    level.name = data[i].name;
    level.winRewards = data[i].winRewards;
    level.loseRewards = data[i].loseRewards;
  }
}

}  // namespace Varnholt
