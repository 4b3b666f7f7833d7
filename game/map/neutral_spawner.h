#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Belongs to a module, and knows when a raid has lasted too long there. It sends nobody yet.
class NeutralSpawner : public Component {
public:
  float timeBeforeAutoStart = 0;  // seconds

  void Init(float time) { timeBeforeAutoStart = time; }

private:
  FIELDS(NeutralSpawner)
};

}  // namespace Varnholt
