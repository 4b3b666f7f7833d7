#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

/// Where players get the game and its updates.
class AppStore : public Asset {
public:
  std::string page;
  FIELDS(AppStore, page)
};

}  // namespace Varnholt
