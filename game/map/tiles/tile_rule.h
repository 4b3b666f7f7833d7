#pragma once
#include "game/map/tiles/tile.h"

namespace Varnholt {

/// A neighbour must be there, must not be there, or may.
ENUM(TileType, Check, Skip, Any)

/// Three by three, as [dx + 1][dy + 1].
using TilePattern = std::vector<std::vector<TileType>>;

struct TileRuleEntry {
  TilePattern neighbors = TilePattern(3, std::vector(3, TileType::Check));
  Ref<Mesh> mesh;
  bool checkRotations = false;
  FIELDS(TileRuleEntry, neighbors, mesh, checkRotations)
};

struct TileVariant {
  TilePattern Neighbors;
  int EntryIdx = 0, RotationCount = 0;
};

struct TileRuleResult {
  Engine::Mesh* Mesh = nullptr;
  int RotationCount = 0;  // quarter turns
  int NeighborCount = 0;  // of the eight
};

/// Which piece of ground a cell shows, by the cells around it: settings "tile_rule". The first entry that fits wins.
class TileRule : public Asset {
public:
  void GenerateEntryRotations();
  /// Also shows the walls of the cell on its open sides.
  std::optional<TileRuleResult> CheckForMatch(Tile& tile, const TileGrid& matrix) const;

  /// A quarter turn, clockwise from above.
  template <class T>
  static std::vector<std::vector<T>> RotateMatrix(const std::vector<std::vector<T>>& oldMatrix) {
    auto turned = oldMatrix;
    for (size_t i = 0; i < oldMatrix.size(); ++i)
      for (size_t j = 0; j < oldMatrix.size(); ++j) turned[j][oldMatrix.size() - 1 - i] = oldMatrix[i][j];
    return turned;
  }

  std::vector<TileRuleEntry> entries;
  FIELDS(TileRule, entries)

private:
  std::vector<TileVariant> _allVariants;
};

}  // namespace Varnholt
