#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ParticleView;
}

namespace Varnholt {

/// Leaves nothing of an effect on the canvas when it goes.
class CleanUpUIParticle : public Component {
public:
  void OnStart() override;
  void OnDestroy() override;

private:
  FIELDS(CleanUpUIParticle)
  Ref<ParticleView> uiParticle;
};

}  // namespace Varnholt
