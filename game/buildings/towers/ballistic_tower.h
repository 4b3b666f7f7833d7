#pragma once
#include "game/buildings/towers/base_tower.h"

namespace Varnholt {

class ArtilleryHeavyMortarConfig;
class BallisticShell;
class MortalAOEIndicator;

/// Lobs shells onto the place where its target stood when it decided to. A mark lies there from then on; whoever walks
/// off is safe. One shot at a time: the next is timed from when the last has come down.
class BallisticTower : public BaseTower {
public:
  static constexpr const char* heavyMotal = "HeavyMotal";  // in the tallies of a battle

  /// From the decision until the shell is gone.
  bool IsShooting() const { return shot.IsRunning() || shell; }

  void ApplyBuildingStats(const BuildingConfig& config) override;

  void OnFrame() override;
  void OnDisable() override;

protected:
  virtual const char* ReportName() const { return heavyMotal; }
  /// From where it measures how steep the barrel has to stand.
  virtual Vec3 SightPoint() const { return node->Position(); }
  /// How far the shell flies, as a part of the way.
  virtual float Overshoot() const { return 1; }
  virtual void OnDecided() {}
  virtual void OnLaunched(BallisticShell&) {}

  Ref<Node> cannon;  // the barrel; shells begin at its place

private:
  /// None when the muzzle is above the arc.
  bool HasArc() const;
  /// Radians.
  float CalculateAngle(float distance) const;
  float CalculateGravity(float verticalSpeed) const;
  void Pitch(float angle);
  Routine IEShoot(Vec3 target);
  void Launch(Vec3 way);

  Ref<ArtilleryHeavyMortarConfig> artilleryConfig;
  Ref<MortalAOEIndicator> warningVfx;  // a template, for a blast of 1 m
  FIELDS(BallisticTower, cannon, artilleryConfig, warningVfx)

  RoutineHandle shot;
  Ref<MortalAOEIndicator> mark;  // until the shell takes it over
  Ref<BallisticShell> shell;
};

}  // namespace Varnholt
