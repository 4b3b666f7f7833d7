/*
 * Measures the built-in shapes in each level of detail, and meshes merged from them, by signed
 * volume. Since the sign depends on the winding of the triangles, one number reveals both a wrong
 * size and faces that point inward.
 */
#include "engine/graphics/meshes/shapes.h"

#include <doctest/doctest.h>

using namespace Engine;

static float Volume(const MeshData& mesh) {
  float sum = 0;
  for (size_t i = 0; i < mesh.indices.size(); i += 3) {
    auto corner = [&](size_t k) { return mesh.vertices[mesh.indices[i + k]].place; };
    // Each triangle forms a tetrahedron with the origin. Those facing away from it add volume and
    // those facing it take some off, so a closed mesh gives its volume wherever it stands.
    sum += glm::dot(corner(0), glm::cross(corner(1), corner(2))) / 6;
  }
  return sum;
}

TEST_CASE("every shape is closed, faces outward and keeps its size in all details") {
  for (int shape = 0; shape < shapeCount; ++shape) {
    // A quad is flat and encloses nothing.
    if (Shape(shape) == Shape::Quad) continue;
    float fine = Volume(ShapeMesh(Shape(shape), Detail::High));
    CHECK(fine > 0.09f);
    size_t corners = 1e6;
    for (int detail = 0; detail <= int(Detail::Lowest); ++detail) {
      CAPTURE(shape);
      CAPTURE(detail);
      const MeshData& mesh = ShapeMesh(Shape(shape), Detail(detail));
      CHECK(Volume(mesh) == doctest::Approx(fine).epsilon(0.45));
      CHECK(glm::length(mesh.GetBounds().Size()) == doctest::Approx(1.65f).epsilon(0.2));
      CHECK(mesh.indices.size() <= corners);
      corners = mesh.indices.size();
      // A closed surface has each edge once in each direction, whatever corners are doubled at its seams.
      Vec3 open{0};
      for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        auto place = [&](size_t k) { return mesh.vertices[mesh.indices[i + k]].place; };
        // Every triangle adds an arrow along its normal, as long as twice its area. Over a closed
        // surface they cancel out; a hole leaves a remainder.
        open += glm::cross(place(1) - place(0), place(2) - place(0));
      }
      CHECK(glm::length(open) < 1e-3f);
    }
    // After the loop this holds the count of the coarsest level.
    CHECK(corners < ShapeMesh(Shape(shape), Detail::High).indices.size() / 2);
  }
}

TEST_CASE("merged meshes keep their faces outward, mirrored ones too") {
  MeshData both;
  both.Add(ShapeMesh(Shape::Box, Detail::Low), glm::translate(Mat4(1), {2, 0, 0}));
  float one = Volume(both);
  // Mirroring reverses the winding. If Add didn't turn the triangles back, this box would count as
  // negative and the sum would be 0 instead of two boxes.
  both.Add(ShapeMesh(Shape::Box, Detail::Low), glm::scale(Mat4(1), {-1, 1, 1}), Color::Hex(0xff0000));
  CHECK(Volume(both) == doctest::Approx(2 * one));
  CHECK(both.vertices.back().color == 0xff0000ff);
  // One box spans -0.5 to 0.5 and the other 1.5 to 2.5, 3 in all.
  CHECK(both.GetBounds().Size().x == doctest::Approx(3));
}
