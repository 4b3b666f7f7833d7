#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Gold that mines make while time passes. Each goes by its number on the island, and the profile keeps since when.
class GoldMineSystem {
public:
  static inline int maxGoldCapacity = 1000;  // of every mine

  /// Since it was collected last, at so many a second; less than none while the game's clock is behind that. The first
  /// question starts the mine's clock.
  static int GetGold(float rate, int buildingId);
  /// For whoever has just put it into the wallet.
  static void CollectGold(int buildingId);
  static void RemoveGoldBuilding(int buildingId);
};

}  // namespace Varnholt
