#pragma once
#include "engine/assets/asset.h"
#include "game/core/singleton.h"

namespace Engine {
class Joystick;
}

namespace Varnholt {

class JoystickAPMLoggerConfig : public Asset {
public:
  int movementRate = 1;  // records in a second
  FIELDS(JoystickAPMLoggerConfig, movementRate)
};

/// Tells the recorder how long the joystick was held, again and again while a battle is fought.
class JoystickAPMLogger : public FastSingleton<JoystickAPMLogger> {
public:
  void LogMoveAction();
  void Stop() { SetEnabled(false); }

  void OnStart() override;
  void OnFrame() override;

private:
  Ref<Joystick> joystick;  // none: that of the battle
  int movementRate = 1;    // without a `config`
  Ref<JoystickAPMLoggerConfig> config;
  FIELDS(JoystickAPMLogger, joystick, movementRate, config)

  float recordInterval = 1;
  float playTime = 0, lastRecordTime = 0;
  float totalTimeHoldingJoyStick = 0;  // since then
};

}  // namespace Varnholt
