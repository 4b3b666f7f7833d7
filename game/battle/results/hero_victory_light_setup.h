#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lights up the most valuable hero of a won battle; it sits beside the hero's skin chooser.
class HeroVictoryLightSetup : public Component {
public:
  void OnStart() override;
  void SetVictory() { particle->SetActive(true); }

private:
  Ref<Node> particle;
  FIELDS(HeroVictoryLightSetup, particle)
};

}  // namespace Varnholt
