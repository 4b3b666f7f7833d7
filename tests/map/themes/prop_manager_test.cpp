/*
 * Builds one square module with its sand and drives the prop pipeline over it, from laying the
 * sand through generating, filtering and casting points to spawning the props, and then checks
 * where things ended up. Generation runs over several frames, so a test awaits each such call
 * before using its result, except where unfinished work is the point. The other cases take the
 * parts one at a time: trees on tiles, point sampling, theme lookup, materials and grass.
 */
#include "game/map/themes/prop_manager.h"

#include "engine/graphics/painters/shore.h"
#include "engine/scenes/layer_table.h"
#include "game/buildings/building_data_manager.h"
#include "game/map/themes/grass.h"
#include "game/map/themes/poisson_disc_sampling.h"
#include "game/map/themes/theme_config.h"
#include "game/map/themes/tree_theme_setup.h"
#include "game/map/tiles/sand_shore.h"
#include "game/map/tiles/tile.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// A square module of 12 m, away from the origin, to be dressed.
struct BareIsland : TestLoop {
  explicit BareIsland(int theme = 1) {
    GetAsset<LayerTable>("layers");
    props = NewNode("Props")->Add<PropManager>();
    props->propConfig = GetAsset<ThemeConfig>("themes").GetThemeByID(theme)->propConfig;
    props->combinedSandFilter = NewNode("AllSand")->Add<MeshRenderer>();
    shore = props->combinedSandFilter->node->Add<Shore>();
    sand = NewNode("Module")->Add<SandShore>();
    sand->node->SetPosition(bounds.Center());
    sand->sandFilter = NewNode("Sand", sand->node)->Add<MeshRenderer>();
    sand->filterOffset = {0, -0.5f, 0}, sand->sandMargin = 5, sand->sandHeight = 2;
    // The falloff holds at 1 up to 0.9 and then drops to 0 at 1.2.
    sand->falloff.keys = {{0, 1, {}, {}}, {0.9f, 1, {}, {}}, {1.2f, 0, {}, {}}};
    Await(props->Init(true));
  }
  // Gives the rim of a 10 m square around (0, -20), one metre inside the module's bounds. Five
  // steps with one point on each side make 20 distinct points, with each corner given once. They
  // come interleaved from side to side, not in order around the rim.
  void LaySand() {
    std::vector<Vec2> rim;
    for (float along = -5; along < 5; along += 2)
      for (Vec2 point : {Vec2(along, -5), Vec2(5, along), Vec2(-along, 5), Vec2(-5, -along)})
        rim.push_back(point + Vec2(0, -20));
    sand->GenerateSand(rim, bounds, 0, *props);
  }

  const Bounds bounds{{-6, -1, -26}, {6, 0, -14}};
  Ref<PropManager> props;
  Ref<SandShore> sand;
  Ref<Shore> shore;
};

}  // namespace

TEST_CASE("in every theme props lie on the sand and in the sea around a module, and waves break on its beach") {
  for (int theme = 1; theme <= 6; ++theme) {
    BareIsland island(theme);
    PropManager& props = *island.props;
    island.LaySand();
    CHECK(island.sand->GetSandVertices().size() == 1 + 128 + 20 + 19);
    // The multiplication drops the height of the centre, -0.5, to zero; the later steps get the
    // whole bounds or the true centre.
    island.Await(props.GenerateSurround(island.bounds.Center() * Vec3(1, 0, 1)));
    props.RecenterPoints(island.bounds.Center());
    props.FilterPoints({island.bounds});
    props.CastPoints();
    island.Await(props.GenerateOuterProp());
    props.ReparentObjects();

    CHECK(!props.node->FindChild("Outer/Flotsam")->Children().empty());
    for (Node* group : props.node->FindChild("Outer")->Children())
      for (Node* prop : group->Children()) {
        const Vec3 at = prop->Position();
        // The larger of the two offsets measures distance from the centre in squares. The module
        // reaches 6 m, so every prop must stand at least half a metre beyond its edge.
        CHECK(std::max(std::abs(at.x), std::abs(at.z + 20)) >= 6.5f);
        if (group->name == "Flotsam") CHECK((at.y > -1.2f && at.y < -0.49f));
      }
    CHECK(!island.sand->sandFilter->IsActive());
    CHECK(props.combinedSandFilter->GetMesh()->Data().vertices[0].normal.y > 0.9f);
    // This point is a metre outside the module and still counts as beach, with no distance to the
    // shore.
    CHECK(island.shore->Distance({7, -20}) == 0);
    // The epsilon is relative: at 6.5 it allows roughly 0.2 * (1 + 6.5) = 1.5 m below, and a
    // little more above.
    CHECK(island.shore->Distance({15, -20}) == doctest::Approx(6.5).epsilon(0.2));
    CHECK(GetAsset<Texture>(props.propConfig->gateTextureRef.Key()).Size().x > 0);
  }
}

TEST_CASE("what is still loading when the props are reset never appears") {
  BareIsland island;
  // None of these three calls is awaited, so their work is still pending when the reset comes. The
  // twenty frames after it give any leftover the time to show up as an extra child.
  island.props->GenerateBackdrop({});
  island.props->GenerateSurround({});
  island.props->GenerateOuterProp();
  island.props->ResetProps();
  island.Frame(20);
  CHECK(island.props->node->Children().size() == 3);
}

TEST_CASE("a tree takes its cell until it is felled, and thins out before the squad") {
  BareIsland island;
  Tile& tile = *Copy(GetAsset<Node>("map/tile"))->Get<Tile>();
  tile.AssignTree(island.props->GenerateTree(tile));
  // The tree is already on its tile here, so the position has to reach the material of a tree that
  // was generated earlier.
  island.props->SetGroupPosition({1, 0, 2});
  CHECK(tile.Tree()->Get<Renderer>()->GetMaterial().GetVector("_WorldPos") == Vec4(1, 0, 2, 0));
  CHECK((tile.IsOccupied() && tile.treeCollider->IsEnabled()));
  tile.DisableTree();
  CHECK((!tile.IsOccupied() && !tile.treeCollider->IsEnabled()));
}

TEST_CASE("strewn points fill their region and keep their distance") {
  const std::vector<Vec2> points = PoissonDiscSampling::GeneratePoints(2, {30, 17}, 24);
  CHECK(points.size() > 60);
  // Starts above any distance possible in the region, whose diagonal is about 34.5, so the first
  // pair replaces it.
  float nearest = 99;
  for (size_t i = 0; i < points.size(); ++i) {
    CHECK(Rect{{0, 0}, {30, 17}}.Contains(points[i]));
    for (size_t j = 0; j < i; ++j) nearest = std::min(nearest, glm::distance(points[i], points[j]));
  }
  CHECK(nearest >= 2);
  CHECK(PoissonDiscSampling::GeneratePoints(0, {30, 17}, 24).empty());
}

TEST_CASE("an unknown theme is the first one, and a theme has one skin for each id of a building") {
  TestLoop loop;
  const ThemeConfig& themes = GetAsset<ThemeConfig>("themes");
  CHECK(!themes.GetThemeByID(77));
  // Must come before the next call: GetThemeByID answers an unknown id with null, while
  // GetThemeOrFirst also reports the error.
  ExpectError("there is no theme 77");
  ThemeData theme = themes.GetThemeOrFirst(77);
  CHECK(theme.id == 1);

  BuildingDataManager catalogue;
  // Id 4 comes twice, so three buildings make two entries and the first name, Mill, is kept.
  for (auto [id, name] : {std::pair(4, "Mill"), {2, "Hut"}, {4, "Other mill"}}) {
    catalogue.entries.emplace_back().id = id;
    catalogue.entries.back().name = name;
  }
  theme.InitData(catalogue);
  REQUIRE(theme.entries.size() == 2);
  CHECK(theme.entries[0].name == "Mill");
}

TEST_CASE("a prop keeps its material when it has none for a theme") {
  TestLoop loop;
  TreeThemeSetup& setup = *NewNode("Tree")->Add<TreeThemeSetup>();
  setup.targetRenderer = setup.node->Add<MeshRenderer>();
  setup.themeMaterials = {&GetAsset<Material>("tree")};
  // Only index 0 has a material; -1 and 1 lie just outside the list on either side and must leave
  // the renderer as it was.
  for (int index : {0, -1, 1}) {
    setup.ApplyTheme(index);
    CHECK(setup.targetRenderer->GetMaterial().key == "tree");
  }
}

TEST_CASE("grass shows only over level ground") {
  for (float tilt : {0.0f, 3.0f}) {
    TestLoop loop;
    Grass& grass = *NewNode("Grass")->Add<Grass>();
    grass.particleSystem = Copy(GetAsset<Node>("map/frost_shore/weather"))->Get<Particles>();
    auto* ground = NewNode("Ground")->Add<BoxCollider>();
    ground->SetSize({12, 1, 200});
    ground->node->SetDegrees({0, 0, tilt});
    grass.islandCollider = ground;
    loop.Frame(3);
    grass.OnFrame();
    REQUIRE(!grass.particleSystem->Live().empty());
    // The ground is 12 m wide, so its edges lie at 6 on either side. Blades within 0.2 of an edge
    // are left out, as they could fall either way. At a tilt of 3 degrees no blade may show, even
    // above the ground.
    for (const Particle& blade : grass.particleSystem->Live())
      if (std::abs(std::abs(blade.at.x) - 6) > 0.2f)
        CHECK((blade.color.a > 0) == (tilt == 0 && std::abs(blade.at.x) < 6));
  }
}
