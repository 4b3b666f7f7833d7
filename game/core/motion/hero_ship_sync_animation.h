#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

/// Keeps the second of two animations in step with the first.
class HeroShipSyncAnimation : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  Ref<Node> gOb01, gOb02;
  FIELDS(HeroShipSyncAnimation, gOb01, gOb02)

  Ref<Animator> animator1, animator2;
};

}  // namespace Varnholt
