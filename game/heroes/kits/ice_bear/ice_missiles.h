#pragma once
#include "game/heroes/kits/ice_bear/ice_bear_skill.h"

namespace Varnholt {

class ChargeBar;

/// The ultimate: rows of icicles break out of the ground ahead, each wider by one than the row before.
class IceMissiles : public IceBearSkill {
public:
  Ref<ChargeBar> chargeBar;
  Vec3 pileScale{1};  // of the icicles; x also counts for what they hit

  void UseSkill() override;

private:
  /// Where he stood and looked when he cast.
  struct Stand {
    Vec3 position, forward, right;
    Quat rotation;
  };

  void RealUseSkill();
  Routine Show();
  Routine IEFire(Stand stand);
  void SpawnIcePile(Vec3 position);
  Routine IESpawnIceBurst(Vec3 position);
  float PileRadius() const { return skillData->ConvertDamageRadius() * pileScale.x; }
  Vec3 MiddleOfPile(Vec3 position) const { return position + node->Forward() * PileRadius(); }

  Ref<Node> buffVFX;        // from the cast to the first row
  Ref<Node> icePilePrefab;  // all rows
  float timeBetweenRow = 0;
  int numRow = 0;
  float distanceBetweenPile = 0;  // metres
  float iceBurstDelayTime = 0;    // at the mythic level each icicle bursts so long after it came
  float startOffsetForward = 0;   // metres
  FIELDS(IceMissiles, chargeBar, buffVFX, icePilePrefab, timeBetweenRow, numRow, distanceBetweenPile, iceBurstDelayTime,
         startOffsetForward)
};

}  // namespace Varnholt
