#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// All that the player owns: gear, and materials.
class BagUI : public FastSingleton<BagUI> {
public:
  void Close();

private:
  FIELDS(BagUI)
};

}  // namespace Varnholt
