/*
 * Builds the basic shapes around the origin, finer or coarser as the detail asks. Round ones are
 * an outline turned around the y axis; boxes are six bent grids or 24 joined corners. Make() picks
 * the builder and its counts, and ShapeMesh() calls it once for each pair of shape and detail,
 * then smooths, welds and keeps the result. The builders therefore may leave corners double and
 * normals unset, but their triangles have to face outward.
 */
#include "engine/graphics/meshes/shapes.h"

namespace Engine {

/// Turns an outline, from bottom to top as (radius, height), around the y axis.
static MeshData Turned(const std::vector<Vec2>& outline, int segments) {
  MeshData mesh;
  // One corner more than there are segments: with 4 segments a row has 5, and the remainder below
  // puts the last exactly on the first, so the seam closes and can be welded.
  uint32_t row = uint32_t(segments) + 1;
  for (Vec2 point : outline)
    for (int i = 0; i <= segments; ++i) {
      float angle = 2 * pi * float(i % segments) / float(segments);
      mesh.vertices.push_back({{point.x * std::cos(angle), point.y, point.x * std::sin(angle)}});
    }
  for (uint32_t level = 0; level + 1 < outline.size(); ++level)
    for (uint32_t i = 0; i < uint32_t(segments); ++i) {
      uint32_t low = level * row + i, high = low + row;
      // Where the outline touches the axis, a whole row falls on one point, and a triangle with
      // two corners there would have no area. Hence the exact test against 0.
      if (outline[level].x > 0) mesh.AddTriangle(low, high, low + 1);
      if (outline[level + 1].x > 0) mesh.AddTriangle(low + 1, high, high + 1);
    }
  return mesh;
}

static void AddArc(std::vector<Vec2>& outline, float middle, float radius, float from, float to, int steps) {
  for (int i = 0; i <= steps; ++i) {
    float angle = (from + (to - from) * float(i) / float(steps)) * toRadians;
    float across = std::cos(angle) * radius;
    // The cosine of 90 degrees does not come out as exactly 0, but Turned() needs a true 0 to see
    // that the outline has reached the axis.
    outline.push_back({across < 1e-4f ? 0 : across, middle + std::sin(angle) * radius});
  }
}

static MeshData Sphere(int segments, int rings) {
  std::vector<Vec2> outline;
  AddArc(outline, 0, 0.5f, -90, 90, rings);
  return Turned(outline, segments);
}

static MeshData Capsule(int segments, int rings) {
  std::vector<Vec2> outline;
  // Two quarter circles whose ends, at heights -0.25 and 0.25, are joined by the straight side.
  // The whole is 1 high and 0.5 wide.
  AddArc(outline, -0.25f, 0.25f, -90, 0, rings);
  AddArc(outline, 0.25f, 0.25f, 0, 90, rings);
  return Turned(outline, segments);
}

static MeshData Torus(int segments, int rings) {
  std::vector<Vec2> outline;
  for (int i = 0; i <= rings; ++i) {
    // Starts at the inner side and runs down first, then up along the outer side, so that the
    // triangles face away from the tube. The remainder closes the ring exactly.
    float angle = -2 * pi * float(i % rings) / float(rings);
    outline.push_back({0.38f - std::cos(angle) * 0.12f, std::sin(angle) * 0.12f});
  }
  return Turned(outline, segments);
}

/// A cube whose edges are rounded by `round`, in `steps` bands, and whose top is `top` times as wide as its bottom.
static MeshData RoundedBox(float round, float top, int steps) {
  // Where the grid lines of each face lie, close together near the edges. With a `round` of 0.18
  // and 3 steps they are -0.5, -0.476, -0.41 and -0.32, then the same mirrored: 8 in all. With 0
  // steps only -0.5 and 0.5 remain.
  std::vector<float> cuts;
  for (int i = 0; i < steps; ++i) cuts.push_back(-0.5f + round * (1 - std::cos(pi / 2 * float(i) / float(steps))));
  cuts.push_back(-0.5f + round);
  for (int i = steps; i >= 0; --i) cuts.push_back(-cuts[size_t(i)]);

  auto rounded = [&](Vec3 point) {
    // The nearest point of the inner box; what lies outside it is pulled to the distance `round`
    // from there. In the middle of a face that changes nothing. The test avoids normalizing a zero
    // vector, as happens when `round` is 0.
    Vec3 core = glm::clamp(point, Vec3(-0.5f + round), Vec3(0.5f - round));
    if (point != core) point = core + glm::normalize(point - core) * round;
    float width = 1 + (top - 1) * (point.y + 0.5f);
    return Vec3(point.x * width, point.y, point.z * width);
  };
  MeshData mesh;
  uint32_t count = uint32_t(cuts.size());
  for (int face = 0; face < 6; ++face) {
    int axis = face / 2;
    float side = face % 2 ? 0.5f : -0.5f;
    uint32_t first = uint32_t(mesh.vertices.size());
    for (float u : cuts)
      for (float v : cuts) {
        Vec3 point;
        point[axis] = side, point[(axis + 1) % 3] = u, point[(axis + 2) % 3] = v;
        mesh.vertices.push_back({rounded(point)});
      }
    for (uint32_t i = 0; i + 1 < count; ++i)
      for (uint32_t j = 0; j + 1 < count; ++j) {
        uint32_t a = first + i * count + j, b = a + count, c = a + 1, d = b + 1;
        // On the three negative sides the same order would face inward.
        if (face % 2 == 0) std::swap(b, c);
        mesh.AddTriangle(a, b, c);
        mesh.AddTriangle(c, b, d);
      }
  }
  return mesh;
}

/// A cube with its edges and corners cut off by `cut`: 24 corners, and still round when it is small.
static MeshData CutBox(float cut, float top) {
  MeshData mesh;
  // Each bit of a corner's number tells its side on one axis: 5, binary 101, lies at +x, -y, +z.
  // Its three corners in the mesh are 15, 16 and 17, one for each side of the cube that meets
  // there.
  auto side = [](uint32_t corner, int axis) { return corner >> axis & 1 ? 1.0f : -1.0f; };
  for (uint32_t corner = 0; corner < 8; ++corner)
    for (int axis = 0; axis < 3; ++axis) {  // that of the side it belongs to
      Vec3 point = Vec3(side(corner, 0), side(corner, 1), side(corner, 2)) * (0.5f - cut);
      point[axis] = side(corner, axis) * 0.5f;
      float width = 1 + (top - 1) * (point.y + 0.5f);
      mesh.vertices.push_back({{point.x * width, point.y, point.z * width}});
    }
  auto add = [&](uint32_t a, uint32_t b, uint32_t c) {
    Vec3 from = mesh.vertices[a].place;
    // The box is convex around the origin, so a triangle faces outward when its normal points away
    // from there. Callers may name the corners in either order.
    bool outward = glm::dot(glm::cross(mesh.vertices[b].place - from, mesh.vertices[c].place - from), from) > 0;
    mesh.AddTriangle(a, outward ? b : c, outward ? c : b);
  };
  for (uint32_t corner = 0; corner < 8; ++corner) {
    add(corner * 3, corner * 3 + 1, corner * 3 + 2);
    for (uint32_t axis = 0; axis < 3; ++axis) {
      uint32_t next = corner | 1u << axis, second = (axis + 1) % 3, third = (axis + 2) % 3;
      // Each edge is taken only from its lower end, which gives 12 edges. The test of `second`
      // further down likewise leaves one visit for each of the 6 sides: 8 + 24 + 12 = 44
      // triangles.
      if (next == corner) continue;
      add(corner * 3 + second, next * 3 + second, corner * 3 + third);  // the edge along this axis
      add(next * 3 + second, next * 3 + third, corner * 3 + third);
      uint32_t opposite = next | 1u << second;
      if (corner >> second & 1) continue;
      add(corner * 3 + third, next * 3 + third, (corner | 1u << second) * 3 + third);  // half of a side, and the other
      add(next * 3 + third, opposite * 3 + third, (corner | 1u << second) * 3 + third);
    }
  }
  return mesh;
}

/// A triangle drawn out along z, with its edges cut off by `cut`.
static MeshData Wedge(float cut) {
  const Vec2 corners[] = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0, 0.5f}}, middle(0, -1 / 6.0f);
  std::vector<Vec2> gable;
  for (int i = 0; i < 3; ++i) {
    // Each corner is replaced by two points, one towards the previous corner and one towards the
    // next, so the gable has 6 points in place of 3 and still runs counter-clockwise.
    gable.push_back(glm::mix(corners[i], corners[(i + 2) % 3], cut));
    if (cut > 0) gable.push_back(glm::mix(corners[i], corners[(i + 1) % 3], cut));
  }
  std::vector<Vec2> slices{{-0.5f, 1}, {0.5f, 1}};  // where along z, and how large
  // The base lies 1/3 below `middle`, so shrinking by 3 * cut lifts it by just `cut`, as far as
  // the slice moves along z: 0.03 both ways for a cut of 0.03.
  if (cut > 0) slices = {{-0.5f, 1 - 3 * cut}, {cut - 0.5f, 1}, {0.5f - cut, 1}, {0.5f, 1 - 3 * cut}};

  MeshData mesh;
  for (Vec2 slice : slices)
    for (Vec2 point : gable) mesh.vertices.push_back({Vec3(glm::mix(middle, point, slice.y), slice.x)});
  const uint32_t count = uint32_t(gable.size()), last = uint32_t(mesh.vertices.size()) - count;
  for (uint32_t i = 0; i < last; ++i) {
    // Wraps around within its own slice: with 6 points, 11 is followed by 6, not by 12.
    uint32_t next = i - i % count + (i + 1) % count;
    mesh.AddTriangle(i, next, i + count);
    mesh.AddTriangle(next, next + count, i + count);
  }
  for (uint32_t i = 1; i + 1 < count; ++i) {
    // Both ends are closed by a fan from their first point, in opposite orders because they face
    // opposite ways.
    mesh.AddTriangle(0, i + 1, i);
    mesh.AddTriangle(last, last + i, last + i + 1);
  }
  return mesh;
}

static MeshData Quad() {
  MeshData mesh;
  for (Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 0), Vec2(1, 1)})
    mesh.vertices.push_back({Vec3(corner - 0.5f, 0), {0, 0, -1}, corner});
  // The corners run clockwise in x and y, which makes both triangles face -z, as the normal says.
  mesh.indices = {0, 1, 2, 2, 1, 3};
  return mesh;
}

using Outline = std::vector<Vec2>;

/// With another point on the curve between each two, where it does not reach the axis.
static Outline Finer(const Outline& outline) {
  Outline finer{outline[0]};
  for (size_t i = 0; i + 1 < outline.size(); ++i) {
    if (i > 0 && i + 2 < outline.size())
      finer.push_back((9.0f * (outline[i] + outline[i + 1]) - outline[i - 1] - outline[i + 2]) / 16.0f);
    finer.push_back(outline[i + 1]);
  }
  return finer;
}

// Whatever the detail, the same points stand furthest out.
static Outline ConeOutline(Detail detail) {
  if (detail == Detail::Lowest) return {{0, -0.5f}, {0.53f, -0.45f}, {0, 0.5f}};
  if (detail == Detail::Low) return {{0, -0.5f}, {0.53f, -0.45f}, {0.3f, 0.12f}, {0, 0.5f}};
  Outline outline{{0, -0.5f}, {0.5f, -0.5f}, {0.53f, -0.42f}, {0.4f, -0.08f}, {0.2f, 0.3f}, {0, 0.5f}};
  return detail == Detail::High ? Finer(outline) : outline;
}

static Outline HalfSphereOutline(Detail detail) {
  if (detail == Detail::Lowest) return {{0, -0.06f}, {0.53f, 0}, {0.38f, 0.34f}, {0, 0.5f}};
  if (detail == Detail::Low) return {{0, -0.06f}, {0.53f, 0}, {0.45f, 0.24f}, {0.22f, 0.45f}, {0, 0.5f}};
  Outline outline{{0, -0.06f}, {0.5f, -0.06f}, {0.53f, 0}, {0.47f, 0.2f}, {0.33f, 0.38f}, {0.15f, 0.48f}, {0, 0.5f}};
  return detail == Detail::High ? Finer(outline) : outline;
}

static Outline CylinderOutline(Detail detail) {
  if (detail >= Detail::Low) return {{0, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {0, 0.5f}};
  return {{0, -0.5f}, {0.44f, -0.5f}, {0.5f, -0.44f}, {0.5f, 0.44f}, {0.44f, 0.5f}, {0, 0.5f}};
}

static MeshData Make(Shape shape, Detail detail);

/// Four sides around, pointed at both ends, a little too wide: its blurred shadow has the right size.
static MeshData MakeShadow(Shape shape) {
  switch (shape) {
    case Shape::Capsule:
      return Turned({{0, -0.5f}, {0.33f, 0}, {0, 0.5f}}, 4);
    case Shape::Cone:
      return Turned({{0, -0.5f}, {0.6f, -0.42f}, {0, 0.5f}}, 4);
    case Shape::HalfSphere:
      return Turned({{0, -0.06f}, {0.6f, 0.06f}, {0, 0.5f}}, 4);
    case Shape::Sphere:
      return Turned({{0, -0.5f}, {0.6f, 0}, {0, 0.5f}}, 4);
    default:
      // Asks for the lowest detail, not for the shadow again, so the two functions don't call each
      // other forever.
      return Make(shape, Detail::Lowest);
  }
}

static MeshData Make(Shape shape, Detail detail) {
  if (detail == Detail::Shadow) return MakeShadow(shape);
  // From fine to coarse, indexed by the detail. There is no entry for shadows, so they have to be
  // answered before this.
  constexpr int around[] = {24, 12, 8, 6}, rings[] = {14, 8, 5, 3}, ends[] = {6, 3, 2, 1}, bands[] = {3, 1, 0, 0};
  int segments = around[int(detail)], end = ends[int(detail)], band = bands[int(detail)];
  switch (shape) {
    case Shape::Sphere:
      return Sphere(segments, rings[int(detail)]);
    case Shape::Capsule:
      // The coarsest entry would leave 6 - 2 = 4 segments, which is raised to 5.
      return Capsule(std::max(segments - 2, 5), end);
    case Shape::Box:
      // Without bands the edges must not be rounded either: that leaves the plain cube, whose 24
      // corners weld to 8.
      return detail == Detail::Low ? CutBox(0.12f, 1) : RoundedBox(band ? 0.18f : 0, 1, band);
    case Shape::Torso:
      return detail == Detail::Low ? CutBox(0.17f, 0.8f) : RoundedBox(band ? 0.26f : 0, 0.8f, band);
    case Shape::Cone:
      return Turned(ConeOutline(detail), segments);
    case Shape::HalfSphere:
      return Turned(HalfSphereOutline(detail), segments);
    case Shape::Cylinder:
      return Turned(CylinderOutline(detail), segments);
    case Shape::Torus:
      return Torus(segments, 4 + end);
    case Shape::Block:
      return band ? CutBox(0.05f, 1) : RoundedBox(0, 1, 0);
    case Shape::Wedge:
      return Wedge(band ? 0.03f : 0);
    case Shape::Quad:
      return Quad();
  }
  return {};
}

const MeshData& ShapeMesh(Shape shape, Detail detail) {
  static std::array<std::array<MeshData, detailCount>, shapeCount> meshes;
  MeshData& mesh = meshes[size_t(shape)][size_t(detail)];
  // No corners means not built yet. The meshes are static, so the reference handed out stays
  // valid.
  if (mesh.vertices.empty()) {
    mesh = Make(shape, detail);
    // Normals first: welding compares them, and corners at one place have the same normal only
    // after this.
    mesh.ComputeNormals();
    mesh.Weld();
  }
  return mesh;
}

}  // namespace Engine
