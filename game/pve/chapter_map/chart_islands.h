#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "game/core/names.h"

namespace Varnholt {

/// Which island stands for which chapter wherever the campaign is drawn as a chart. All are templates.
class ChartIslands : public Asset {
public:
  /// Chapters count from 0. Those of one theme take turns with its islands.
  Node& Of(int chapter) const;

private:
  Map<int, Ref<Node>> dictionaryOfSpineMap;        // islands of their own, by chapter from 1
  Map<int, std::vector<Ref<Node>>> islandSprites;  // for all others, by theme
  FIELDS(ChartIslands, dictionaryOfSpineMap, islandSprites)
};

}  // namespace Varnholt
