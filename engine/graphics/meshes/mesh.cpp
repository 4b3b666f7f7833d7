/*
 * Keeps corners and triangles in memory and makes the buffers on the graphics processor only when
 * Vertices() asks for them. Set() drops the old buffers, so that the next call uploads the new
 * data.
 */
#include "engine/graphics/meshes/mesh.h"

#include "engine/graphics/gl.h"
#include "engine/graphics/shader.h"

namespace Engine {

Mesh::~Mesh() { Release(); }

void Mesh::Release() const {
  // A name from a lost context is only forgotten, as it may mean something else in the new one.
  if (vertices && context == Gpu::Context()) Gpu::DeleteVertices(vertices);
  vertices = 0;
}

void Mesh::Set(MeshData newData) {
  Release();
  data = std::move(newData);
  size = data.GetBounds();
}

void Mesh::OnLoaded() {
  if (parts.empty()) return;  // it was built in code
  MeshData all;
  for (const MeshPart& part : parts) {
    // Each part is scaled first, then turned, then moved.
    Mat4 place = glm::translate(Mat4(1), part.at) * glm::mat4_cast(FromDegrees(part.turn));
    all.Add(ShapeMesh(part.shape, Detail::Middle), glm::scale(place, part.size), part.color);
  }
  Set(std::move(all));
}

static std::unique_ptr<Mesh> Sheet(Vec3 turn) {
  auto mesh = std::make_unique<Mesh>();
  mesh->parts = {{Shape::Quad, {}, Vec3(1), Vec3(0), turn}};
  mesh->OnLoaded();
  return mesh;
}

Mesh& Mesh::Quad() {
  static auto quad = Sheet({0, 0, 0});
  return *quad;
}

Mesh& Mesh::Plane() {
  static auto plane = Sheet({90, 0, 0});
  return *plane;
}

unsigned Mesh::Vertices() const {
  if (vertices && context == Gpu::Context()) return vertices;
  context = Gpu::Context();
  return vertices = Gpu::MakeVertices(data.vertices, std::as_bytes(std::span(data.indices)), 4 + Shader::eachSlots);
}

}  // namespace Engine
