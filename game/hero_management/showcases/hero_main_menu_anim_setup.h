#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// What a hero on the player's island does first, whenever they are seen again.
class HeroMainMenuAnimSetup : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

private:
  Ref<Animator> animator;
  std::string animName;  // of a state
  FIELDS(HeroMainMenuAnimSetup, animName)
};

}  // namespace Varnholt
