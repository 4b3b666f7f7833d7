#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class HeroTabUI;

/// Leads a new player through the first hero's levels, and from there into the next battle.
class HeroDetailGuide : public Component {
public:
  /// Goes on from where the guidance has come to.
  void CheckTut();

private:
  Routine PointAtLevelUp();
  Routine PointAtBattle();

  Ref<Varnholt::HeroTabUI> heroTabUI;
  Ref<Button> backButton;
  FIELDS(HeroDetailGuide, heroTabUI, backButton)
};

}  // namespace Varnholt
