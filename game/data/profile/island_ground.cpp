/*
 * Turns the records of a base into flat rectangles, 2 m squares for cells and 4 by 6 m for
 * bridges, and searches them for a way on foot. The constructor gathers them once, along with the
 * castle's cell and one cell of each part that has any; the queries then only read. A record that
 * can't be placed clears isWhole, and after that HasWayTo finds no way at all.
 */
#include "game/data/profile/island_ground.h"

#include "game/data/tables/building_configs.h"

namespace Varnholt {

constexpr float cellSize = 2;                           // metres
constexpr Vec2 bridgeSize{4, 6};                        // as map/bridge has it
constexpr float widestGap = 0.1f, narrowestWay = 1.9f;  // metres between two areas, and along their common edge

static bool IsWithinReach(Vec2 place) {
  return std::abs(place.x) <= IslandGround::farthestPlace && std::abs(place.y) <= IslandGround::farthestPlace;
}

// The overlap on each axis is negative for a gap. Two cells side by side give (0, 2) and touch;
// two that meet at a corner give (0, 0), which falls short of 1.9.
bool IslandGround::Area::Touches(const Area& other) const {
  const Vec2 common = glm::min(max, other.max) - glm::max(min, other.min);
  return std::min(common.x, common.y) >= -widestGap && std::max(common.x, common.y) >= narrowestWay;
}

IslandGround::IslandGround(const std::vector<IslandModule>& variants, const PlayerFormation& base) {
  const auto building = std::ranges::find(base.buildings, castleId, &PlayerMapBuildingDto::buildingId);
  int type = -1;
  for (const PlayerMapModuleDto* module : base.Modules()) {
    ++type;
    if (!module || module->variantId.empty()) continue;
    const auto variant = std::ranges::find(variants, module->variantId, &IslandModule::id);
    const bool isKnown =
        variant != variants.end() && int(variant->type) == type && IsWithinReach({module->x, module->y});
    isWhole &= isKnown;
    if (!isKnown) continue;
    // Reach is checked before the place is cut to whole tiles, as a float beyond int's range has
    // no defined conversion.
    const bool hasCastle =
        building != base.buildings.end() && int(building->module) == type && IsWithinReach({building->x, building->y});
    const size_t first = cells.size();
    AddCells(*variant, *module, hasCastle ? std::optional(Int2(building->x, building->y)) : std::nullopt);
    // Cells 10 to 19 give 15. A part without cells adds nothing, which HasWayThrough notices by
    // the count.
    if (cells.size() > first) middles.push_back((first + cells.size()) / 2);
  }
  for (Vec2 bridge : base.bridges) {
    isWhole &= IsWithinReach(bridge);
    bridges.push_back({bridge - bridgeSize / 2.0f, bridge + bridgeSize / 2.0f});
  }
  isWhole &= bridges.size() <= mostBridges;
}

void IslandGround::AddCells(const IslandModule& variant, const PlayerMapModuleDto& module,
                            std::optional<Int2> castlePlace) {
  int optional = 0;
  int row = int(variant.plan.size());  // they count from the sea
  for (const std::string& line : variant.plan) {
    --row;
    for (int column = 0; column < std::ssize(line); ++column) {
      const char cell = line[size_t(column)];
      // Only a ? moves the number on, in reading order from the top line.
      if (cell == '.' || (cell == '?' && std::ranges::count(module.removedIndices, optional++))) continue;
      // The plan is centred on the module's place: with 4 by 4 cells at the origin, column 0 of
      // row 0 has its corner at (-4, -4).
      const Vec2 corner =
          Vec2(module.x, module.y) + (Vec2(column, row) - Vec2(line.size(), variant.plan.size()) / 2.0f) * cellSize;
      // A castle on a gap or a removed cell never gets here, so it stays unset.
      if (castlePlace == Int2(column, row)) castle = cells.size();
      cells.push_back({corner, corner + cellSize});
    }
  }
}

bool IslandGround::HasWayThrough() const {
  // This has to come first, because the minimum of an empty range is undefined.
  if (middles.size() != PlayerFormation().Modules().size() || bridges.empty()) return false;
  const auto edge = [](const Area& one) { return one.min.y; };
  return std::ranges::min(bridges, {}, edge).min.y < std::ranges::min(cells, {}, edge).min.y &&
         std::ranges::all_of(middles, [this](size_t cell) { return HasWayTo(cell); });
}

bool IslandGround::HasWayTo(size_t cell) const {
  if (!isWhole || bridges.empty()) return false;
  // Ships land at the outermost bridge.
  std::vector<Area> reached = {*std::ranges::min_element(bridges, {}, [](const Area& one) { return one.min.y; })};
  std::vector<Area> left = cells;
  left.insert(left.end(), bridges.begin(), bridges.end());
  const Vec2 goal = cells[cell].min;
  while (!reached.empty()) {
    const Area here = reached.back();
    reached.pop_back();
    if (here.min == goal) return true;
    // An area leaves the list once it is reached, so the search ends even where areas form a ring.
    const auto beside = std::partition(left.begin(), left.end(), [&](const Area& one) { return !here.Touches(one); });
    reached.insert(reached.end(), beside, left.end());
    left.erase(beside, left.end());
  }
  return false;
}

std::optional<Vec2> IslandGround::Nearest(Vec2 place) const {
  std::optional<Vec2> nearest;
  for (const Area& cell : cells)
    if (const Vec2 one = glm::clamp(place, cell.min, cell.max);
        !nearest || glm::distance(place, one) < glm::distance(place, *nearest))
      nearest = one;
  return nearest;
}

}  // namespace Varnholt
