#pragma once
#include "game/buildings/base_building.h"

namespace Varnholt {

class BaseHeroController;
class BaseSandworm;
class TrapConfig;
class TriggerChecker;

/// Sand that drags heroes to its middle, where a worm waits. It goes with the worm.
class DesertTrap : public BaseBuilding {
public:
  bool IsPulling() const { return !_pulledHeros.empty(); }
  bool IsWormWaiting() const { return IsPulling() && _spawnedWorm.IsNone(); }
  float ReachOfWorm() const;

  void ApplyBuildingStats(const BuildingConfig& config) override;
  void ShowAttackRange() override { attackRange->SetActive(true); }
  void HideAttackRange() override { attackRange->SetActive(false); }

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override { Pull(); }
  void OnDisable() override;

private:
  Task<> LoadWorm();
  void OnEnterPullRange(Collider& other);
  void OnExitPullRange(Collider& other);
  void Pull();
  void Release(const Ref<BaseHeroController>& hero);
  void SpawnWorm(Collider& other);
  void OnWormDestroy(IDamageable*) { Destroy(node); }
  void SpawnDestroyVfx() override {}

  Ref<TrapConfig> trapConfig;
  Ref<Node> renderer;     // its model, hidden in battle
  Ref<Node> attackRange;  // a disc with a radius of 1
  Ref<TriggerChecker> pullChecker, spawnChecker;
  AssetId<Node> wormAsset;
  float pullSpeed = 1;
  std::string pullSound;
  FIELDS(DesertTrap, trapConfig, renderer, attackRange, pullChecker, spawnChecker, wormAsset, pullSpeed, pullSound)

  Ref<Node> _wormPrefab;  // none until it has loaded
  Ref<BaseSandworm> _spawnedWorm;
  std::vector<Ref<BaseHeroController>> _pulledHeros;
};

}  // namespace Varnholt
