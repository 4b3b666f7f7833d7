/*
 * Finds how a building falls by its exact footprint.
 */
#include "game/map/map_config.h"

#include "engine/base/log.h"
#include "engine/format/number.h"

namespace Varnholt {

const DestroyReferences* MapConfig::GetBuildingRubble(Int2 footprint) const {
  const auto row = std::ranges::find(listRubbles, SerializedVector2Int(footprint), &DestroyReferences::size);
  // The pointer leads into listRubbles, so it holds only until that list changes.
  if (row != listRubbles.end()) return &*row;
  LogError(Format("{0}: listRubbles lacks a row of size [{1}, {2}]", {key, footprint.x, footprint.y}));
  return nullptr;
}

}  // namespace Varnholt
