/*
 * Checks two spatial queries against real colliders: the cone search of ConeEnemyDetection, by a
 * table of places and sizes, and the zone of SkeletonKingSleepAttackChecker, by letting frames run
 * in two battle states. The cone answers at the call itself, while the zone needs frames to notice
 * who is inside. Each cone case builds its own arena, so no target is left over from the case
 * before.
 */
#include "game/bosses/griffin/griffin_controller.h"
#include "game/combat/attacks/cone_enemy_detection.h"
#include "game/combat/attacks/skeleton_king_sleep_attack_checker.h"
#include "tests/combat/box_arena.h"

using namespace Varnholt;

TEST_CASE("a cone takes what stands between its two radii, or reaches over an edge") {
  struct Case {
    Vec3 place;
    float radius;
    bool isTaken;
  };
  // The diagonal through {6, 0, 6} is still inside. On the other side {-6, 0, 5} has its centre
  // 0.71 beyond that diagonal, so radius 0.1 falls short and radius 1 reaches over.
  for (Case one : {Case{{0, 0, 7}, 0.1f, true},
                   {{0, 0, 3}, 0.1f, false},
                   {{0, 0, 11}, 0.1f, false},
                   {{6, 0, 6}, 0.1f, true},
                   {{0, 5, 6}, 0.1f, true},
                   {{0, 4, 4.5f}, 0.1f, false},
                   {{-6, 0, 5}, 0.1f, false},
                   {{-6, 0, 5}, 1, true},
                   {{6, 0, 5}, 1, true},
                   {{0, 0, -7}, 1, false}}) {
    INFO(one.place.x, " ", one.place.y, " ", one.place.z, " ", one.radius);
    Arena arena;
    auto& cone = AddWith<ConeEnemyDetection>(*NewNode("Boss"), R"({"enemyLayer": "Player"})");
    Node& target = *NewNode("Target");
    target.SetLayer("Player");
    target.SetPosition(one.place);
    target.Add<SphereCollider>()->SetRadius(one.radius);
    target.Add<ShieldBox>();
    // The extra call proves that a search starts afresh; if results piled up, the sizes below
    // would be 2.
    cone.DetectEnemiesInCone();
    CHECK(cone.DetectEnemiesInCone().size() == one.isTaken);
    CHECK(cone.enemiesInCone.size() == one.isTaken);
  }
}

TEST_CASE("the zone of a sleeping boss goes when a hero stands in it during the battle") {
  Arena arena;
  arena.battle->battleState = BattleState::LOADING;
  auto& boss = arena.Assemble<GriffinController, MonsterStasController>(UnitType::MONSTER, {0, 0, 9});
  boss.characterAttackLogic = boss.Get<CharacterAttackLogic>();
  auto zoneAt = [&](Vec3 place) {
    Node* zone = NewNode("Zone");
    zone->SetPosition(place);
    BoxArena::AddVolume(*zone, 2);
    zone->Add<SkeletonKingSleepAttackChecker>()->bossController = &boss;
    return zone;
  };
  // The zones have radius 2 and stand 9 apart, so neither unit touches the other's zone.
  Node *withHero = zoneAt(arena.Hero().Position()), *withMonster = zoneAt(arena.Monster({9, 0, 0}).Position());
  arena.Frame(5);
  CHECK(withHero->IsActive());
  arena.battle->battleState = BattleState::PLAYING;
  arena.Frame(5);
  CHECK(!withHero->IsActive());
  CHECK(withMonster->IsActive());
}
