#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Builds the island that a battle is fought on.
class PvPMapManager : public Singleton<PvPMapManager> {
public:
  bool isInitialized = false;  // the island stands

private:
  FIELDS(PvPMapManager)
};

}  // namespace Varnholt
