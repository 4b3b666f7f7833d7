#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// Asleep it does nothing, and nobody notices it; whoever has put it there wakes it.
class Crab : public MeleeMonster {
public:
  bool IsSleep() const { return isSleep; }
  void SetIsSleep(bool isAsleep);
  /// Also one that still sleeps can be attacked then.
  void SetNoticed(bool isNoticed);
  void PlaySleepAnimation();
  /// Only to the eye: it goes on sleeping until it is told otherwise.
  void WakeUp();

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void OnFrame() override;

protected:
  bool PlacesItself() const override { return isSleep; }

private:
  Routine IEWakeUp();

  bool isSleep = true;
  Ref<Node> targetPos;  // where a developer's key sends it
  FIELDS(Crab, isSleep, targetPos)
};

}  // namespace Varnholt
