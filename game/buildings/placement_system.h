#pragma once
#include "game/core/singleton.h"
#include "game/data/profile/map_data.h"

namespace Varnholt {

class BaseBuilding;

/// Leads the editor of the player's island. So far it only knows what stands there, and builds it again.
class PlacementSystem : public FastSingleton<PlacementSystem> {
public:
  bool canUpdate = false;           // the map is ready
  Ref<BaseBuilding> previewObject;  // that is being placed
  std::pair<MapData, BuildingDataContainer> _mapData;

  /// In the theme that is in force.
  Task<> ReloadMap();

private:
  FIELDS(PlacementSystem)
};

}  // namespace Varnholt
