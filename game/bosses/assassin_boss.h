#pragma once
#include "game/monsters/assassin.h"

namespace Varnholt {

ENUM(DashingState, NONE, TOWARDS_TARGET, AWAY_FROM_TARGET)

/// The assassin who dashes.
class AssassinBoss : public Assassin {
public:
  DashingState dashingState = DashingState::NONE;

  virtual void UseSkillAfterDashAway() = 0;
  // Its clips, and their lengths.
  virtual float PlayDashStart() = 0;
  virtual void PlayDashLoop() = 0;
  virtual float PlayDashEnd() = 0;
};

}  // namespace Varnholt
