/// Corners and triangles on the graphics processor, shared by everything that shows them. Built in code, or described
/// in content as a few basic shapes:
///
///   # content/meshes/crate.yaml
///   parts:
///     - { shape: Box, color: "#b98a52" }
///     - { shape: Box, color: "#8a5a3c", size: [1.04, 0.1, 1.04], at: [0, 0.3, 0] }
#pragma once
#include "engine/assets/asset.h"
#include "engine/graphics/meshes/shapes.h"

namespace Engine {

struct MeshPart {
  Shape shape = Shape::Box;
  Color color;
  Vec3 size{1}, at{0}, turn{0};
  FIELDS(MeshPart, shape, color, size, at, turn)
};

class Mesh : public Asset {
public:
  std::vector<MeshPart> parts;
  FIELDS(Mesh, parts)

  Mesh() = default;
  explicit Mesh(MeshData data) { Set(std::move(data)); }
  ~Mesh() override;
  void Set(MeshData data);
  const MeshData& Data() const { return data; }
  const Bounds& Size() const { return size; }
  void OnLoaded() override;

  // Known to content as "quad" and "plane".
  /// Upright, one unit wide and high, seen by who looks along z.
  static Mesh& Quad();
  /// Flat on the ground, one unit wide and long.
  static Mesh& Plane();

  /// For the .cpp files that draw.
  unsigned Vertices() const;

private:
  void Release() const;

  MeshData data;
  Bounds size;
  mutable unsigned vertices = 0;
  mutable int context = 0;
};
ASSET_FOLDER(meshes, Mesh)

}  // namespace Engine
