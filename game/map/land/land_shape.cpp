/*
 * Turns packed binary files into land shapes and tile meshes. A reader walks once through the
 * bytes from front to back, so fields must be read in exactly the order in which they were
 * written. A land with the mirrored prefix comes from the same file as the plain one and is
 * flipped in memory after reading.
 */
#include "game/map/land/land_shape.h"

#include <cstring>

#include "engine/assets/files.h"

namespace Varnholt {

namespace {

/// Reads what tools/land/land_file.py writes.
class LandFile {
public:
  explicit LandFile(const std::string& path) : left(PackedFile(path).value()) {}

  template <class T>
  T One() {
    T value;
    Take(&value, sizeof value);
    return value;
  }
  template <class T>
  std::vector<T> List() {
    // A list is a 32-bit count followed by that many raw elements.
    std::vector<T> list(One<uint32_t>());
    if (!list.empty()) Take(list.data(), list.size() * sizeof(T));
    return list;
  }
  MeshData OneMesh() {
    MeshData mesh;
    for (const Corner& corner : List<Corner>())
      mesh.vertices.push_back({Vec3(corner.place[0], corner.place[1], corner.place[2]) / stepsPerMetre,
                               Vec3(corner.normal[0], corner.normal[1], corner.normal[2]) / 127.0f,
                               Vec2(corner.uv[0], corner.uv[1]) / 32.0f, corner.color});
    // Indices are stored in 16 bits and widened here, so one mesh can address at most 65536
    // corners.
    std::vector<uint16_t> indices = List<uint16_t>();
    mesh.indices.assign(indices.begin(), indices.end());
    return mesh;
  }

  // Places and shore distances are whole steps: 640 is 2.5 metres, and 16 bits reach just under
  // 128 metres either way.
  static constexpr float stepsPerMetre = 256;

private:
  // Copied byte for byte, 16 to a corner without padding, so a change of order or type changes the
  // file format. The fourth byte of the normal is not used.
  struct Corner {
    int16_t place[3];
    int8_t normal[4], uv[2];
    uint32_t color;
  };

  void Take(void* into, size_t count) {
    if (count > left.size()) throw std::runtime_error("a land file ends too early");
    std::memcpy(into, left.data(), count);
    left = left.subspan(count);
  }

  Bytes left;
};

}  // namespace

/// West for east.
static void Mirror(LandShape& land) {
  Rect& area = land.shore.area;
  // The old east edge becomes the west one: an area from 10 to 30 starts at -30 afterwards.
  area.min.x = -area.Max().x;
  auto& distances = land.shore.distances;
  // Steps a whole row at a time, so the distances must fill complete rows of size.x.
  for (auto row = distances.begin(); row != distances.end(); row += land.shore.size.x)
    std::reverse(row, row + land.shore.size.x);
  for (LandShape::Piece& piece : land.pieces) {
    for (Vertex& corner : piece.mesh.vertices) corner.place.x *= -1, corner.normal.x *= -1;
    // Mirroring turns each triangle inside out; exchanging two of its corners, 0 1 2 to 1 0 2,
    // restores the side it faces.
    for (size_t i = 0; i < piece.mesh.indices.size(); i += 3)
      std::swap(piece.mesh.indices[i], piece.mesh.indices[i + 1]);
  }
  for (LandShape::Prop& prop : land.props) prop.place.x *= -1, prop.turn *= -1;
}

constexpr std::string_view mirrored = "mirrored/";  // before the key of a plan

static std::string LandFileOf(std::string_view key) {
  return "lands/" + std::string(key.substr(key.starts_with(mirrored) ? mirrored.size() : 0));
}

static Asset* ReadLandShape(std::string_view key) {
  LandFile file(LandFileOf(key));
  auto* land = new LandShape;
  land->shore.area = file.One<Rect>();
  land->shore.size = file.One<Int2>();
  for (int16_t steps : file.List<int16_t>()) land->shore.distances.push_back(steps / LandFile::stepsPerMetre);
  land->pieces.resize(file.One<uint32_t>());
  for (LandShape::Piece& piece : land->pieces) {
    piece.castsShadow = file.One<uint32_t>();
    piece.mesh = file.OneMesh();
  }
  // Props are raw bytes too, so the layout of the struct is that of the file.
  land->props = file.List<LandShape::Prop>();
  if (key.starts_with(mirrored)) Mirror(*land);
  return land;
}
ASSET_MAKER(lands, LandShape, [](std::string_view key) { return HasPackedFile(LandFileOf(key)); }, ReadLandShape)

// The pieces of ground that the cells of the player's island show.
ASSET_MAKER(
    tiles, Mesh, [](std::string_view key) { return HasPackedFile("tiles/" + std::string(key)); },
    [](std::string_view key) -> Asset* {
      auto* mesh = new Mesh;
      mesh->Set(LandFile("tiles/" + std::string(key)).OneMesh());
      return mesh;
    })

}  // namespace Varnholt
