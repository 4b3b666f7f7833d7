/*
 * Lays out an ambush of five sleeping crabs and checks when they wake, where they land and how
 * they recover from dying on the way. Waking is set off through the manager, the battle's flag, a
 * direct Spawn on the area, or a squad that moves onto it. A last test draws points from
 * CrabLandingArea without any monsters.
 */
#include "game/pve/stages/spawning/crab_spawn_area.h"

#include "engine/scenes/lookup.h"
#include "game/monsters/crabs/crab.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// Five crabs within the hero's sight.
struct Ambush : MonsterArena {
  TestUnit& hero = Hero({0, 0, 0.5f});
  Ref<CrabSpawnArea> area = Copy(GetAsset<Node>("pve/stages/crab_ambush"))->GetInChildren<CrabSpawnArea>();

  Ambush() {
    // Five sleepers have to be seen first: CountAsleep is also 0 with no crab at all, which the
    // tests would otherwise take for all awake.
    REQUIRE(Within(3, [&] { return CountAsleep() == 5; }));
    Pass(0.5f);
  }
  bool HeroHasTarget() {
    hero.ChooseTargetAttack();
    return hero.HasTarget();
  }
  static int CountAsleep() {
    return int(std::ranges::count_if(FindAll<Crab>(), [](const Crab* crab) { return crab->IsSleep(); }));
  }
};

}  // namespace

TEST_CASE("crabs sleep unnoticed until their turn comes; then they land around the hero, who can strike at once") {
  Ambush arena;
  const std::vector<Crab*> crabs = FindAll<Crab>();
  const Vec3 bed = crabs[0]->Position();
  arena.Pass(3);
  CHECK(crabs[0]->Position() == bed);
  CHECK(!arena.HeroHasTarget());
  SUBCASE("woken by their manager") { Find<SpawnGroupManager>()->StartSpawn(); }
  SUBCASE("nobody else is left") { arena.battle->endGameByClearMonsters = true; }
  REQUIRE(arena.Within(3, [&] { return Ambush::CountAsleep() == 0; }));
  CHECK(arena.HeroHasTarget());
  for (const Crab* crab : crabs) CHECK(glm::distance(crab->Position(), Vec3(0)) < 2.5f);
  CHECK(arena.Within(4, [&] { return arena.hero.Hp() < 1000; }));
}

TEST_CASE("crabs wake for a squad that walks among them, not for one that waits there while the stage loads") {
  TestSquad squad;
  squad.Enter({1, 2, 3});
  Copy(GetAsset<Node>("monsters/enemy_spawner"));
  // Set before the ambush appears. The squad is moved off to z -14 before play begins, so having
  // stood there while loading must leave no trace.
  squad.battle->battleState = BattleState::LOADING;
  const Node& ambush = *Copy(GetAsset<Node>("pve/stages/crab_ambush"), Vec3(-4.5f, 0, -2), Quat(1, 0, 0, 0));
  squad.Pass(0.5f);
  squad.squad->SetStartPos({0, 0, -14});
  squad.Pass(0.5f);
  squad.battle->battleState = BattleState::PLAYING;
  squad.Pass(3);
  CHECK(Ambush::CountAsleep() == 5);
  squad.squad->SetStartPos(ambush.GetInChildren<CrabSpawnArea>()->node->Position());
  CHECK(squad.Within(5, [] { return Ambush::CountAsleep() == 0; }));
}

TEST_CASE("a crab that dies in its sleep, as it wakes or in the air comes again awake, and the others still leap") {
  // -1 stands for a death before Spawn; the others are the seconds between Spawn and the death.
  for (float moment : {-1.0f, 0.3f, 1.0f}) {
    CAPTURE(moment);
    Ambush arena;
    Crab& crab = *FindAll<Crab>().front();
    if (moment > 0) arena.area->Spawn(), arena.Pass(moment);
    arena.NextLife(crab, {0, 0, 12});
    CHECK(!crab.IsSleep());
    // Approx adds 1 to the size of the value, so near 0 an epsilon of 0.1 allows about 0.1 units
    // up or down.
    CHECK(crab.Position().y == doctest::Approx(0).epsilon(0.1));
    if (moment < 0) arena.area->Spawn();
    REQUIRE(arena.Within(3, [&] { return Ambush::CountAsleep() == 0; }));
    crab.ForceAddTarget(&arena.hero);
    CHECK(arena.Within(6, [&] { return crab.IsAttacking(); }));
  }
}

TEST_CASE("the places of an area lie on its patch, however it is written") {
  TestLoop loop;
  Node& node = *NewNode("Area");
  node.SetPlace({10, 1, 0}, TurnAbout(up, 90));
  const auto pointOf = [&](const char* fields) { return AddWith<CrabLandingArea>(node, fields).GetRandomPoint(); };
  CHECK(glm::distance(pointOf(R"({"shape": "Box", "size": [0, 0, 0]})"), Vec3(10, 1, 0)) < 0.001f);
  // A negative radius gives the centre itself, raised by yOffset from 1 to 1.5.
  CHECK(pointOf(R"({"shape": "Circle", "radius": -2, "yOffset": 0.5})") == Vec3(10, 1.5f, 0));
  for (int i = 0; i < 20; ++i) {
    const Vec3 point = pointOf(R"({"shape": "Box", "size": [8, 0, 0.2]})");  // it lies along z
    // The quarter turn swaps the sides: 8 becomes 4 to each side along z, and 0.2 becomes 0.1
    // along x; the extra 0.01 is for rounding.
    CHECK(std::abs(point.x - 10) < 0.11f);
    CHECK(std::abs(point.z) < 4.01f);
  }
}
