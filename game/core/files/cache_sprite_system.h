#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Marks the scene that keeps downloaded pictures.
class CacheSpriteSystem : public Singleton<CacheSpriteSystem> {
  FIELDS(CacheSpriteSystem)
};

}  // namespace Varnholt
