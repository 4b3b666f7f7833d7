#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Marks where a battle keeps the camera of its introductions.
class IntroCamera : public FastSingleton<IntroCamera> {
  FIELDS(IntroCamera)
};

}  // namespace Varnholt
