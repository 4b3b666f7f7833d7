/*
 * Appends, smooths and thins out lists of corners and triangles. Places and normals are compared
 * on a grid, so that small rounding errors don't keep corners apart. ComputeNormals() belongs
 * before Weld(), which merges only corners whose normals agree too.
 */
#include "engine/graphics/meshes/mesh_data.h"

namespace Engine {

// Multiplies byte by byte, where 255 stands for 1, and the 127 rounds to the nearest: 128 by 128
// gives (16384 + 127) / 255 = 64.
static uint32_t Tinted(uint32_t color, uint32_t tint) {
  if (tint == ~0u) return color;
  uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8)
    result |= ((color >> shift & 255) * (tint >> shift & 255) + 127) / 255 << shift;
  return result;
}

void MeshData::Add(const MeshData& other, const Mat4& place, Color tint) {
  // The inverse transpose keeps normals upright on their surface when the scale is uneven.
  glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
  // Mirroring reverses the way corners run, so two of them change places below to keep the
  // triangle facing outward.
  bool mirrored = glm::determinant(glm::mat3(place)) < 0;
  uint32_t first = uint32_t(vertices.size()), packed = Pack(tint);
  vertices.reserve(vertices.size() + other.vertices.size());
  for (const Vertex& vertex : other.vertices)
    vertices.push_back({Vec3(place * Vec4(vertex.place, 1)), Normalized(turn * vertex.normal), vertex.uv,
                        Tinted(vertex.color, packed)});
  indices.reserve(indices.size() + other.indices.size());
  for (size_t i = 0; i + 2 < other.indices.size(); i += 3) {
    const uint32_t* corner = &other.indices[i];
    AddTriangle(first + corner[0], first + corner[mirrored ? 2 : 1], first + corner[mirrored ? 1 : 2]);
  }
}

/// Corners within a tenth of a millimetre count as one.
static glm::ivec3 Spot(Vec3 place) { return glm::ivec3(glm::round(place * 1e4f)); }
struct SpotHash {
  size_t operator()(glm::ivec3 spot) const {
    return size_t(spot.x) * 73856093 ^ size_t(spot.y) * 19349663 ^ size_t(spot.z) * 83492791;
  }
};

void MeshData::ComputeNormals() {
  std::unordered_map<glm::ivec3, Vec3, SpotHash> sums;
  for (size_t i = 0; i + 2 < indices.size(); i += 3) {
    Vec3 a = vertices[indices[i]].place, b = vertices[indices[i + 1]].place, c = vertices[indices[i + 2]].place;
    // Its length is twice the area of the triangle, so large triangles bend the normal more than
    // small ones.
    Vec3 weighted = glm::cross(b - a, c - a);
    for (Vec3 corner : {a, b, c}) sums.try_emplace(Spot(corner), 0.0f).first->second += weighted;
  }
  for (Vertex& vertex : vertices) {
    auto sum = sums.find(Spot(vertex.place));
    // Corners without triangles, or whose sum cancels out, keep the normal they had.
    if (sum != sums.end() && sum->second != Vec3(0)) vertex.normal = glm::normalize(sum->second);
  }
}

void MeshData::Weld() {
  struct Hash {
    size_t operator()(const Vertex& v) const { return SpotHash()(Spot(v.place)) * 31 + SpotHash()(Spot(v.normal)); }
  };
  struct Same {
    bool operator()(const Vertex& a, const Vertex& b) const {
      return Spot(a.place) == Spot(b.place) && Spot(a.normal) == Spot(b.normal) && a.uv == b.uv && a.color == b.color;
    }
  };
  std::unordered_map<Vertex, uint32_t, Hash, Same> numbers;
  std::vector<Vertex> kept;
  for (uint32_t& index : indices) {
    // The number is that of the next free place in `kept`, and is used only if no like corner came
    // before. Corners that no index names are dropped.
    auto [entry, isNew] = numbers.try_emplace(vertices[index], uint32_t(kept.size()));
    if (isNew) kept.push_back(vertices[index]);
    index = entry->second;
  }
  vertices = std::move(kept);
}

Bounds MeshData::GetBounds() const {
  if (vertices.empty()) return {};
  Bounds bounds{vertices[0].place, vertices[0].place};
  for (const Vertex& vertex : vertices) bounds.Include({vertex.place, vertex.place});
  return bounds;
}

}  // namespace Engine
