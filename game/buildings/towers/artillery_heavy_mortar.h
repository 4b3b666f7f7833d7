/*
 * Fills in the hooks of the ballistic tower and shell for one kind of mortar.
 */
#pragma once
#include "game/buildings/towers/ballistic_shell.h"
#include "game/buildings/towers/ballistic_tower.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class ArtilleryHeavyMortar : public BallisticTower {
  // Applies to the speed along the ground alone: the shell gets 5% further in the same flight
  // time.
  float Overshoot() const override { return 1.05f; }
  void OnDecided() override;
  void OnLaunched(BallisticShell&) override;

  Ref<Particles> shootVfx;  // at the muzzle, from the decision on
  FIELDS(ArtilleryHeavyMortar, shootVfx)
};

class CannonBall : public BallisticShell {
  void Burst() override;

  FIELDS(CannonBall)
};

}  // namespace Varnholt
