#pragma once
#include "engine/routines/routine.h"
#include "game/monsters/states/base_monster_state.h"

namespace Varnholt {

class AssassinBoss;

/// The assassin boss darts about its target until it can strike, or once away from the squad; it says which before.
class DashState : public BaseMonsterState {
public:
  /// How far it dashes away, and who is told when any dash ends.
  void SetData(float distance, std::function<void()> onDashEnd);

  void Enter() override;
  void Tick() override;
  void Exit() override;
  bool PlacesMonster() const override { return true; }

private:
  AssassinBoss& GetAssassinBoss() const;
  Routine IEStartDash();
  // False when there is nobody to dash at, or away from.
  bool DashTowardsTarget();
  bool DashAwayFromTarget();
  void EndDash(std::function<void()> onComplete);

  float speed = 0;
  float distanceTolerance = 0;  // how far within its reach of the target a dash ends
  int maxStacks = 0;            // dashes at the target in a row
  FIELDS(DashState, speed, distanceTolerance, maxStacks)

  float dashDistance = 0;
  std::function<void()> onEnd;
  RoutineHandle start;
  bool isPlayingAnim = false;  // it isn't under way yet
  Vec3 targetPos{0};
  int curStack = 0;
};

}  // namespace Varnholt
