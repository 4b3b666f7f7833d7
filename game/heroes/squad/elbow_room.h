#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Moves heroes apart who would stand inside each other: those who fight hand to hand all go for the same enemy, and
/// stragglers for the same spot. Whoever is on the way to a slot, stands there, or is pulled, is left alone. Sits
/// beside the squad.
class ElbowRoom : public Component {
public:
  void OnLate() override;

private:
  float room = 1.35f;   // metres from one to the next
  float firmness = 16;  // how fast they part, for each metre that they are too close
  FIELDS(ElbowRoom, room, firmness)
};

}  // namespace Varnholt
