#pragma once
#include "engine/events/shared.h"
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(CamShakePower, LIGHT, MEDIUM, STRONG)

/// Lets anything in a battle shake the camera without knowing it.
class CamShakeManager : public FastSingleton<CamShakeManager> {
public:
  /// Does nothing outside a battle.
  static void ShakeCamera(CamShakePower power);

private:
  Ref<GameEvent> lightShakeEvent, mediumShakeEvent, strongShakeEvent;
  FIELDS(CamShakeManager, lightShakeEvent, mediumShakeEvent, strongShakeEvent)
};

}  // namespace Varnholt
