#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Marks the sun of a battle, which the victory panel switches off.
class BattleDirectionalLight : public FastSingleton<BattleDirectionalLight> {
  FIELDS(BattleDirectionalLight)
};

}  // namespace Varnholt
