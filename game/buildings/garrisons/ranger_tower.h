#pragma once
#include "game/buildings/garrisons/guarded_building.h"

namespace Varnholt {

/// A lookout. Its guards show whom they aim at, and when it falls they jump down and fight on.
class RangerTower : public GuardedBuilding {
public:
  void Remove(bool isForce) override;

  void OnFrame() override;

protected:
  const char* ReportName() const override { return "ranger-tower"; }
  void OnGuardPosted(BaseMonster& guard) override;

private:
  /// Somewhere near, beside walls and water.
  static Vec3 JumpToNewPos(Vec3 position, float radius);
  static void JumpDown(BaseMonster& guard);
  FIELDS(RangerTower)
};

}  // namespace Varnholt
