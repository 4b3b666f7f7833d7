/*
 * Outside battle, asks for the mine's gold in each frame while the panel is hidden, and shows it
 * once there is enough.
 */
#include "game/buildings/gold_mine/goldminer.h"

#include "game/battle/battle_controller.h"
#include "game/buildings/gold_mine/gold_mine_system.h"

namespace Varnholt {

void Goldminer::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  generateResourceSpeed = config.resourceGenerateRate;
  minGoldToCollect = int(config.unitSpawnInterval);
  if (config.unitSpawnMaxNo > 0) GoldMineSystem::maxGoldCapacity = config.unitSpawnMaxNo;
}

void Goldminer::OnFrame() {
  if (BattleController::instance || goldPanel->ActiveSelf()) return;
  const int gold = GoldMineSystem::GetGold(generateResourceSpeed, id);
  // The test against 0 keeps the panel hidden for an empty mine even if the minimum is 0.
  if (gold > 0 && gold >= minGoldToCollect) goldPanel->SetActive(true);
}

}  // namespace Varnholt
