/*
 * Merges configured names and rewards into the designed tower levels, and looks up win rewards for
 * the tower and both rushes.
 */
#include "game/pve/game_mode_data.h"

#include "game/data/profile/profile_records.h"

namespace Varnholt {

void TowerData::ParseData(const std::vector<GameModeConfigDto>& data) {
  // Set once, so levels added by an earlier table never count as designed.
  if (!designed) designed = towerLevelData.size();
  for (size_t i = 0; i < data.size(); ++i) {
    // With 10 designed levels, the eleventh copies the first and the twelfth the second. Without a
    // design a blank level is added, which also avoids dividing by zero.
    if (i == towerLevelData.size()) towerLevelData.push_back(*designed ? towerLevelData[i % *designed] : TowerLevel());
    TowerLevel& level = towerLevelData[i];
    level.level = int(i) + 1;
    level.name = data[i].name;
    level.winRewards = data[i].winRewards;
    level.loseRewards = data[i].loseRewards;
  }
}

template <class Level>
static std::vector<GameResource> WinRewardsOf(const std::vector<Level>& levels, int level) {
  return level >= 1 && level <= int(levels.size()) ? levels[level - 1].winRewards : std::vector<GameResource>();
}

std::vector<GameResource> TowerData::GetRewards(int level) const { return WinRewardsOf(towerLevelData, level); }
std::vector<GameResource> FarmCoinData::GetRewards(int level) const { return WinRewardsOf(levelData, level); }
std::vector<GameResource> FarmSoulData::GetRewards(int level) const { return WinRewardsOf(levelData, level); }

}  // namespace Varnholt
