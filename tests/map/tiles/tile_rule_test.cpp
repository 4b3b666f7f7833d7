/*
 * Lays out small grids of tiles from text, asks the tile rule for the piece that fits the middle
 * cell, and applies its mesh and rotation to compare the result with the open sides. A last case
 * checks the sorting of points by angle.
 */
#include "game/map/tiles/tile_rule.h"

#include "engine/scenes/layer_table.h"
#include "game/map/tiles/clockwise_comparer.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("a cell shows the piece whose cliffs face its open sides, and walls there") {
  struct Case {
    std::string rows;  // three, the front one first; `o` is switched off
    std::string piece;
    int neighbors;
    std::string open;
  };
  // Neighbours count diagonals too, but only the four straight sides can be open. In "##. ##o ###"
  // two in front, one on the left and three behind make 6, and the switched-off tile leaves the
  // right side open. In the last case four diagonal neighbours close no side.
  for (const Case& one : std::vector<Case>{{"### ### ###", "inner", 8, ""},
                                           {"... ### ###", "edge", 5, "Front"},
                                           {"##. ##o ###", "edge", 6, "Right"},
                                           {".## .## ...", "corner", 3, "Behind Left"},
                                           {"... ### ...", "neck", 2, "Front Behind"},
                                           {"... .## ...", "tip", 1, "Front Behind Left"},
                                           {"#.# .#. #.#", "alone", 4, "Front Behind Right Left"}}) {
    TestLoop loop;
    GetAsset<LayerTable>("layers");
    CAPTURE(one.rows);
    TileGrid grid(3, std::vector<Ref<Tile>>(3));
    for (size_t x = 0; x < 3; ++x)
      for (size_t y = 0; y < 3; ++y)
        if (char sign = one.rows[(2 - y) * 4 + x]; sign != '.') {
          grid[x][y] = Copy(GetAsset<Node>("map/tile"))->Get<Tile>();
          grid[x][y]->position = Int2(x, y);
          grid[x][y]->node->SetActive(sign == '#');
        }
    TileRule& rule = GetAsset<TileRule>("tile_rule");
    rule.GenerateEntryRotations();
    Tile& tile = *grid[1][1];
    const std::optional<TileRuleResult> result = rule.CheckForMatch(tile, grid);
    REQUIRE(result);
    CHECK(result->Mesh->key == one.piece);
    CHECK(result->NeighborCount == one.neighbors);

    tile.SetMesh(result->Mesh, float(result->RotationCount) * 90);
    // The minimum sides are negated so that each reach is a positive distance outwards.
    const Bounds seen = tile.filter->WorldBounds();
    for (auto [side, reach] :
         {std::pair("Front", seen.max.z), {"Behind", -seen.min.z}, {"Right", seen.max.x}, {"Left", -seen.min.x}}) {
      const bool isOpen = one.open.find(side) != one.open.npos;
      CHECK(tile.node->FindChild(side)->IsActive() == isOpen);
      CHECK((reach > 1.2f) == isOpen);
    }
  }
}

TEST_CASE("points are sorted clockwise around an origin, the nearer first") {
  std::vector<Vec2> points{{2, 1}, {1, 4}, {0, 1}, {1, 2}};
  std::ranges::sort(points, ClockwiseComparer{{1, 1}});
  // Seen from (1, 1) the order runs left, up, right; (1, 2) and (1, 4) share a direction, so the
  // nearer leads.
  CHECK(points == std::vector<Vec2>{{0, 1}, {1, 2}, {1, 4}, {2, 1}});
  CHECK(ClockwiseComparer::IsClockwise({3, 3}, {3, 3}, {}) == 0);
}
