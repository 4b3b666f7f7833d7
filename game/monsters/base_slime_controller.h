#pragma once
#include "game/monsters/melee_monster.h"

namespace Varnholt {

/// A monster that comes in several sizes.
class BaseSlimeController : public MeleeMonster {
public:
  /// Its stats have just been loaded: makes of them those of its size.
  virtual void InitSlimeStas() = 0;
};

}  // namespace Varnholt
