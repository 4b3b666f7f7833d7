#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Figure;
}

/// On the screens about heroes Tesla's robot shows itself only for a moment.
class TelsaHeroManagementVisual : public Engine::Component {
public:
  void OnEnable() override;

private:
  void HideRobot();

  Engine::Ref<Engine::Figure> robot;
  float timeHideRobot = 0;  // seconds
  FIELDS(TelsaHeroManagementVisual, robot, timeHideRobot)
  METHODS(TelsaHeroManagementVisual, HideRobot)
};
