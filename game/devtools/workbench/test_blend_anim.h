#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// The space key fires the trigger "Shoot" of the state machine on the same object.
class TestBlendAnim : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  FIELDS(TestBlendAnim)

  Ref<Animator> animator;
};

}  // namespace Varnholt
