/*
 * Checks the plans of the lands as they are stored, and what the themes make of them. The first
 * case measures shapes, floors and shore without building anything by theme, while the other two
 * copy an island, set its theme and let frames run before they look.
 */
#include "game/map/land/landscape.h"

#include <set>

#include "engine/assets/files.h"
#include "engine/figures/figure.h"
#include "engine/graphics/light.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/scenes/layer_table.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("wherever one walks on a plan the ground is dry and level, and no rise hides who stands there") {
  constexpr float rim = 0.4f;    // of a floor, where nobody's middle gets
  constexpr float chest = 1.0f;  // above the ground
  const std::vector<std::string> lands = PackedFiles("lands");
  REQUIRE(!lands.empty());
  for (const std::string& path : lands) {
    TestLoop loop;
    GetAsset<LayerTable>("layers");
    CAPTURE(path);
    // Cuts off everything up to the first slash, so a/b/c becomes b/c. Without a slash, npos + 1
    // is 0 and the path stays whole.
    const Landscape& landscape = *GetAsset<Node>(path.substr(path.find('/') + 1)).GetInChildren<Landscape>(true);
    Shore& shore = *NewNode("Shore")->Add<Shore>();
    shore.SetDistances(landscape.shape->shore);
    for (const BoxCollider* floor : landscape.node->GetAllInChildren<BoxCollider>(true)) {
      const bool isGround = floor->node->tag == "Ground";  // on which shells burst
      // Each floor is exactly one of the two, ground or obstacle: being both fails as much as
      // being neither.
      CHECK(isGround != bool(floor->node->Get<NavObstacle>()));
      if (!floor->node->name.starts_with("island")) continue;
      const Bounds box = floor->WorldBounds();
      // Rect is flat, so its y is the z of the world here and in the comparisons below.
      const Rect area = Rect{{box.min.x, box.min.z}, {box.Size().x, box.Size().z}}.Inset(rim);
      CHECK(box.max.y == doctest::Approx(0));
      CHECK(std::max(shore.Distance(area.min), shore.Distance(area.Max())) < 0);
      Vec3 highest{0};
      float hidesUpTo = 0;
      for (const LandShape::Piece& piece : landscape.shape->pieces)
        for (const Vertex& corner : piece.mesh.vertices) {
          const Vec3 at = corner.place;
          if (area.Contains({at.x, at.z}) && at.y > highest.y) highest = at;
          // Looks at corners in front of the area, between its left and right edge. A corner 3
          // high and 2.5 in front hides what stands at the edge up to 0.5, which is still below
          // the chest.
          if (at.x > area.min.x && at.x < area.Max().x && at.z < area.min.y)
            hidesUpTo = std::max(hidesUpTo, at.y - (area.min.y - at.z));
        }
      CHECK_MESSAGE(highest.y < 0.3f, "at x ", highest.x, ", z ", highest.z);
      CHECK(hidesUpTo < chest);
    }
  }
}

TEST_CASE("one plan gets other ground, trees and light in every theme") {
  std::set<std::string> grounds, trees;
  std::set<uint32_t> skies;
  for (int theme = 1; theme <= 6; ++theme) {
    TestLoop loop;
    GetAsset<LayerTable>("layers");
    Landscape& landscape = *Copy(GetAsset<Node>("map/shrine_island"))->GetInChildren<Landscape>();
    // The theme is set before the first frame, so that the landscape is built with it from the
    // start.
    landscape.themeId = theme;
    loop.Frame(2);
    const Figure& tree = *landscape.node->FindChild("tile")->GetInChildren<Figure>();
    trees.insert(tree.Model()->key);
    grounds.insert(landscape.node->FindChild("Ground")->Get<MeshRenderer>()->GetMaterial().key);
    skies.insert(Pack(CurrentSurroundings().sky));
  }
  // A set keeps equal entries once, so six entries from six themes mean that no two share one.
  CHECK(grounds.size() == 6);
  CHECK(trees.size() == 6);
  CHECK(skies.size() == 6);
}

TEST_CASE("trees stand in the water of the drowned wood, and in no other") {
  for (int theme = 1; theme <= 6; ++theme) {
    TestLoop loop;
    GetAsset<LayerTable>("layers");
    Node& island = *Copy(GetAsset<Node>("map/barrow_isle"));
    Landscape& landscape = *island.GetInChildren<Landscape>();
    landscape.themeId = theme;
    loop.Frame(2);
    int numInWater = 0;
    for (const Node* ground : landscape.node->Children())
      if (ground->name == "tile") numInWater += ground->LocalPosition().y < -1;
    CAPTURE(theme);
    // Works both ways: theme 2 needs at least one such tile, and a single one in another theme
    // fails.
    CHECK((numInWater > 0) == (theme == 2));
  }
}
