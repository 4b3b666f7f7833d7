/*
 * Picks a ground mesh by comparing which neighbours of a cell exist with a list of patterns.
 * GenerateEntryRotations expands the entries into that list and must run before CheckForMatch, and
 * again whenever the entries change, since variants refer to them by index. Variants keep the
 * order of their entries, which is what gives earlier entries priority.
 */
#include "game/map/tiles/tile_rule.h"

#include "engine/base/log.h"

namespace Varnholt {

using Presence = std::array<std::array<bool, 3>, 3>;

static bool IsLive(const TileGrid& matrix, Int2 at) {
  // Places beyond the edge count as absent. The column is checked first because the row is
  // measured against that column's own length.
  if (at.x < 0 || at.x >= std::ssize(matrix) || at.y < 0 || at.y >= std::ssize(matrix[size_t(at.x)])) return false;
  const Ref<Tile>& cell = matrix[size_t(at.x)][size_t(at.y)];
  return cell && cell->node->ActiveSelf();
}

static bool Fits(const TilePattern& pattern, const Presence& present) {
  for (size_t x = 0; x < 3; ++x)
    for (size_t y = 0; y < 3; ++y)
      if (pattern[x][y] != TileType::Any && pattern[x][y] != (present[x][y] ? TileType::Check : TileType::Skip))
        return false;
  return true;
}

void TileRule::GenerateEntryRotations() {
  _allVariants.clear();
  for (size_t i = 0; i < entries.size(); ++i) {
    TilePattern pattern = entries[i].neighbors;
    // Fits reads nine places without checking sizes, so patterns of another shape must not get
    // into the list.
    if (pattern.size() != 3 || std::ranges::any_of(pattern, [](const auto& column) { return column.size() != 3; })) {
      LogError("the neighbors of tile rule " + std::to_string(i) + " are not three by three");
      continue;
    }
    // The pattern is turned after it is stored, so variant 0 is the entry as written. A mark at
    // [1][2] moves to [2][1] in variant 1 and to [1][0] in variant 2.
    for (int turns = 0; turns < (entries[i].checkRotations ? 4 : 1); ++turns, pattern = RotateMatrix(pattern))
      _allVariants.push_back({pattern, int(i), turns});
  }
}

std::optional<TileRuleResult> TileRule::CheckForMatch(Tile& tile, const TileGrid& matrix) const {
  Presence present;
  // The middle is counted as present below, so starting at -1 makes a lone cell end at 0 and a
  // fully surrounded one at 8.
  int neighbors = -1;  // the middle is none
  for (size_t x = 0; x < 3; ++x)
    for (size_t y = 0; y < 3; ++y)
      neighbors += present[x][y] = (x == 1 && y == 1) || IsLive(matrix, tile.position + Int2(x, y) - 1);
  // The walls are handled before the search, so open sides get theirs even if no pattern fits.
  // Walls are only switched on here; diagonal neighbours have no say.
  if (!present[1][2]) tile.SetActiveFrontWall(true);
  if (!present[1][0]) tile.SetActiveBehindWall(true);
  if (!present[2][1]) tile.SetActiveRightWall(true);
  if (!present[0][1]) tile.SetActiveLeftWall(true);
  for (const TileVariant& variant : _allVariants)
    if (Fits(variant.Neighbors, present))
      return TileRuleResult{entries[size_t(variant.EntryIdx)].mesh.Get(), variant.RotationCount, neighbors};
  return {};
}

}  // namespace Varnholt
