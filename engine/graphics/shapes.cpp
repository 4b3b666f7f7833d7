/*
 * Builds the meshes of the basic shapes in several levels of detail, each at its first use.
 * ShapeMesh keeps them in a table and calls Make for a missing one; Make turns the detail into
 * numbers of segments and bands. Round shapes are outlines that Turned sweeps around the y axis,
 * while boxes and torsos are six grids bent by RoundedBox. All triangles have to wind the same way
 * seen from outside, which depends on the direction of the outlines.
 */
#include "engine/graphics/shapes.h"

namespace Engine {

/// Turns an outline, from bottom to top as (radius, height), around the y axis.
static MeshData Turned(const std::vector<Vec2>& outline, int segments) {
  // A row has one vertex more than segments, so low + 1 needs no wrapping. The modulo gives the
  // last one angle 0 again, exactly the place of the first, and the seam has no gap. An outline
  // running downwards would turn the surface inside out.
  MeshData mesh;
  uint32_t row = uint32_t(segments) + 1;
  for (Vec2 point : outline)
    for (int i = 0; i <= segments; ++i) {
      float angle = 2 * pi * float(i % segments) / float(segments);
      mesh.vertices.push_back({{point.x * std::cos(angle), point.y, point.x * std::sin(angle)}});
    }
  // Where the radius is 0 a whole row lies in one point, and the triangle with two corners there
  // is left out. The coarsest cone has 3 rows and 6 segments: 6 triangles below and 6 above, 12 in
  // all.
  for (uint32_t level = 0; level + 1 < outline.size(); ++level)
    for (uint32_t i = 0; i < uint32_t(segments); ++i) {
      uint32_t low = level * row + i, high = low + row;
      if (outline[level].x > 0) mesh.AddTriangle(low, high, low + 1);
      if (outline[level + 1].x > 0) mesh.AddTriangle(low + 1, high, high + 1);
    }
  return mesh;
}

// Angles are in degrees from the horizontal, and steps has to be at least 1. The cosine of 90
// degrees isn't exactly 0 in floats; without the rounding to 0, Turned could take a pole for a
// tiny ring.
static void AddArc(std::vector<Vec2>& outline, float middle, float radius, float from, float to, int steps) {
  for (int i = 0; i <= steps; ++i) {
    float angle = (from + (to - from) * float(i) / float(steps)) * toRadians;
    float across = std::cos(angle) * radius;
    outline.push_back({across < 1e-4f ? 0 : across, middle + std::sin(angle) * radius});
  }
}

static MeshData Sphere(int segments, int rings) {
  std::vector<Vec2> outline;
  AddArc(outline, 0, 0.5f, -90, 90, rings);
  return Turned(outline, segments);
}

// The straight wall needs no points of its own: Turned joins the end of the lower arc at (0.25,
// -0.25) to the start of the upper one at (0.25, 0.25).
static MeshData Capsule(int segments, int rings) {
  std::vector<Vec2> outline;
  AddArc(outline, -0.25f, 0.25f, -90, 0, rings);
  AddArc(outline, 0.25f, 0.25f, 0, 90, rings);
  return Turned(outline, segments);
}

// Starts at the inner side, radius 0.26, and goes through the bottom to the outer side at 0.5 and
// back over the top. So the outline rises outside and falls inside, and both sides face away from
// the tube.
static MeshData Torus(int segments, int rings) {
  std::vector<Vec2> outline;
  for (int i = 0; i <= rings; ++i) {
    float angle = -2 * pi * float(i % rings) / float(rings);
    outline.push_back({0.38f - std::cos(angle) * 0.12f, std::sin(angle) * 0.12f});
  }
  return Turned(outline, segments);
}

/// A cube whose edges are rounded by `round`, in `steps` bands, and whose top is `top` times as wide as its bottom.
static MeshData RoundedBox(float round, float top, int steps) {
  // Cuts lie closer together near the edges. With round 0.18 and 2 steps they are -0.5, -0.447,
  // -0.32 and their mirror images: 6 cuts, so 25 squares on a face. With 0 steps only -0.5 and 0.5
  // remain.
  std::vector<float> cuts;
  for (int i = 0; i < steps; ++i) cuts.push_back(-0.5f + round * (1 - std::cos(pi / 2 * float(i) / float(steps))));
  cuts.push_back(-0.5f + round);
  for (int i = steps; i >= 0; --i) cuts.push_back(-cuts[size_t(i)]);

  auto rounded = [&](Vec3 point) {
    // The core is the nearest point of the box without its rounding. Flat parts stay where they
    // are, while a corner at 0.5 moves in to 0.32 + 0.18 / sqrt(3), about 0.424. With round 0
    // point and core are equal, and the test avoids normalizing a zero vector.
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
        // The axes of u and v follow the face's axis in turn, so a, b, c faces toward the positive
        // side; the negative sides need the opposite order.
        if (face % 2 == 0) std::swap(b, c);
        mesh.AddTriangle(a, b, c);
        mesh.AddTriangle(c, b, d);
      }
  }
  return mesh;
}

/// What stands furthest out of the plain shape stays; only the number of corners changes with the detail.
static MeshData Make(Shape shape, int detail) {
  constexpr int around[] = {20, 12, 8, 6}, half[] = {5, 3, 2, 1}, bands[] = {2, 1, 1, 1};
  int segments = around[detail], rings = half[detail];
  switch (shape) {
    case Shape::Sphere:
      return Sphere(segments, detail == 3 ? 3 : rings * 2 + 1);
    case Shape::Capsule:
      return Capsule(std::max(segments - 2, 5), rings);
    case Shape::Box:
      return detail == 3 ? RoundedBox(0, 1, 0) : RoundedBox(0.18f, 1, bands[detail]);
    case Shape::Torso:
      return detail == 3 ? RoundedBox(0, 0.8f, 0) : RoundedBox(0.26f, 0.8f, bands[detail]);
    case Shape::Cone:
      if (detail == 3) return Turned({{0, -0.5f}, {0.5f, -0.45f}, {0, 0.5f}}, segments);
      return Turned({{0, -0.5f}, {0.5f, -0.5f}, {0.53f, -0.42f}, {0.4f, -0.08f}, {0.2f, 0.3f}, {0, 0.5f}}, segments);
    case Shape::HalfSphere:
      if (detail == 3) return Turned({{0, -0.06f}, {0.5f, -0.06f}, {0.38f, 0.34f}, {0, 0.5f}}, segments);
      return Turned({{0, -0.06f}, {0.5f, -0.06f}, {0.53f, 0}, {0.47f, 0.2f}, {0.33f, 0.38f}, {0.15f, 0.48f}, {0, 0.5f}},
                    segments);
    case Shape::Cylinder:
      if (detail >= 2) return Turned({{0, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {0, 0.5f}}, segments);
      return Turned({{0, -0.5f}, {0.44f, -0.5f}, {0.5f, -0.44f}, {0.5f, 0.44f}, {0.44f, 0.5f}, {0, 0.5f}}, segments);
    default:
      // Any shape without a case of its own also ends up here.
      return Torus(segments, 4 + rings);
  }
}

const MeshData& ShapeMesh(Shape shape, Detail detail) {
  static std::array<std::array<MeshData, detailCount>, shapeCount> meshes;
  MeshData& mesh = meshes[size_t(shape)][size_t(detail)];
  // An empty mesh marks one that isn't built yet. The table never moves, so references given out
  // stay valid.
  if (mesh.vertices.empty()) {
    mesh = Make(shape, int(detail));
    mesh.ComputeNormals();
  }
  return mesh;
}

}  // namespace Engine
