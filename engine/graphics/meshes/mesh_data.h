/// Corners and triangles, as code builds, merges and reads them.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// Red in the lowest byte, as the graphics processor reads it.
constexpr uint32_t Pack(Color color) {
  auto byte = [](float part) { return uint32_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

struct Vertex {
  Vec3 place{0};
  Vec3 normal{0, 1, 0};
  Vec2 uv{0};
  uint32_t color = ~0u;  // packed
};

/// Seen from outside, the corners of a triangle run counter-clockwise around its normal.
struct MeshData {
  std::vector<Vertex> vertices;
  std::vector<uint32_t> indices;

  /// Appends another mesh, placed and tinted.
  void Add(const MeshData& other, const Mat4& place = Mat4(1), Color tint = {});
  void AddTriangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }
  /// Smooth ones, shared by all corners at one place.
  void ComputeNormals();
  /// One corner in place of all that are alike.
  void Weld();
  Bounds GetBounds() const;
};

}  // namespace Engine
