/*
 * Answers where one can stand, how far a step gets and which polygons lead to a goal, over a
 * Detour mesh baked in tiles. Beside the mesh, `floors` holds a flat copy of its polygons, reread
 * after each bake, so that a step inside one polygon needs no search. New obstacles only put tiles
 * on a list; CatchUp bakes some of them and then rereads the copies. A search gives a list of
 * polygons, which Move and Follow trim as somebody advances and FindCorners turns into points.
 * Without ground there is no mesh, and Nearest and Under give an empty spot.
 */
#include "engine/navigation/nav_mesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

namespace Engine {

constexpr int longestWay = 512;  // polygons
// When the nodes run out, Detour gives the way to the polygon that came nearest to the goal, so a
// way may stop short.
constexpr int mostNodes = 4096;  // looked at for one way
constexpr float pocket = 5;      // square metres: what is smaller and cut off is no ground
// The default filter lets through polygons with at least one flag set; LeaveOutPockets hides a
// polygon by setting its flags to 0.
static const dtQueryFilter everywhere;

/// What is needed to walk about inside one polygon without asking anybody.
struct NavMesh::Floor {
  std::array<Vec2, DT_VERTS_PER_POLYGON> corners;
  int count;
  bool isLevel = true;
  bool isTaken = false;  // into a piece of ground
  float y;

  Floor(const dtMeshTile& tile, int number);
  // The polygon is convex, so a point is outside when it lies left of one edge and right of
  // another. This works for both windings, and a point on an edge is inside. In the square from
  // (0, 0) to (2, 2), the point (3, 1) gives 2 for the first edge and -2 for the second: outside.
  // Height is not looked at.
  bool Contains(Vec3 point) const {
    bool left = false, right = false;
    for (int i = 0; i < count; ++i) {
      Vec2 from = corners[i], edge = corners[i + 1 < count ? i + 1 : 0] - from;
      float side = edge.x * (point.z - from.y) - edge.y * (point.x - from.x);
      left |= side > 0, right |= side < 0;
    }
    return !(left && right);
  }
  // Area seen from above, as a fan of triangles around the first corner; offsets from that corner
  // keep the floats small far from the origin. A 2 by 2 square sums to 0 + 4 + 4 + 0 = 8, halved
  // 4.
  float Size() const {
    float twice = 0;
    for (int i = 0; i < count; ++i) {
      const Vec2 from = corners[i] - corners[0], to = corners[i + 1 < count ? i + 1 : 0] - corners[0];
      twice += from.x * to.y - from.y * to.x;
    }
    return std::abs(twice) / 2;
  }
};

NavMesh::NavMesh(std::span<const NavSolid> solids, const NavSettings& settings)
    : height(settings.height),
      baker(solids, settings),
      mesh(baker.NewMesh()),
      query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {
  if (!mesh) return;
  query->init(mesh.get(), mostNodes);
  for (int tile = 0; tile < baker.TileCount(); ++tile) baker.BakeTile(*mesh, tile);
  ReadFloors();
}

// Stands here because the vector of Floor can only be destroyed where Floor is complete.
NavMesh::~NavMesh() = default;

void NavMesh::SetObstacles(std::span<const NavSolid> solids) {
  // A tile that is hit again while it waits stays in the list once; its bake uses the obstacles
  // the baker has by then.
  for (int tile : baker.SetObstacles(solids))
    if (std::ranges::find(staleTiles, tile) == staleTiles.end()) staleTiles.push_back(tile);
}

bool NavMesh::CatchUp(int mostTiles) {
  if (staleTiles.empty()) return false;
  const int count = std::min(mostTiles, int(staleTiles.size()));
  for (int i = 0; i < count; ++i) baker.BakeTile(*mesh, staleTiles[i]);
  // Must come before ReadFloors, which looks for pockets only when this list is empty.
  staleTiles.erase(staleTiles.begin(), staleTiles.begin() + count);
  ReadFloors();
  return true;
}

NavMesh::Floor::Floor(const dtMeshTile& tile, int number) {
  const dtPoly& polygon = tile.polys[number];
  const dtPolyDetail& detail = tile.detailMeshes[number];
  count = polygon.vertCount;
  y = tile.verts[polygon.verts[0] * 3 + 1];
  for (int j = 0; j < count; ++j) {
    const float* corner = &tile.verts[polygon.verts[j] * 3];
    corners[j] = {corner[0], corner[2]};
    isLevel &= corner[1] == y;
  }
  // The detail mesh may add heights between the corners, so equal corners alone do not make a
  // floor level.
  for (uint32_t j = 0; j < detail.vertCount; ++j) isLevel &= tile.detailVerts[(detail.vertBase + j) * 3 + 1] == y;
}

void NavMesh::ReadFloors() {
  floors.resize(baker.TileCount());
  for (int i = 0; i < baker.TileCount(); ++i) {
    // The cast picks the public overload. The index is the same tile number that decodePolyIdTile
    // reads from a polygon, which is what lets FloorOf look up directly.
    const dtMeshTile& tile = *const_cast<const dtNavMesh&>(*mesh).getTile(i);
    floors[i].clear();
    for (int j = 0; tile.header && j < tile.header->polyCount; ++j) floors[i].emplace_back(tile, j);
  }
  if (staleTiles.empty()) LeaveOutPockets();  // else a gap that moves may seem closed
}

/// Behind a rock or between two buildings: whoever was put there could never leave.
void NavMesh::LeaveOutPockets() {
  struct Piece {
    float size = 0;
    Way polygons;
  };
  std::vector<Piece> pieces;
  // Adds a polygon to the newest piece, once: the mark ends the flood where pieces loop back on
  // themselves.
  auto take = [&](uint32_t polygon) {
    Floor& floor = floors[mesh->decodePolyIdTile(polygon)][mesh->decodePolyIdPoly(polygon)];
    if (std::exchange(floor.isTaken, true)) return;
    pieces.back().size += floor.Size();
    pieces.back().polygons.push_back(polygon);
  };
  for (int i = 0; i < baker.TileCount(); ++i)
    for (size_t j = 0; j < floors[i].size(); ++j) {
      if (floors[i][j].isTaken) continue;
      const Way& polygons = pieces.emplace_back().polygons;
      take(mesh->getPolyRefBase(const_cast<const dtNavMesh&>(*mesh).getTile(i)) | uint32_t(j));
      // The list is also the queue and grows while it is walked, hence an index and no iterator.
      // Links are followed whatever the flags, so ground hidden earlier can come back.
      for (size_t next = 0; next < polygons.size(); ++next) {
        const dtMeshTile* tile = nullptr;
        const dtPoly* polygon = nullptr;
        mesh->getTileAndPolyByRefUnsafe(polygons[next], &tile, &polygon);
        for (uint32_t link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
          take(tile->links[link].ref);
      }
    }
  float largest = 0;
  for (const Piece& piece : pieces) largest = std::max(largest, piece.size);
  // The largest piece stays even when it is small. Pieces of 300, 12 and 2 have the limit 5 and
  // lose the last; pieces of 3 and 1 have the limit 3 and keep the first.
  for (const Piece& piece : pieces)
    for (uint32_t polygon : piece.polygons) mesh->setPolyFlags(polygon, piece.size >= std::min(pocket, largest));
}

const NavMesh::Floor& NavMesh::FloorOf(uint32_t polygon) const {
  return floors[mesh->decodePolyIdTile(polygon)][mesh->decodePolyIdPoly(polygon)];
}

Vec3 NavMesh::OnGround(uint32_t polygon, Vec3 point) const {
  const Floor& floor = FloorOf(polygon);
  if (floor.isLevel)
    point.y = floor.y;
  else
    query->getPolyHeight(polygon, &point.x, &point.y);
  return point;
}

NavMesh::Spot NavMesh::Nearest(Vec3 point, float within) const {
  if (!mesh) return {};
  // Boxes grow eightfold up to the limit: for 10 they are 1, 8 and 10.
  for (float reach = 1;; reach *= 8) {  // most are near: look there first
    reach = std::min(reach, within);
    Vec3 half(reach);
    Spot spot;
    query->findNearestPoly(&point.x, &half.x, &everywhere, &spot.polygon, &spot.place.x);
    // The corners of the box are farther away than `reach`; something nearer may lie just outside
    // a face, so such a find calls for the larger box.
    if (spot && glm::distance(spot.place, point) <= reach) return spot;
    if (!(reach < within)) return {};
  }
}

NavMesh::Spot NavMesh::Under(Vec3 point, float aside) const {
  if (!mesh) return {};
  Vec3 half{aside, height, aside};
  Spot spot;
  query->findNearestPoly(&point.x, &half.x, &everywhere, &spot.polygon, &spot.place.x);
  // The box only chooses polygons by their bounds, and the place found may lie outside it, so the
  // distance aside is measured again.
  return spot && glm::length(Flat(spot.place - point)) <= aside ? spot : Spot();
}

/// The polygons just walked through, first to last, come before those that are still ahead.
static void KeepUp(NavMesh::Way& way, std::span<const dtPolyRef> walked) {
  // Looks from the last polygon walked for one that is on the way. With the way 1 2 3 4 and walked
  // 1 2 5, it finds 2, drops 1 and puts 5 in front: 5 2 3 4. When none is known, the way stays as
  // it was.
  for (size_t back = 0; back < walked.size(); ++back) {
    auto known = std::find(way.begin(), way.end(), walked[walked.size() - 1 - back]);
    if (known == way.end()) continue;
    way.erase(way.begin(), known);
    way.insert(way.begin(), walked.rbegin(), walked.rbegin() + ptrdiff_t(back));
    return;
  }
}

NavMesh::Spot NavMesh::Move(const Spot& from, Vec3 step, Way& way) const {
  Vec3 to = from.place + step;
  if (FloorOf(from.polygon).Contains(to)) return {OnGround(from.polygon, to), from.polygon};
  std::array<dtPolyRef, 32> walked;
  int count = 0;
  Spot spot = from;
  query->moveAlongSurface(from.polygon, &from.place.x, &to.x, &everywhere, &spot.place.x, walked.data(), &count,
                          int(walked.size()));
  if (count == 0) return from;
  spot.polygon = walked[count - 1];
  // Detour slides the point along without fitting its height to the ground.
  spot.place = OnGround(spot.polygon, spot.place);
  KeepUp(way, {walked.data(), size_t(count)});
  return spot;
}

NavMesh::Spot NavMesh::Follow(const Spot& from, Vec3 place, float aside, Way& way) const {
  // Contains looks from above only; the height keeps somebody put on another storey from matching
  // the old polygon.
  if (from && std::abs(place.y - from.place.y) < height && FloorOf(from.polygon).Contains(place))
    return {OnGround(from.polygon, place), from.polygon};
  Spot spot = Under(place, aside);
  // When the new polygon is not on the way, or there is none, this empties the way.
  way.erase(way.begin(), std::find(way.begin(), way.end(), spot.polygon));
  return spot;
}

/// The polygons along a straight line; false when it leaves the ground.
bool NavMesh::Cross(const Spot& from, Vec3 to, Way& crossed) const {
  std::array<dtPolyRef, longestWay> found;
  dtRaycastHit hit{};
  hit.path = found.data(), hit.maxPath = longestWay;
  query->raycast(from.polygon, &from.place.x, &to.x, &everywhere, 0, &hit);
  crossed.assign(found.begin(), found.begin() + hit.pathCount);
  constexpr float there = 0.999f;  // turns lie on the very edge
  // Detour sets `t` to a huge number when the line arrives and otherwise to the part of it before
  // the wall.
  return hit.t >= there && hit.pathCount > 0;
}

/// A search goes from the middle of one edge to the next. From each turn that is left, this goes straight on to the
/// farthest turn that can be seen.
void NavMesh::Straighten(const Spot& from, const Spot& to, Way& way) const {
  constexpr int mostTurns = 16;
  std::array<Vec3, mostTurns> turns;
  std::array<dtPolyRef, mostTurns> entered;
  int count = 0;
  query->findStraightPath(&from.place.x, &to.place.x, way.data(), int(way.size()), &turns[0].x, nullptr, entered.data(),
                          &count, mostTurns);
  // Kept between calls to save allocations, so only one thread at a time may look for ways.
  static Way direct;
  for (int near = 0; near + 2 < count; ++near)
    for (int far = count - 1; far >= near + 2; --far) {
      const auto begin = std::ranges::find(way, entered[near]);
      if (begin == way.end() || !Cross({turns[near], entered[near]}, turns[far], direct)) continue;
      const auto end = std::find(begin, way.end(), direct.back());
      if (end == way.end()) continue;
      // The straight piece holds both of its ends, so the seams fit: 1 2 3 4 5 with 2 7 4 becomes
      // 1 2 7 4 5.
      way.insert(way.erase(begin, end + 1), direct.begin(), direct.end());
      // The loop adds one, and so goes on from `far`.
      near = far - 1;
      break;
    }
}

NavMesh::Spot NavMesh::FindWay(const Spot& from, const Spot& to, Way& way) const {
  // The line is followed from above, so it may arrive under or over the goal; only the right last
  // polygon counts.
  if (Cross(from, to.place, way) && way.back() == to.polygon) return to;
  std::array<dtPolyRef, longestWay> found;
  int count = 0;
  query->findPath(from.polygon, to.polygon, &from.place.x, &to.place.x, &everywhere, found.data(), &count, longestWay);
  way.assign(found.begin(), found.begin() + count);
  if (way.empty()) return {};
  Straighten(from, to, way);
  if (way.back() == to.polygon) return to;
  // The search stopped short: end at the point of its last polygon that is closest to the goal.
  Spot end{to.place, way.back()};
  query->closestPointOnPoly(end.polygon, &to.place.x, &end.place.x, nullptr);
  return end;
}

void NavMesh::FindCorners(const Spot& from, Vec3 to, const Way& way, std::vector<Vec3>& corners) const {
  std::array<float, longestWay * 3> found;
  int count = 0;
  if (!way.empty())
    query->findStraightPath(&from.place.x, &to.x, way.data(), int(way.size()), found.data(), nullptr, nullptr, &count,
                            longestWay);
  corners.clear();
  for (int i = 0; i < count; ++i) corners.push_back({found[i * 3], found[i * 3 + 1], found[i * 3 + 2]});
}

}  // namespace Engine
