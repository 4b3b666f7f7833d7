/*
 * Measures how long the joystick is held during play and hands that to VNAPMTracker at a fixed
 * rate. Each frame adds to the play time and, if the stick is held, to the holding time; a full
 * interval sends the latter and sets it back to zero. Time outside of play isn't counted.
 */
#include "game/devtools/recorder/joystick_apm_logger.h"

#include "engine/time/clock.h"
#include "engine/ui/controls/joystick.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/devtools/recorder/vnapm_tracker.h"

namespace Varnholt {

void JoystickAPMLogger::OnStart() {
  if (config) movementRate = config->movementRate;
  // Four records in a second make an interval of 0.25. Rates below 1 count as 1, which avoids a
  // division by zero.
  recordInterval = 1 / float(std::max(movementRate, 1));
}

void JoystickAPMLogger::OnFrame() {
  if (!BattleController::IsGamePlaying()) return;
  if (!joystick && BattleUIManager::instance) joystick = BattleUIManager::instance->node->GetInChildren<Joystick>(true);
  playTime += Time::Frame();
  if (joystick && joystick->IsHeld()) totalTimeHoldingJoyStick += Time::Frame();
  // Advances by whole intervals and keeps the remainder. If 2.5 seconds are due at an interval of
  // 1, two records follow: the first takes the whole holding time, the second gets 0.
  for (; playTime - lastRecordTime >= recordInterval; lastRecordTime += recordInterval) LogMoveAction();
}

void JoystickAPMLogger::LogMoveAction() {
  VNAPMTracker::LogAction(ActionType::Movement, std::exchange(totalTimeHoldingJoyStick, 0.0f));
}

}  // namespace Varnholt
