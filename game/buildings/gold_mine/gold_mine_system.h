#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Gold that mines make in real time, on this device alone. Each goes by its number on the island.
class GoldMineSystem {
public:
  static inline int maxGoldCapacity = 1000;  // of every mine

  /// Since it was collected last, at so many a second; less than none while the device's clock is behind that. The
  /// first question starts the mine's clock.
  static int GetGold(float rate, int buildingId);
  /// Reaches the disk with the next flush: the wallet comes before.
  static void CollectGold(int buildingId);
  static void RemoveGoldBuilding(int buildingId);
};

}  // namespace Varnholt
