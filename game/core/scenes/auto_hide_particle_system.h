#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Takes an effect away when it has ended.
class AutoHideParticleSystem : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

private:
  void End();

  bool destroyWhenFinish = true;  // else it is only hidden
  FIELDS(AutoHideParticleSystem, destroyWhenFinish)
  METHODS(AutoHideParticleSystem, End)

  float timeLeft = 0;  // seconds
};

}  // namespace Varnholt
