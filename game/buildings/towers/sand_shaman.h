#pragma once
#include "game/buildings/towers/ballistic_shell.h"
#include "game/buildings/towers/ballistic_tower.h"

namespace Varnholt {

/// An idol that never takes its eyes off its target.
class SandShaman : public BallisticTower {
public:
  void OnFrame() override;

private:
  const char* ReportName() const override { return "SandShaman"; }
  void RotateToTarget() override;

  FIELDS(SandShaman)
};

/// A ball of sand: it slows the heroes whom it hits.
class SandShamanAttackBox : public BallisticShell {
  void Burst() override;

  LayerMask heroLayer;
  float speedRate = 0.5f;
  float slowTime = 5;  // seconds
  FIELDS(SandShamanAttackBox, heroLayer, speedRate, slowTime)
};

/// What it leaves on the ground, for a while. It only shows.
class SandShamanSlipArea : public Component {
public:
  void OnStart() override { Destroy(node, timeAutoDestroy); }

private:
  float timeAutoDestroy = 2;  // seconds
  FIELDS(SandShamanSlipArea, timeAutoDestroy)
};

}  // namespace Varnholt
