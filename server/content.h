#pragma once
#include "game/data/gear_configs.h"

namespace Server {

using namespace Varnholt;

/// What designers wrote: read once, shared by all requests.
struct Content {
  std::unordered_map<int, GearModel> gears;

  /// On the main thread.
  static Content Load();
};

}  // namespace Server
