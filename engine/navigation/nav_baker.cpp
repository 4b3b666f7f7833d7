#include "engine/navigation/nav_baker.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include "engine/base/log.h"

namespace Engine {

namespace {

constexpr int mostCorners = DT_VERTS_PER_POLYGON;

template <class T, void (*free)(T*)>
struct Free {
  void operator()(T* value) const { free(value); }
};
using HeightField = std::unique_ptr<rcHeightfield, Free<rcHeightfield, rcFreeHeightField>>;
using CompactField = std::unique_ptr<rcCompactHeightfield, Free<rcCompactHeightfield, rcFreeCompactHeightfield>>;
using Contours = std::unique_ptr<rcContourSet, Free<rcContourSet, rcFreeContourSet>>;
using Polygons = std::unique_ptr<rcPolyMesh, Free<rcPolyMesh, rcFreePolyMesh>>;
using Details = std::unique_ptr<rcPolyMeshDetail, Free<rcPolyMeshDetail, rcFreePolyMeshDetail>>;

/// The planes around a solid, to see how high it stands at any place. Round ones count as the box around them.
class Planes {
public:
  struct Column {
    float bottom, top;
    float upward;  // of the top's normal: 1 is level
  };

  explicit Planes(const NavSolid& solid) : bounds(BoundsOf(solid.body)), isWalkable(solid.isWalkable) {
    const Body& body = solid.body;
    auto add = [&](Vec3 normal, float distance) {
      normal = body.turn * normal;
      planes.push_back({normal, distance + glm::dot(normal, body.center)});
    };
    if (body.hull) {
      for (const Hull::Face& face : body.hull->Faces()) {
        Vec3 normal = face.normal / body.half;
        float length = glm::length(normal);
        add(normal / length, face.distance / length);
      }
    } else {
      for (int axis = 0; axis < 3; ++axis)
        for (float sign : {-1.0f, 1.0f}) {
          Vec3 normal(0);
          normal[axis] = sign;
          add(normal, body.half[axis] + body.radius);
        }
    }
  }

  std::optional<Column> At(float x, float z) const {
    constexpr float endless = std::numeric_limits<float>::infinity();
    Column column{-endless, endless, 1};
    for (const Hull::Face& plane : planes) {
      float room = plane.distance - plane.normal.x * x - plane.normal.z * z, slope = plane.normal.y;
      if (std::abs(slope) < 1e-5f) {
        if (room < 0) return {};
      } else if (slope < 0) {
        column.bottom = std::max(column.bottom, room / slope);
      } else if (room / slope < column.top) {
        column.top = room / slope, column.upward = slope;
      }
    }
    if (column.bottom > column.top) return {};
    return column;
  }

  Bounds bounds;
  bool isWalkable;

private:
  std::vector<Hull::Face> planes;
};

class Baker {
public:
  Baker(std::span<const NavSolid> given, const NavSettings& settings) : settings(settings) {
    for (bool walkable : {true, false})  // what takes ground away comes last
      for (const NavSolid& solid : given)
        if (solid.isWalkable == walkable) solids.emplace_back(solid);
    area = solids.front().bounds;
    for (const Planes& solid : solids) area.Include(solid.bounds);
    constexpr float mostCells = 4000;  // along one side
    cell = std::max({settings.cell, area.Size().x / mostCells, area.Size().z / mostCells});
    step = std::max(settings.climb / 4, area.Size().y / RC_SPAN_MAX_HEIGHT * 1.01f);
    rcCalcGridSize(&area.min.x, &area.max.x, cell, &width, &depth);
  }

  NavMeshOwner Bake() {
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

private:
  HeightField Fill() {
    HeightField field(rcAllocHeightfield());
    rcCreateHeightfield(&log, *field, width, depth, &area.min.x, &area.max.x, cell, step);
    float level = std::cos(settings.slope * toRadians);
    for (const Planes& solid : solids) {
      Bounds reach{(solid.bounds.min - area.min) / cell, (solid.bounds.max - area.min) / cell};
      int mergeWithin = solid.isWalkable ? InSteps(settings.climb) : -1;
      for (int z = std::max(int(reach.min.z), 0); z <= std::min(int(reach.max.z), depth - 1); ++z)
        for (int x = std::max(int(reach.min.x), 0); x <= std::min(int(reach.max.x), width - 1); ++x) {
          auto column = solid.At(area.min.x + (float(x) + 0.5f) * cell, area.min.z + (float(z) + 0.5f) * cell);
          if (!column) continue;
          int top = std::max(Height(column->top), 1), bottom = std::clamp(Height(column->bottom), 0, top - 1);
          bool isGround = solid.isWalkable && column->upward >= level;
          rcAddSpan(&log, *field, x, z, uint16_t(bottom), uint16_t(top), isGround ? RC_WALKABLE_AREA : RC_NULL_AREA,
                    mergeWithin);
        }
    }
    return field;
  }
  int Height(float y) const { return int(std::lround((y - area.min.y) / step)); }
  int InSteps(float height) const { return int(std::floor(height / step + 0.01f)); }

  CompactField Open(rcHeightfield& solid) {
    int height = InSteps(settings.height);
    rcFilterWalkableLowHeightSpans(&log, height, solid);
    CompactField open(rcAllocCompactHeightfield());
    rcBuildCompactHeightfield(&log, height, InSteps(settings.climb), solid, *open);
    rcErodeWalkableArea(&log, int(std::ceil(settings.radius / cell)), *open);
    rcBuildDistanceField(&log, *open);
    constexpr int smallest = 8, merged = 400;  // cells of a region
    rcBuildRegions(&log, *open, 0, smallest, merged);
    return open;
  }

  NavMeshOwner Finish(const rcPolyMesh& polygons, const rcPolyMeshDetail& details) {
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

    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&params, &data, &size)) {
      LogError("the ground is too large for one navigation mesh: make its cells larger");
      return {};
    }
    NavMeshOwner mesh(dtAllocNavMesh());
    mesh->init(data, size, DT_TILE_FREE_DATA);
    const dtMeshTile& tile = *const_cast<const dtNavMesh&>(*mesh).getTile(0);
    Settle(tile.verts, tile.header->vertCount);
    Settle(tile.detailVerts, tile.header->detailVertCount);
    return mesh;
  }

  /// From the steps of the height field down to the real ground.
  void Settle(float* points, int count) const {
    for (float* point = points; point < points + 3 * count; point += 3) {
      float most = point[1] + settings.climb, ground = -std::numeric_limits<float>::infinity();
      for (const Planes& solid : solids) {
        if (!solid.isWalkable || point[0] < solid.bounds.min.x || point[0] > solid.bounds.max.x ||
            point[2] < solid.bounds.min.z || point[2] > solid.bounds.max.z)
          continue;
        auto column = solid.At(point[0], point[2]);
        if (column && column->top <= most) ground = std::max(ground, column->top);
      }
      if (std::abs(ground - point[1]) <= settings.climb) point[1] = ground;
    }
  }

  const NavSettings& settings;
  std::vector<Planes> solids;
  Bounds area;
  float cell, step;  // sizes across and up
  int width = 0, depth = 0;
  rcContext log{false};
};

}  // namespace

void FreeNavMesh::operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }

NavMeshOwner BakeNavMesh(std::span<const NavSolid> solids, const NavSettings& settings) {
  if (solids.empty()) return {};
  return Baker(solids, settings).Bake();
}

}  // namespace Engine
