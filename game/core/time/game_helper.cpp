#include "game/core/time/game_helper.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"

namespace Varnholt::GameHelper {

void PauseGlobal() { Time::SetScale(0); }
void ResumeGlobal() { Time::SetScale(timeScale); }
void ResetTimeScale() { Time::SetScale(1); }

static Routine SpeedUp() {
  Time::SetScale(0.01f);
  for (float speed = 0; speed < 1 && Time::Scale() != 0;) {
    speed += Time::FrameUnscaled() * speedSlowDown;
    Time::SetScale(speed);
    co_await NextFrame();
  }
  if (Time::Scale() != 0) ResumeGlobal();
}

void ResumeAfterChooseSkill() {
  if (BattleController::instance)
    BattleController::instance->StartRoutine(SpeedUp());
  else
    ResumeGlobal();
}

}  // namespace Varnholt::GameHelper
