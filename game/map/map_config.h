#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/node.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// How a building of one footprint falls: two templates.
struct DestroyReferences {
  SerializedVector2Int size;  // cells
  Ref<Node> explosionRef, rubbleRef;
  FIELDS(DestroyReferences, size, explosionRef, rubbleRef)
};

/// What holds for all modules of an island, and for the buildings of every map.
class MapConfig : public Asset {
public:
  SerializedVector2Int tileSize{2, 2};  // metres along x and z
  int forbiddenRadiusFromBridge = 1;    // cells around a bridge's landing on which nothing is built
  std::vector<DestroyReferences> listRubbles;
  float explosionOffsetY = 0, rubbleOffsetY = 0;

  /// The first row of that size. None, with an error, when there is no such row.
  const DestroyReferences* GetBuildingRubble(Int2 footprint) const;

private:
  FIELDS(MapConfig, tileSize, forbiddenRadiusFromBridge, listRubbles, explosionOffsetY, rubbleOffsetY)
};

}  // namespace Varnholt
