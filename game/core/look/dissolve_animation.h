#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Material;
}

namespace Varnholt {

/// Burns all figures on its object away, and then destroys it; begins when somebody switches it on. They are painted
/// with a material that dissolves.
class DissolveAnimation : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

private:
  void Show(float threshold);

  float disappearTime = 1;  // seconds
  FIELDS(DissolveAnimation, disappearTime)

  std::vector<Ref<Material>> instancedMats;
};

}  // namespace Varnholt
