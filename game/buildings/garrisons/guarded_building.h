#pragma once
#include "game/buildings/garrisons/base_spawner.h"

namespace Varnholt {

/// Guards shoot from its slots, where no blow reaches them: one for each template that its level lists.
class GuardedBuilding : public BaseSpawner {
public:
  Task<Map<std::string, int>> GetDictMonsterSizes() override;
  void ApplyBuildingStats(const BuildingConfig& config) override;
  void Remove(bool isForce) override;

protected:
  /// In the tallies of a battle.
  virtual const char* ReportName() const { return "castle"; }
  virtual void OnGuardPosted(BaseMonster&) {}

  std::vector<Ref<BaseMonster>> unitOnCastle;

private:
  void SpawnUnitOnCastle();
  Task<> SpawnEntityOnSlot(std::string key, Ref<Node> slot);

  std::vector<Ref<Node>> slots;
  float bonusRangeForUnitOnCastle = 0;  // metres
  FIELDS(GuardedBuilding, slots, bonusRangeForUnitOnCastle)
};

}  // namespace Varnholt
