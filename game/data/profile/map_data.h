/// The island as it is built and shown, simpler than what the profile keeps of it.
#pragma once
#include "game/data/shared_types.h"

namespace Varnholt {

struct ModuleData : UpperCaseRecord {
  ModuleType type = ModuleType::Castle;
  SerializedVector2 position;
  std::vector<int> removedIndices;
  std::string variantId;
  FIELDS(ModuleData, type, position, removedIndices, variantId)
};
struct MapData : UpperCaseRecord {
  int mapType = 0;
  std::vector<ModuleData> moduleDatas;
  std::vector<SerializedVector2> bridgePositions;
  FIELDS(MapData, mapType, moduleDatas, bridgePositions)
};

struct BuildingData : UpperCaseRecord {
  int ID = 0;          // of this one building
  int buildingId = 0;  // of its kind
  int module = 0;
  SerializedVector2Int position;  // tile
  int level = 0;
  FIELDS(BuildingData, ID, buildingId, module, position, level)
};
struct BuildingDataContainer : UpperCaseRecord {
  std::vector<BuildingData> buildingDatas;
  FIELDS(BuildingDataContainer, buildingDatas)
};

}  // namespace Varnholt
