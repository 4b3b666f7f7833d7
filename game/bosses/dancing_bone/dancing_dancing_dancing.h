#pragma once
#include "game/bosses/charge_through_squad.h"

namespace Varnholt {

/// Several runs through the squad, one after the other. No hit gets through before the last has ended.
class DancingDancingDancing : public ChargeThroughSquad {
public:
  bool isBlockingDamage = false;

  using ChargeThroughSquad::Configure;
  /// Also "numRun".
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return numAttack > 0 && ChargeThroughSquad::IsSkillReady(); }
  void ResetForReuse() override;

protected:
  float RunningSpeed() const override { return dashSpeed; }
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void EndDash() override;
  void PutAway() override;

private:
  Routine RunAgain();
  void Calm();

  int numAttack = 2;
  float intervalBetweenAttack = 0.5f;   // seconds
  float playSpeed = 1.3f;               // of the clips meanwhile
  Ref<Node> runningVFX, offRunningVFX;  // inactive children: meanwhile, and afterwards
  FIELDS(DancingDancingDancing, numAttack, intervalBetweenAttack, playSpeed, runningVFX, offRunningVFX)

  int numAttacked = 0;
};

}  // namespace Varnholt
