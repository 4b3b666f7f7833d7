/*
 * Builds a round island as a mesh and sets it in the sea of the chosen theme. RoundIsland makes
 * rings of vertices from the middle outward and joins neighbours with triangles. OnStart gives
 * that mesh to the shore and then to the renderer, and adds the sea as a child.
 */
#include "tests/trials/meadow.h"

#include "engine/graphics/painters/shore.h"
#include "engine/graphics/renderer.h"
#include "game/map/themes/theme_config.h"

namespace Varnholt {

namespace {

constexpr uint32_t sides = 48;
constexpr Vec2 farFromWays(-9);

/// What lies there, from the middle outward: the last ring is under water.
struct Ring {
  float radius, height, sand;
} rings[] = {{0, 0, 0}, {17, 0, 0}, {18.6f, -0.02f, 1}, {21, -1.6f, 1}};

MeshData RoundIsland() {
  MeshData island;
  for (const Ring& ring : rings)
    for (uint32_t side = 0; side <= sides; ++side) {
      // The sine swells the rim five times on its way round, by 3 percent: radius 17 runs from
      // 16.49 to 17.51.
      const float angle = 2 * pi * float(side) / sides, radius = ring.radius * (1 + 0.03f * std::sin(angle * 5));
      island.vertices.push_back({.place = {radius * std::sin(angle), ring.height, radius * std::cos(angle)},
                                 .uv = farFromWays,
                                 .color = Pack({0.45f, 1, ring.sand, 0.9f})});
    }
  // A ring has 49 vertices, the last one closing the circle on the first, so it starts no quad.
  // Vertex 0 has outer 49 and gives triangles 0, 49, 50 and 0, 50, 1; the second has no area, as
  // the whole first ring is one point.
  for (uint32_t at = 0; at < (std::size(rings) - 1) * (sides + 1); ++at) {
    if (at % (sides + 1) == sides) continue;
    const uint32_t outer = at + sides + 1;
    island.AddTriangle(at, outer, outer + 1);
    island.AddTriangle(at, outer + 1, at + 1);
  }
  return island;
}

}  // namespace

void Meadow::OnStart() {
  const PropConfig& look = *GetAsset<ThemeConfig>("themes").GetThemeOrFirst(theme).propConfig;
  MeshData island = RoundIsland();
  // The shore must get the island before the renderer does, because the mesh is moved away below.
  node->Add<Shore>()->SetLand(island, look.surroundOffset.y);
  auto* ground = node->Add<MeshRenderer>();
  ground->SetMesh(std::move(island));
  ground->SetMaterial(*look.groundMaterial);
  ground->SetCastsShadow(false);
  Node* sea = Copy(GetAsset<Node>(look.surroundRef.Key()), node);
  sea->SetLocalPosition(look.surroundOffset);
  sea->SetLocalScale(look.surroundScale);
}

}  // namespace Varnholt
