#pragma once
#include "game/heroes/kits/blade_dancer/blade_dancer_skill.h"

namespace Varnholt {

class ChakramController;

/// Throws a ring that cuts in flight and grinds where it halts; three at the mythic level. With its signature each one
/// is followed by a second ring, or splits into smaller ones if it is mythic.
class ChakramSkill : public BladeDancerSkill {
public:
  void UseSkill() override;
  /// `delay` is that of the second ring, in seconds.
  void UnlockSignature(float delay);

private:
  Routine Show();
  Node* SpawnChakram(Vec3 pos, Quat dir, float rateDmg);
  void SpawnChakramMythic(const Node& whole);
  Routine IEThrowSecondChakram(Vec3 firstChakramPos);
  Vec3 DirectionToAnyTarget(Vec3 from) const;

  Ref<ChakramController> chakramPrefab;
  float interval = 1;      // seconds between two ticks of its halt
  float stayDuration = 2;  // seconds of the halt
  int spreadAmount = 3;
  float spreadAngle = 30, spreadAngleMythic = 120;  // of the throw, and of the split
  FIELDS(ChakramSkill, chakramPrefab, interval, stayDuration, spreadAmount, spreadAngle, spreadAngleMythic)

  float delayTime = 0;
};

}  // namespace Varnholt
