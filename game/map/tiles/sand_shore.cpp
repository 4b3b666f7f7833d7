/*
 * Builds the sand mesh of a module from its rim. GenerateSand has the rim sorted and widened into
 * an outline, adds random points within the bounds, triangulates them all and passes the result to
 * AssignMeshFromData, which gives every vertex its height and hands the mesh to collider and
 * renderer. The rim arrives in the same space as the bounds; from Outline on, points are relative
 * to the middle of the bounds, where the filter's node is placed.
 */
#include "game/map/tiles/sand_shore.h"

#include "engine/physics/collider.h"
#include "engine/random/random.h"
#include "game/map/themes/prop_manager.h"
#include "game/map/tiles/clockwise_comparer.h"

namespace Varnholt {

constexpr int innerSandPoints = 128;
constexpr int smoothingLimit = 8;
constexpr float smoothingTolerance = 4;

void SandShore::SortPoints(std::vector<Vec2>& rim) const {
  std::ranges::stable_sort(rim, ClockwiseComparer{{node->Position().x, node->Position().z}});
}

/// Around the origin: the rim, then what lies between each two of its points.
std::vector<Vec2> SandShore::Outline(std::vector<Vec2> rim, Vec2 center) const {
  // Sorting has to come first, because the midpoints below are taken between neighbours in the
  // list.
  SortPoints(rim);
  // The count is fixed before the loop, so the midpoints being appended don't get midpoints of
  // their own.
  for (size_t i = 1, count = rim.size(); i < count; ++i) rim.push_back((rim[i - 1] + rim[i]) / 2.0f);
  for (Vec2& point : rim) {
    float far = glm::distance(point, center);
    // Moves the point outward along its own ray: at distance 3 with a margin of 0.5 it ends at
    // 3.5. A point on the center has no direction, so it becomes zero instead of being divided by
    // zero.
    point = far > 1e-5f ? (point - center) / far * (far + sandMargin) : Vec2(0);
  }
  return rim;
}

void SandShore::GenerateSand(std::vector<Vec2> rim, const Bounds& bounds, int marker, PropManager& propManager) {
  if (rim.empty()) throw std::runtime_error(node->name + " has no rim cells to lay sand around");
  Vec2 center(bounds.Center().x, bounds.Center().z);
  sandFilter->SetCastsShadow(false);
  sandFilter->node->SetPosition(Vec3(center.x, 0, center.y) + filterOffset);
  sandFilter->node->SetLocalScale(filterScale);

  const std::vector<Vec2> outline = Outline(std::move(rim), center);
  Vec3 extents = bounds.Size() / 2.0f;
  std::vector<PlanePoint> points(1);  // the mean of the outline
  for (int i = 0; i < innerSandPoints; ++i)
    points.push_back(
        {Vec2{engineRandom.Float(-extents.x, extents.x), engineRandom.Float(-extents.z, extents.z)}, marker});
  for (Vec2 point : outline) {
    // Slot 0 was reserved above; each outline point adds its share, so no separate division is
    // needed at the end.
    points[0].place += point / float(outline.size());
    points.push_back({point, marker});
  }
  Triangulation sand = Triangulate(std::move(points));
  sand.Smooth(smoothingLimit, smoothingTolerance);
  AssignMeshFromData(sand, outline);
  propManager.sandFilters.push_back(sandFilter);
}

void SandShore::AssignMeshFromData(const Triangulation& sand, const std::vector<Vec2>& outline) {
  float nearest = 0, farthest = 0;
  for (Vec2 point : outline) {
    float far = glm::length(point);
    // Zero stands for "none found yet", and points in the very middle are passed over so that they
    // can't become the nearest distance.
    if (far > 0 && (nearest == 0 || far < nearest)) nearest = far;
    farthest = std::max(farthest, far);
  }
  MeshData mesh;
  for (const PlanePoint& point : sand.points) {
    // The share is capped at 1, and a distance of zero gives 0 instead of a division by zero.
    auto shareOf = [&](float whole) { return whole > 0 ? std::min(glm::length(point.place) / whole, 1.0f) : 0; };
    // Averages how far out the point is by both measures. At length 2, with farthest 4 and nearest
    // 2, the shares are 0.5 and 1, so the curve is read at 0.9. A curve value of 1 gives height 0,
    // and a value of 0 gives -sandHeight, so the mound's top lies level with the node.
    float height = sandHeight * falloff.At(0.6f * (shareOf(farthest) + shareOf(nearest))) - sandHeight;
    mesh.vertices.push_back({.place = {point.place.x, height, point.place.y}, .uv = point.place});
  }
  // Taking the corners backwards flips the side that each triangle faces.
  for (const auto& corners : sand.corners) mesh.AddTriangle(corners[2], corners[1], corners[0]);
  mesh.ComputeNormals();
  // A collider from an earlier run is used again, so repeated calls don't pile them up. It must
  // get the mesh before the renderer does, as that call moves the data away.
  auto* collider = sandFilter->Get<MeshCollider>();
  (collider ? collider : sandFilter->node->Add<MeshCollider>())->SetMesh(mesh);
  sandFilter->node->SetLayer(Layer("Sand"));
  sandFilter->SetMesh(std::move(mesh));
}

std::vector<Vec3> SandShore::GetSandVertices() const {
  std::vector<Vec3> places;
  // Before there is a mesh the answer is an empty list.
  if (!sandFilter || !sandFilter->GetMesh()) return places;
  for (const Vertex& vertex : sandFilter->GetMesh()->Data().vertices)
    places.push_back(sandFilter->node->ToWorld(vertex.place));
  return places;
}

}  // namespace Varnholt
