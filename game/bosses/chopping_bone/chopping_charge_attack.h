#pragma once
#include "game/bosses/charge_through_squad.h"

namespace Varnholt {

/// Nothing hurts the boss while it runs.
class ChoppingChargeAttack : public ChargeThroughSquad {
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void EndDash() override;
  void PutAway() override;

  FIELDS(ChoppingChargeAttack)
};

}  // namespace Varnholt
