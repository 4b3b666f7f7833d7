/*
 * Checks what a building does when it is hit, falls, returns to its pool or lacks data, along with
 * the weighted draw of units and the choice of icons. Mourner is hung on a building before the
 * blow and counts its fall and its lost points, while the site counts rubble and the battle counts
 * destroyed buildings. Comparing these separate counts shows whether a fall was reported once,
 * twice or not at all.
 */
#include "engine/figures/figure.h"
#include "engine/particles/particles.h"
#include "game/battle/loot/resource_orb_controller.h"
#include "game/buildings/screens/stas_icon_db.h"
#include "tests/buildings/building_site.h"

using namespace Varnholt;

namespace {

struct Mourner : Component {
  int told = 0, lost = 0;

  // The Mourner sits on a node of its own, so it outlives the building it listens to and can be
  // read after the fall. The lambda holds it by reference and is registered under the same
  // component.
  static Mourner& Of(BaseBuilding& building) {
    auto& mourner = *NewNode("Mourner")->Add<Mourner>();
    building.AddDestroyListener(&mourner, &Mourner::Tell);
    building.onHPLoss.Add(&mourner, [&mourner](int damage) { mourner.lost += damage; });
    return mourner;
  }
  void Tell(IDamageable*) { ++told; }
  FIELDS(Mourner)
};

}  // namespace

TEST_CASE("a building loses whole points, never more than it has, and only when it may") {
  struct Case {
    float damage;
    bool canBeDamaged, isProtected;
    bool isTaken;
    int lost;
    bool showsBar;
  };
  // Fractions are cut off: 120.9 costs 120, and 0.9 costs nothing yet still counts as taken. A
  // protected building refuses the blow but shows its bar, one that can't be damaged doesn't even
  // do that, and 1e12, far beyond an int, costs just the 300 there are.
  for (const Case& one : {Case{120.9f, true, false, true, 120, true},
                          {0.9f, true, false, true, 0, true},
                          {50, true, true, false, 0, true},
                          {50, false, false, false, 0, false},
                          {300, true, false, true, 300, false},
                          {1e12f, true, false, true, 300, false}}) {
    CAPTURE(one.damage);
    BuildingSite site;
    // Must be set before Place, which hands the config to Init.
    site.config.canBeDamaged = one.canBeDamaged;
    BaseBuilding& house = site.Place("house", Vec3(0));
    const Node& bar = *house.node->FindChild("Health");
    const Mourner& mourner = Mourner::Of(house);
    house.isProtected = one.isProtected;
    CHECK(house.CheckTakeDamage(one.damage, true, false, nullptr) == one.isTaken);
    CHECK(mourner.lost == one.lost);
    CHECK(house.CurrentHealth() == 300 - one.lost);
    CHECK(house.IsDead() == (one.lost == 300));
    CHECK(bar.ActiveSelf() == one.showsBar);
  }
}

TEST_CASE("what flies off a building at a hit is gone soon after") {
  for (const char* slug : {"house", "archer_tower", "defence_crystal"}) {
    CAPTURE(std::string(slug));
    BuildingSite site;
    BaseBuilding& building = site.Place(slug, Vec3(0));
    site.Frame();
    const size_t before = FindAll<Particles>(false).size();
    building.CheckTakeDamage(10, true, false, nullptr);
    CHECK(FindAll<Particles>(false).size() > before);
    site.Within(2, [] { return false; });
    CHECK(FindAll<Particles>(false).size() == before);
  }
}

TEST_CASE("a hit rattles and flashes the model, and leaves it as it stood") {
  BuildingSite site;
  BaseBuilding& house = site.Place("house", {3, 0, 3});
  const Node& model = *house.GetRenderer()->node;
  const Vec3 size = model.LocalScale();
  site.Frame();
  house.CheckTakeDamage(10, true, false, nullptr);
  site.Frame(2);
  // The second blow lands while the model is still shaken by the first; if that displaced state
  // were taken for its rest, the model would not come back to zero and its old size.
  house.CheckTakeDamage(10, true, false, nullptr);
  CHECK((model.LocalPosition() != Vec3(0) && house.GetRenderer()->hit > 0));
  CHECK(house.Position() == Vec3(3, 0, 3));
  site.Pass(0.3f);
  CHECK((model.LocalPosition() == Vec3(0) && model.LocalScale() == size && house.GetRenderer()->hit == 0));
}

TEST_CASE("a building falls once, to rubble and free ground, unless its map or its scene goes") {
  BuildingSite site;
  Copy(GetAsset<Node>("battle/battle_services"));
  site.battle->endGameByClearBuildings = true;
  site.battle->battleMode = BattleMode::CHEAT;
  Ref<BaseBuilding> house = &site.Place("house", Vec3(0));
  const Mourner& mourner = Mourner::Of(*house);
  site.Pass(0.2f);
  CHECK_FALSE(IsOnGround(Vec3(0)));
  auto orbs = [] { return std::ranges::count_if(FindAll<ResourceOrbController>(), &Component::IsActive); };

  bool falls = true, pays = false;
  SUBCASE("knocked down") {
    pays = true;
    house->CheckTakeDamage(300, true, false, nullptr);
    CHECK_FALSE(house->CheckTakeDamage(300, true, false, nullptr));
    house->Remove(false);
  }
  SUBCASE("by force") { house->Remove(true); }
  SUBCASE("with its map") {
    falls = false;
    // Marks the building as leaving with its map, so that Destroy doesn't pass for a fall: no word
    // to listeners, no rubble, nothing counted.
    house->isUnloading = true;
    Destroy(house->node);
  }
  SUBCASE("with its scene") {
    // What the checks read afterwards has to survive the change of scene.
    for (Node* kept : {site.battle->node, mourner.node, site.battle->rubbleParentTransform.Get()})
      kept->KeepAcrossScenes();
    site.Open("next", [](Node&) {});
    CHECK((mourner.told == 0 && site.Ruins() == 0 && site.battle->GetDestroyedBuilding() == 0));
    return;
  }
  CHECK((orbs() > 0) == pays);
  site.Pass(0.2f);
  CHECK(mourner.told == falls);
  CHECK(site.Ruins() == falls);
  CHECK((FindNode("Likeness") && FindNode("Likeness")->IsActive()) == falls);
  CHECK(site.battle->GetDestroyedBuilding() == falls);
  CHECK(IsOnGround(Vec3(0)));
}

TEST_CASE("a pooled building tells its listeners when it goes back, and is never counted") {
  BuildingSite site;
  site.battle->endGameByClearBuildings = true;
  BaseBuilding& house = site.FromPool("house", Vec3(0));
  const Mourner& mourner = Mourner::Of(house);
  house.CheckTakeDamage(999, true, false, nullptr);
  CHECK((mourner.told == 1 && site.Ruins() == 1));
  // The pool gives back the same object, so house is still valid, now at full health. Its old
  // listener is gone, which is why told stays at 1 after the second fall while the rubble goes to
  // 2.
  REQUIRE(&site.FromPool("house", {5, 0, 0}) == &house);
  CHECK((house.CurrentHealth() == 300 && !house.IsDead()));
  house.Remove(true);
  Destroy(house.node);
  site.Frame();
  CHECK((mourner.told == 1 && site.Ruins() == 2 && site.battle->GetDestroyedBuilding() == 0));
}

TEST_CASE("a level outside the catalogue counts as the nearest, and a footprint without rubble still falls") {
  BuildingSite site;
  ServiceContainer::instance->buildingDataManager->entries = {
      {.id = 21, .size = {5, 5}, .levelConfigs = {{.health = 10, .level = 1}, {.health = 20, .level = 2}}}};
  BaseBuilding& house = site.Place("house", Vec3(0));
  for (auto [level, health] : {std::pair(-3, 10), {2, 20}, {70, 20}}) {
    // Without a config Init reads the catalogue, and the level is clamped to it: -3 gives level 1
    // with 10, 70 gives level 2 with 20.
    house.Init(1, 21, level);
    CHECK(house.GetMaxHP() == health);
  }
  ExpectError("lacks a row of size [5, 5]");
  const Mourner& mourner = Mourner::Of(house);
  house.Remove(true);
  site.Frame();
  CHECK((mourner.told == 1 && site.Ruins() == 0));
}

TEST_CASE("units are drawn by their weights") {
  TestLoop loop;
  SeedRandom(1);
  BuildingConfig config;
  CHECK(config.GetRandomUnitSpawnId() == "");
  CHECK(config.GetRandomUnitSpawnId({{"a", 0}, {"b", 0}}) == "");
  int bs = 0;
  for (int i = 0; i < 1000; ++i) bs += config.GetRandomUnitSpawnId({{"a", 1}, {"b", 3}}) == "b";
  // b has 3 of 4 parts, so about 750 of 1000 are expected. The margin of 50 on either side is more
  // than three standard deviations of about 14, and the seed is fixed.
  CHECK((bs > 700 && bs < 800));
  config.unitSpawnPrefabs = {"a"};
  CHECK(config.GetRandomUnitSpawnId({{"a", 1}, {"b", 900}}) == "a");
  ExpectError("no weight for a");
  CHECK(config.GetRandomUnitSpawnId({{"b", 1}}) == "");
}

TEST_CASE("a stat or a unit without an icon gets the missing one") {
  TestLoop loop;
  auto& icons = AddWith<StasIconDB>(*NewNode("Icons"), "{}");
  const Ref<Sprite> missing = NewAsset<Sprite>(), footman = NewAsset<Sprite>();
  icons.missingSprite = missing, icons.dictUnitTypeSrite[UnitSpawnType::FOOT_MAN] = footman;
  CHECK(icons.GetUnitSprite("4") == footman);
  // An id must be a whole number: 4x is not read as 4, nor is the name accepted. 5 is a number but
  // has no icon here.
  for (const char* id : {"FOOT_MAN", "4x", "", "5"}) CHECK(icons.GetUnitSprite(id) == missing);
  CHECK(icons.GetSprite(Status_Type::HP) == missing);
}
