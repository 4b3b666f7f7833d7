/*
 * Bakes solids into a navigation mesh made of square tiles, with Recast for the shapes and Detour
 * for the mesh. The constructor fixes the area, cell size and tile grid from the walkable solids;
 * NewMesh makes an empty mesh for that grid, and BakeTile fills one place in it. A Tile goes from
 * solids to height field, open space, regions, contours and polygons, and its points are then
 * settled on the real ground. SetObstacles replaces what stands in the way and answers which tiles
 * need baking again.
 */
#include "engine/navigation/nav_baker.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include "engine/base/log.h"

namespace Engine {

namespace {

constexpr int mostCorners = DT_VERTS_PER_POLYGON;
constexpr int tileCells = 48;      // along one side
constexpr int mostCells = 4000;    // along one side of the whole ground
constexpr int mostPolygons = 512;  // of a tile: with the most tiles, that uses up the bits of a polygon's number

template <class T, void (*free)(T*)>
struct Free {
  void operator()(T* value) const { free(value); }
};
using HeightField = std::unique_ptr<rcHeightfield, Free<rcHeightfield, rcFreeHeightField>>;
using CompactField = std::unique_ptr<rcCompactHeightfield, Free<rcCompactHeightfield, rcFreeCompactHeightfield>>;
using Contours = std::unique_ptr<rcContourSet, Free<rcContourSet, rcFreeContourSet>>;
using Polygons = std::unique_ptr<rcPolyMesh, Free<rcPolyMesh, rcFreePolyMesh>>;
using Details = std::unique_ptr<rcPolyMeshDetail, Free<rcPolyMeshDetail, rcFreePolyMeshDetail>>;

}  // namespace

/// The planes around a solid, to see how high it stands at any place. Round ones count as the box around them.
class NavBaker::Planes {
public:
  struct Column {
    float bottom, top;
    float upward;  // of the top's normal: 1 is level
  };

  explicit Planes(const NavSolid& solid)
      : bounds(BoundsOf(solid.body)), isWalkable(solid.isWalkable), turn(solid.body.turn) {
    const Body& body = solid.body;
    ForEachFace(body, [&](Vec3 normal, float distance) {
      normal = body.turn * normal;
      // From the body's own space into the world: the radius pushes the plane outward, and the
      // center's share along the normal shifts it.
      planes.push_back({normal, distance + body.radius + glm::dot(normal, body.center)});
    });
  }

  // Cuts the upright line at x, z with every plane; the lowest cut from above and the highest from
  // below remain. A plane with normal (0.6, 0.8, 0) and distance 0.8 leaves room 0.2 at x = 1, so
  // the top is 0.25 and `upward` 0.8.
  std::optional<Column> At(float x, float z) const {
    constexpr float endless = std::numeric_limits<float>::infinity();
    Column column{-endless, endless, 1};
    for (const Hull::Face& plane : planes) {
      float room = plane.distance - plane.normal.x * x - plane.normal.z * z, slope = plane.normal.y;
      // An upright plane never cuts the line; it only tells whether the line runs inside, and
      // dividing by its slope would blow up.
      if (std::abs(slope) < 1e-5f) {
        if (room < 0) return {};
      } else if (slope < 0) {
        column.bottom = std::max(column.bottom, room / slope);
      } else if (room / slope < column.top) {
        column.top = room / slope, column.upward = slope;
      }
    }
    // The line passes the solid by: it would have to leave before it enters.
    if (column.bottom > column.top) return {};
    return column;
  }

  /// In any order, but equal for a solid that has stayed as it was.
  bool operator<(const Planes& other) const { return Key() < other.Key(); }

  Bounds bounds;
  bool isWalkable;

private:
  // Says nothing of `isWalkable`, as only obstacles are compared with each other.
  std::array<float, 10> Key() const {
    const auto& [min, max] = bounds;
    return {min.x, min.y, min.z, max.x, max.y, max.z, turn.x, turn.y, turn.z, turn.w};
  }

  Quat turn;
  std::vector<Hull::Face> planes;
};

/// The making of one tile.
class NavBaker::Tile {
public:
  Tile(const NavBaker& baker, Int2 place)
      : settings(baker.settings),
        place(place),
        area(baker.area),
        cell(baker.cell),
        step(baker.step),
        border(baker.border),
        side(tileCells + 2 * border) {
    // Widened by the border on all sides, so that neighbouring tiles see the same ground along
    // their common edge. With a border of 6, a tile is 60 cells wide, and tile 1 starts at cell
    // 42.
    area.min += Vec3(place.x * tileCells - border, 0, place.y * tileCells - border) * cell;
    area.max.x = area.min.x + float(side) * cell, area.max.z = area.min.z + float(side) * cell;
    for (const auto* all : {&baker.floors, &baker.obstacles})  // what takes ground away comes last
      for (const Planes& solid : *all)
        if (solid.bounds.Overlaps(area)) solids.push_back(&solid);
  }

  /// Empty where there is no ground; whoever takes it frees it.
  std::span<unsigned char> Bake() {
    // Floors come first in the list, so if the front one isn't walkable, no floor reaches this
    // tile.
    if (solids.empty() || !solids.front()->isWalkable) return {};
    CompactField open = Open(*Fill());
    Contours contours(rcAllocContourSet());
    Polygons polygons(rcAllocPolyMesh());
    Details details(rcAllocPolyMeshDetail());
    constexpr float simplify = 1.3f;  // cells that an edge may cut off
    constexpr float sampleEvery = 2;  // metres
    if (!rcBuildContours(&log, *open, simplify, 0, *contours) ||
        !rcBuildPolyMesh(&log, *contours, mostCorners, *polygons) || polygons->npolys == 0 ||
        !rcBuildPolyMeshDetail(&log, *polygons, *open, sampleEvery, step / 2, *details))
      return {};
    return Finish(*polygons, *details);
  }

  /// From the steps of the height field down to the real ground.
  void Settle(float* points, int count) const {
    // Takes each x, y, z triple to the highest floor top that is at most one climb above it. With
    // a climb of 0.4, a point at 1.1 between floors at 1.0 and 3.0 goes to 1.0; the upper floor is
    // out of reach.
    for (float* point = points; point < points + 3 * count; point += 3) {
      float most = point[1] + settings.climb, ground = -std::numeric_limits<float>::infinity();
      for (const Planes* one : solids) {
        const Planes& solid = *one;
        if (!solid.isWalkable || point[0] < solid.bounds.min.x || point[0] > solid.bounds.max.x ||
            point[2] < solid.bounds.min.z || point[2] > solid.bounds.max.z)
          continue;
        auto column = solid.At(point[0], point[2]);
        if (column && column->top <= most) ground = std::max(ground, column->top);
      }
      // Where no floor was found, `ground` is still minus infinity and the point stays.
      if (std::abs(ground - point[1]) <= settings.climb) point[1] = ground;
    }
  }

private:
  HeightField Fill() {
    HeightField field(rcAllocHeightfield());
    rcCreateHeightfield(&log, *field, side, side, &area.min.x, &area.max.x, cell, step);
    // The upward part of a normal is the cosine of its slope: at a limit of 60 degrees, tops with
    // 0.5 or more are ground.
    float level = std::cos(settings.slope * toRadians);
    for (const Planes* one : solids) {
      const Planes& solid = *one;
      Bounds reach{(solid.bounds.min - area.min) / cell, (solid.bounds.max - area.min) / cell};
      // Floors within a climb of each other keep the walkable mark when their spans merge. With -1
      // an obstacle never takes over that mark, so the ground it touches is lost; this works
      // because obstacles are added last.
      int mergeWithin = solid.isWalkable ? InSteps(settings.climb) : -1;
      for (int z = std::max(int(reach.min.z), 0); z <= std::min(int(reach.max.z), side - 1); ++z)
        for (int x = std::max(int(reach.min.x), 0); x <= std::min(int(reach.max.x), side - 1); ++x) {
          auto column = solid.At(area.min.x + (float(x) + 0.5f) * cell, area.min.z + (float(z) + 0.5f) * cell);
          if (!column) continue;
          // A span must be at least one step thick: when bottom and top both round to 7, it runs
          // from 6 to 7.
          int top = std::clamp(Height(column->top), 1, RC_SPAN_MAX_HEIGHT),
              bottom = std::clamp(Height(column->bottom), 0, top - 1);
          bool isGround = solid.isWalkable && column->upward >= level;
          rcAddSpan(&log, *field, x, z, uint16_t(bottom), uint16_t(top), isGround ? RC_WALKABLE_AREA : RC_NULL_AREA,
                    mergeWithin);
        }
    }
    return field;
  }
  int Height(float y) const { return int(std::lround((y - area.min.y) / step)); }
  // The small addition keeps a quotient such as 3.9999 from losing a step; with a step of a
  // quarter climb, the climb has to come out as 4.
  int InSteps(float height) const { return int(std::floor(height / step + 0.01f)); }

  CompactField Open(rcHeightfield& solid) {
    int height = InSteps(settings.height);
    // Ground with too little headroom is unmarked while the solid spans are still there to measure
    // it.
    rcFilterWalkableLowHeightSpans(&log, height, solid);
    CompactField open(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&log, height, InSteps(settings.climb), solid, *open);
    // Takes a radius, rounded up to whole cells, off every edge, so that an agent's middle can go
    // anywhere on the mesh. It has to come before the distance field, from which the regions grow.
    rcErodeWalkableArea(&log, int(std::ceil(settings.radius / cell)), *open);
    rcBuildDistanceField(&log, *open);
    constexpr int smallest = 8, merged = 400;  // cells of a region
    // The border gets no regions, so the polygons end at the tile's own edge.
    rcBuildRegions(&log, *open, border, smallest, merged);
    return open;
  }

  std::span<unsigned char> Finish(const rcPolyMesh& polygons, const rcPolyMeshDetail& details) {
    // Detour's query filters pass only polygons that share a flag with them, so each needs at
    // least one.
    std::vector<uint16_t> flags(polygons.npolys, 1);
    dtNavMeshCreateParams params{};
    params.verts = polygons.verts, params.vertCount = polygons.nverts;
    params.polys = polygons.polys, params.polyAreas = polygons.areas, params.polyFlags = flags.data();
    params.polyCount = polygons.npolys, params.nvp = polygons.nvp;
    params.detailMeshes = details.meshes, params.detailVerts = details.verts;
    params.detailVertsCount = details.nverts, params.detailTris = details.tris, params.detailTriCount = details.ntris;
    params.walkableHeight = settings.height, params.walkableRadius = settings.radius;
    params.walkableClimb = settings.climb;
    rcVcopy(params.bmin, polygons.bmin), rcVcopy(params.bmax, polygons.bmax);
    params.cs = cell, params.ch = step, params.buildBvTree = true;
    params.tileX = place.x, params.tileY = place.y;

    unsigned char* data = nullptr;
    int size = 0;
    // More polygons than the mesh was set up for can't be numbered; the tile then stays empty and
    // the log says so.
    if (polygons.npolys > mostPolygons || !dtCreateNavMeshData(&params, &data, &size)) {
      LogError("the ground is too jagged for its navigation mesh: make its cells larger");
      return {};
    }
    return {data, size_t(size)};
  }

  const NavSettings& settings;
  std::vector<const Planes*> solids;  // that reach into it
  Int2 place;
  Bounds area;  // with its border
  float cell, step;
  int border, side;  // cells
  rcContext log{false};
};

void FreeNavMesh::operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }

NavBaker::NavBaker(std::span<const NavSolid> solids, const NavSettings& settings) : settings(settings) {
  for (const NavSolid& solid : solids)
    if (solid.isWalkable) floors.emplace_back(solid);
  if (floors.empty()) return;
  area = floors.front().bounds;
  for (const Planes& floor : floors) area.Include(floor.bounds);
  area.max.y += settings.height;  // what hangs higher is in nobody's way
  // Large ground gets coarser cells: 2000 m across at 4000 cells makes them 0.5 m, even if the
  // settings ask for 0.2.
  cell = std::max({settings.cell, area.Size().x / mostCells, area.Size().z / mostCells});
  // Usually a quarter of the climb, but larger where the ground is so high that its steps would
  // not fit into a span; the 1.01 leaves a little room at the top.
  step = std::max(settings.climb / 4, area.Size().y / RC_SPAN_MAX_HEIGHT * 1.01f);
  // The radius in cells and three to spare, so that erosion at a tile's edge knows what lies
  // beyond it: 0.5 m at cells of 0.2 m gives 3 + 3.
  border = int(std::ceil(settings.radius / cell)) + 3;
  // The farthest corner's tile counts from 0, hence the 1.
  tiles = TileAt(area.max) + 1;
  // Needs the grid from above. The stale tiles it answers don't matter here, as nothing is baked
  // yet.
  SetObstacles(solids);
}

NavBaker::~NavBaker() = default;

// May lie outside the grid, even below 0; SetObstacles clamps it.
Int2 NavBaker::TileAt(Vec3 point) const {
  const Vec3 place = glm::floor((point - area.min) / (cell * tileCells));
  return {place.x, place.z};
}

NavMeshOwner NavBaker::NewMesh() const {
  if (floors.empty()) return {};
  const dtNavMeshParams params{
      {area.min.x, area.min.y, area.min.z}, cell * tileCells, cell * tileCells, TileCount(), mostPolygons};
  NavMeshOwner mesh(dtAllocNavMesh());
  mesh->init(&params);
  return mesh;
}

void NavBaker::BakeTile(dtNavMesh& mesh, int number) const {
  // Tiles are numbered row by row, as in SetObstacles: with 5 in a row, number 7 is x 2, y 1.
  const Int2 place{number % tiles.x, number / tiles.x};
  // The old tile goes first, because addTile refuses a place that is taken; where no ground is
  // left, the place stays empty.
  if (dtTileRef old = mesh.getTileRefAt(place.x, place.y, 0)) mesh.removeTile(old, nullptr, nullptr);
  Tile making(*this, place);
  const std::span<unsigned char> data = making.Bake();
  if (data.empty()) return;
  // With this flag the mesh owns the data and frees it along with the tile.
  mesh.addTile(data.data(), int(data.size()), DT_TILE_FREE_DATA, 0, nullptr);
  const dtMeshTile& tile = *mesh.getTileAt(place.x, place.y, 0);
  // Only after addTile do the tile's pointers lead to its points, so they are settled in place,
  // the polygons' corners and the finer detail points alike.
  making.Settle(tile.verts, tile.header->vertCount);
  making.Settle(tile.detailVerts, tile.header->detailVertCount);
}

std::vector<int> NavBaker::SetObstacles(std::span<const NavSolid> solids) {
  std::vector<Planes> now, changed;
  for (const NavSolid& solid : solids)
    if (!solid.isWalkable) now.emplace_back(solid);
  std::sort(now.begin(), now.end());
  // Keeps what is in just one of the two lists, both of which have to be sorted: obstacles that
  // came or went. One that moved is in it twice, so the tiles it left and those it entered both
  // become stale.
  std::set_symmetric_difference(obstacles.begin(), obstacles.end(), now.begin(), now.end(),
                                std::back_inserter(changed));
  obstacles = std::move(now);

  std::vector<int> stale;
  for (const Planes& one : changed) {
    // An obstacle takes ground away up to a radius around it, so tiles it doesn't touch may change
    // too.
    const Vec3 reach(settings.radius + 2 * cell);
    const Int2 first = glm::max(TileAt(one.bounds.min - reach), 0),
               last = glm::min(TileAt(one.bounds.max + reach), tiles - 1);
    for (int z = first.y; z <= last.y; ++z)
      for (int x = first.x; x <= last.x; ++x) stale.push_back(z * tiles.x + x);
  }
  // A tile near several changed obstacles is listed several times.
  return stale;
}

}  // namespace Engine
