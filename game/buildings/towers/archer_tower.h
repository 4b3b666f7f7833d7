#pragma once
#include "game/buildings/towers/base_tower.h"

namespace Varnholt {

ENUM(ArcherTowerState, Rotating, Aim, Shoot)

/// Turns, holds its aim for a moment, and looses one arrow along that line: whoever steps aside meanwhile is missed.
class ArcherTower : public BaseTower {
public:
  static constexpr const char* reportName = "ArcherTower";
  static constexpr float SpawnArrowTime = 0.156f;  // seconds after the trigger "Shoot"

  ArcherTowerState State() const { return state; }
  /// On the ground, somewhat beyond its range.
  Vec3 ComputeTargetPoint(Vec3 towerPos, Quat rotation) const;

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ApplyBuildingStats(const BuildingConfig& config) override;

  void OnFrame() override;

private:
  void RotateToTarget() override;
  void UpdateCurrentState();
  void PaintIndicator() const;
  void ChangeState(ArcherTowerState next);
  void SpawnArrow();
  void AimTarget();
  void ShowArrow() { arrow->SetActive(true); }

  Ref<Node> arrow;      // on the bow; the one that flies begins here
  Ref<Node> indicator;  // the line of its shot, 1 long
  // Seconds.
  float minTimeInState = 0;  // for which somebody must have been in range
  float timeAim = 0, timeAfterShoot = 0;
  float timAfterAim = 1;  // from the shot until the bow is drawn again
  FIELDS(ArcherTower, arrow, indicator, minTimeInState, timeAim, timeAfterShoot, timAfterAim)
  METHODS(ArcherTower, SpawnArrow, AimTarget, ShowArrow)

  ArcherTowerState state = ArcherTowerState::Rotating;
  float minTimeCounter = 0;
};

}  // namespace Varnholt
