#pragma once
#include "game/monsters/assassin.h"

namespace Varnholt {

class AssassinBossAnimationController;
class AssassinInvisibleStrike;
class AssassinShurikenHell;
class DashState;

ENUM(DashingState, NONE, TOWARDS_TARGET, AWAY_FROM_TARGET)

/// An assassin in plain sight, but for the moments before it strikes out of nowhere. It dashes.
class AssassinBoss : public Assassin {
public:
  DashingState dashingState = DashingState::NONE;
  Ref<DashState> dashState;
  Vec3 dir{0};  // from where it last struck to whom

  AssassinBossAnimationController& AnimationController() const;
  /// Nothing unless it fights, and can think.
  void Dash(DashingState how);
  /// The shurikens if it has them in this phase, else the strike; ready or not.
  virtual void UseSkillAfterDashAway();
  /// It stays there until it is free to move.
  void BlinkToTarget(Vec3 position);
  void FreeToMove() { ReleaseMovement(); }

  using Assassin::Init;
  /// It shows itself, unless it hides for its strike.
  void Init() override;

protected:
  void InitState() override;

private:
  Ref<AssassinInvisibleStrike> invisibleStrike;
  Ref<AssassinShurikenHell> shurikenHell;
  FIELDS(AssassinBoss, dashState, invisibleStrike, shurikenHell)
};

}  // namespace Varnholt
