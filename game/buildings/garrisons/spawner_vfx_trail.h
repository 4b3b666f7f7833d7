#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class JumpController;

/// A light that carries a unit from its house to where it will stand.
class SpawnerVFXTrail : public Component {
public:
  /// `onComplete` runs where it lands.
  void StartFly(Vec3 target, std::function<void()> onComplete);

  void OnDisable() override;

private:
  void Hide();
  void DisableDelay();

  Ref<JumpController> jumpController;
  FIELDS(SpawnerVFXTrail, jumpController)
  METHODS(SpawnerVFXTrail, DisableDelay)

  std::function<void()> OnComplete;
};

}  // namespace Varnholt
