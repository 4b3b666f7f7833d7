#pragma once
#include "game/buildings/towers/base_tower.h"

namespace Varnholt {

class AOEIndicator;

/// Rolls a boulder down its slope again and again, whether anybody is near or not.
class Ziggurat : public BaseTower {
public:
  /// Near enough to the squad to be heard, and to shake the ground.
  static bool IsHeardAt(Vec3 place);

  void OnWake() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  Task<> LoadBoulder();
  Routine IESpawnBoulder();
  /// How far the next boulder can roll, within its range.
  float LengthOfLane() const;

  AssetId<Node> boulderReference;
  Ref<Node> spawnPoint;  // at the foot of the slope; looks where boulders roll
  Ref<Animator> animController;
  std::string rollClip = "Roll";  // when it is over, the boulder is down
  std::string rollSound;
  float laneRadius = 1;
  FIELDS(Ziggurat, boulderReference, spawnPoint, animController, rollClip, rollSound, laneRadius)

  Ref<Node> _boulderPrefab;  // none until it has loaded
  Ref<AOEIndicator> lane;    // marks the way of the next boulder
};

}  // namespace Varnholt
