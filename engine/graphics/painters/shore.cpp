/*
 * Turns land into a grid of distances and gives it to shaders as a texture with its place in the
 * world. Land comes as rectangles, a ready grid or a mesh. Setting one kind clears the other, so
 * `land` and `given` are not both in force. While the component is active each change ends in
 * Draw, which makes a new map and puts it among the global values. Distance answers the same
 * question on the CPU.
 */
#include "engine/graphics/painters/shore.h"

#include "engine/graphics/gl.h"
#include "engine/graphics/meshes/mesh_data.h"
#include "engine/graphics/parameters.h"

namespace Engine {

constexpr float cell = 0.5f;  // of the map, in world units
constexpr float around = 12;  // how far out to sea it reaches; beyond all is deep

/// Distances instead of colours.
class ShoreMap : public Texture {
public:
  // A texture name belongs to the context that made it. After a context is lost the same number
  // may name something else, so it is deleted only in its own.
  ~ShoreMap() override {
    if (number && context == Gpu::Context()) glDeleteTextures(1, &number), Gpu::ForgetState();
  }
  // Context 0 makes the next call of Number upload the new distances.
  void SetDistances(Int2 newSize, std::vector<float> newDistances) {
    size = newSize, distances = std::move(newDistances);
    context = 0;
  }
  // Uploads on first use and again after the context changed; `distances` is kept for that.
  unsigned Number() const override {
    if (context == Gpu::Context()) return number;
    context = Gpu::Context();
    glGenTextures(1, &number);
    Gpu::BindTexture(Gpu::uploadSlot, number);
    // Half floats keep values below 0 and above 1, which a plain 8 bit texture would cut off.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R16F, size.x, size.y, 0, GL_RED, GL_FLOAT, distances.data());
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    // Beyond the map its border repeats, which is as deep as the grid was made there.
    for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    return number;
  }
  FIELDS(ShoreMap)

private:
  std::vector<float> distances;
  mutable unsigned number = 0;
  mutable int context = 0;
};

static const Parameter mapName("_ShoreMap"), areaName("_ShoreArea");

/// The nearer of two, with a round bay where both are near.
static float Joined(float a, float b) {
  // Two distances that differ by 4 or more stay apart. For 2 and 2 `both` is 1 and the result 1;
  // for 2 and 4 it is 0.5 and the result 1.75.
  constexpr float bay = 4;
  float both = std::max(bay - std::abs(a - b), 0.0f) / bay;
  return std::min(a, b) - both * both * bay / 4;
}

float Shore::Distance(Vec2 place) const {
  if (!given.distances.empty()) {
    // Takes the cell that holds the place, without blending; places outside the grid get the
    // nearest border cell.
    Int2 at = glm::clamp(Int2((place - given.area.min) / given.area.size * Vec2(given.size)), Int2(0), given.size - 1);
    return given.distances[size_t(at.y * given.size.x + at.x)];
  }
  float nearest = 2 * around;
  for (const Rect& area : land) {
    // Distance to a rectangle with round corners. Outside, the positive parts of `out` give the
    // length to the edge; inside, the larger negative one says how deep it lies. Adding `round`
    // first and taking it off at the end rounds the corners without moving the sides.
    Vec2 out = glm::abs(place - area.Center()) - area.size * 0.5f + round;
    nearest = Joined(nearest, glm::length(glm::max(out, 0.0f)) + std::min(std::max(out.x, out.y), 0.0f) - round);
  }
  return nearest + std::sin(place.x * 0.53f + 0.4f) * std::sin(place.y * 0.47f) * wobble;
}

void Shore::SetLand(std::vector<Rect> areas) {
  land = std::move(areas), given = {};
  if (IsActive()) Draw();
}

void Shore::SetDistances(ShoreDistances distances) {
  land.clear(), given = std::move(distances);
  if (IsActive()) Draw();
}

/// With room for the shallows around it, and all of it deep.
static ShoreDistances GridAround(const Rect& all) {
  // The size is rounded up to whole cells and the area follows it: 33.3 units become 67 cells and
  // thus 33.5 units. Otherwise cells would not be exactly `cell` wide.
  Rect area = all.Inset(-around);
  Int2 size = glm::ceil(area.size / cell);
  return {{area.min, Vec2(size) * cell}, size, std::vector(size_t(size.x) * size_t(size.y), around)};
}

static void ForCells(ShoreDistances& grid, Vec2 from, Vec2 to, auto visit) {
  // Clamped to the grid, so a stretch may reach beyond it. `visit` gets the middle of each cell
  // and a reference to its distance, to change it in place.
  Int2 first = glm::max(Int2((from - grid.area.min) / cell), 0);
  Int2 last = glm::min(Int2((to - grid.area.min) / cell), grid.size - 1);
  for (int y = first.y; y <= last.y; ++y)
    for (int x = first.x; x <= last.x; ++x)
      visit(grid.area.min + (Vec2(x, y) + 0.5f) * cell, grid.distances[size_t(y * grid.size.x + x)]);
}

/// The corners, seen from above, of that part of a triangle which is dry.
static std::vector<Vec2> DryPart(const std::array<Vec3, 3>& corners, float waterHeight) {
  // Walks around the triangle, keeps dry corners and adds a point wherever a side crosses the
  // water. That gives no points, 3 or 4, in order around the outline.
  std::vector<Vec2> dry;
  for (size_t i = 0; i < 3; ++i) {
    Vec3 a = corners[i], b = corners[(i + 1) % 3];
    if (a.y >= waterHeight) dry.emplace_back(a.x, a.z);
    if ((a.y >= waterHeight) == (b.y >= waterHeight)) continue;
    // The two heights lie on different sides of the water here, so they differ and nothing is
    // divided by 0. From 2 down to -1 with water at 0 the share is 2/3.
    Vec3 between = glm::mix(a, b, (waterHeight - a.y) / (b.y - a.y));
    dry.emplace_back(between.x, between.z);
  }
  return dry;
}

/// 0 inside; the outline has no dents.
static float DistanceToOutline(Vec2 place, const std::vector<Vec2>& outline) {
  float nearest = around;
  bool isLeft = false, isRight = false;  // of any side
  for (size_t i = 0; i < outline.size(); ++i) {
    Vec2 way = outline[(i + 1) % outline.size()] - outline[i], off = place - outline[i];
    // The small number keeps a side of no length, from two equal points, from dividing by 0.
    float along = std::clamp(glm::dot(off, way) / std::max(glm::dot(way, way), 1e-9f), 0.0f, 1.0f);
    nearest = std::min(nearest, glm::length(off - way * along));
    float side = way.x * off.y - way.y * off.x;
    isLeft |= side > 0, isRight |= side < 0;
  }
  // Inside, every side that counts has the place on the same hand. A triangle seen edge-on has no
  // inside and yields its plain distance.
  return isLeft != isRight ? 0 : nearest;
}

/// Carries distances from cell to cell, there and back.
static void Spread(ShoreDistances& grid) {
  // The first way takes from the left and from the row above, the second from the right and from
  // below. These neighbours were already settled on the same way, so two passes reach the whole
  // grid. A step costs 0.5 straight and about 0.71 aslant.
  for (int way : {1, -1})
    for (int i = 0, count = int(grid.distances.size()); i < count; ++i) {
      int here = way > 0 ? i : count - 1 - i;
      for (Int2 step : {Int2(1, 0), Int2(-1, 1), Int2(0, 1), Int2(1, 1)}) {
        Int2 from = Int2(here % grid.size.x, here / grid.size.x) - step * way;
        if (from.x < 0 || from.y < 0 || from.x >= grid.size.x || from.y >= grid.size.y) continue;
        float further = grid.distances[size_t(from.y * grid.size.x + from.x)] + glm::length(Vec2(step)) * cell;
        grid.distances[size_t(here)] = std::min(grid.distances[size_t(here)], further);
      }
    }
}

void Shore::SetLand(const MeshData& mesh, float waterHeight) {
  Bounds all = mesh.GetBounds();
  ShoreDistances grid = GridAround({{all.min.x, all.min.z}, {all.Size().x, all.Size().z}});
  for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
    auto corner = [&](size_t number) { return mesh.vertices[mesh.indices[i + number]].place; };
    std::vector<Vec2> dry = DryPart({corner(0), corner(1), corner(2)}, waterHeight);
    if (dry.empty()) continue;
    Vec2 from = dry[0], to = dry[0];
    for (Vec2 point : dry) from = glm::min(from, point), to = glm::max(to, point);
    // Each triangle measures exactly only 2 cells, or 1 unit, around itself; Spread fills in the
    // rest. This spares visiting the whole grid for each triangle.
    ForCells(grid, from - 2 * cell, to + 2 * cell,
             [&](Vec2 place, float& distance) { distance = std::min(distance, DistanceToOutline(place, dry)); });
  }
  Spread(grid);
  SetDistances(std::move(grid));
}

ShoreDistances Shore::MeasureAreas() const {
  // Needs at least one area; Draw sees to that.
  Rect all = land[0];
  for (const Rect& area : land) {
    // The far corner is taken before `min` moves, since the size counts from `min`.
    Vec2 end = glm::max(all.Max(), area.Max());
    all.min = glm::min(all.min, area.min), all.size = end - all.min;
  }
  ShoreDistances grid = GridAround(all);
  ForCells(grid, grid.area.min, grid.area.Max(), [&](Vec2 place, float& distance) { distance = Distance(place); });
  return grid;
}

void Shore::Draw() {
  // `given` is copied, not moved: Distance and later calls of Draw still read it.
  ShoreDistances grid = land.empty() ? given : MeasureAreas();
  if (grid.distances.empty()) return;
  auto* drawn = NewAsset<ShoreMap>();
  drawn->SetDistances(grid.size, std::move(grid.distances));
  if (map) Destroy(map.Get());
  map = drawn;
  GlobalValues().SetTexture(mapName, drawn);
  // With one over the size a shader gets from a place to 0..1 on the map by a subtraction and a
  // multiplication.
  GlobalValues().SetVector(areaName, Vec4(grid.area.min, 1.0f / grid.area.size));
}

void Shore::OnEnable() { Draw(); }

void Shore::OnDisable() {
  if (!map) return;
  // Another Shore may have put its own map there since; then the area belongs to that one and must
  // stay.
  if (GlobalValues().Find(mapName)->texture == map.Get()) GlobalValues().SetVector(areaName, Vec4(0));
  Destroy(map.Get());
}

}  // namespace Engine
