/*
 * Takes copies from the enemy spawner's pools and gives them back, alone, through the request
 * queue and across two lives, then judges the result by counts and by identity. Parked tells how
 * many copies wait in a pool, the child count of the spawner's node tells how many exist beneath
 * it, and comparing addresses shows whether a pool gave back the very same object. Take yields a
 * copy that is still inactive, while Spawn also sets it going. Time moves on inside the arena's
 * waiting calls, so what a queued request did is looked at after one of them.
 */
#include "engine/assets/text_asset.h"
#include "game/buildings/base_building.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

TEST_CASE("pools are filled before the fight, and grow when they run dry") {
  MonsterArena arena;
  arena.Await(arena.spawner->Register({{{soldier, 3}}}));
  CHECK(arena.Parked(soldier) == 3);
  // The number is a target and not an addition: 3 followed by 5 leaves 5 copies, and the later 2
  // takes none away.
  arena.Await(arena.spawner->Register({{{soldier, 5}}}));
  arena.Await(arena.spawner->Register({{{soldier, 2}}}));
  CHECK(arena.Parked(soldier) == 5);
  CHECK(arena.spawner->node->ChildCount() == 5);

  // No pool was registered for the shaman, so this call has to make both the pool and the copy.
  // Nothing stays parked, since the one copy made is the one handed out.
  BaseMonster& first = arena.Take(shaman);
  CHECK(arena.Parked(shaman) == 0);
  CHECK(first.addressableKey == shaman);
  CHECK(!first.node->IsActive());
  CHECK(!first.Get<NavAgent>()->IsEnabled());
  // The first copy is still out, so the pool is dry again and has to make another.
  BaseMonster& second = arena.Take(shaman);
  CHECK(&first != &second);

  SUBCASE("the oldest comes first, inactive at the origin; one that is returned twice comes once") {
    // Moves and turns the copy, so that the reset to the origin and to the forward direction can
    // be seen below.
    first.InitOnSpawn({3, 0, 3}, LookRotation(right));
    // The third return repeats the first. It must neither add an entry nor move the copy to the
    // back: two are parked, and `first` is still at the head.
    for (BaseMonster* back : {&first, &second, &first}) arena.spawner->DespawnEnemy(shaman, *back->node);
    CHECK(arena.Parked(shaman) == 2);
    CHECK(&arena.Take(shaman) == &first);
    CHECK(!first.node->IsActive());
    CHECK(first.Position() == Vec3(0));
    CHECK(first.node->Forward() == forward);
  }
  SUBCASE("one that was destroyed while it waited is passed over") {
    for (BaseMonster* back : {&first, &second}) arena.spawner->DespawnEnemy(shaman, *back->node);
    // The pool still has an entry for this copy at its head, and Take must step over it to reach
    // the second.
    Destroy(first.node);
    CHECK(&arena.Take(shaman) == &second);
  }
  SUBCASE("a plain copy leaves the pool alone") {
    // With false the copy is made beside the pool: it is active at once, and the five that wait
    // stay five.
    Node* plain = arena.Await(arena.spawner->SpawnEnemy(soldier, false));
    CHECK(plain->IsActive());
    CHECK(arena.Parked(soldier) == 5);
    arena.spawner->DespawnEnemy(plain->Get<BaseMonster>()->addressableKey, *plain);
    CHECK(!plain->IsAlive());
  }
}

TEST_CASE("requests are served one by one, and one that fails holds up nobody") {
  ExpectError("there is no Node \"monsters/nobody\"");
  MonsterArena arena;
  std::vector<std::pair<int, double>> served;
  // Runs one request as a coroutine of its own and notes when it was served. A failure is noted as
  // the negative number, so request 4 appears as -4 in its place in the order.
  auto request = [&](int number) -> Task<> {
    try {
      co_await arena.spawner->EnqueueSpawnRequest(number == 4 ? "monsters/nobody" : soldier);
    } catch (const std::runtime_error&) {
      number = -number;
    }
    served.emplace_back(number, Time::Game());
  };
  for (int number = 0; number < 10; ++number) request(number);
  arena.Pass(1.5f);
  REQUIRE(served.size() == 10);
  for (int i = 0; i < 10; ++i) {
    CHECK(served[i].first == (i == 4 ? -4 : i));
    // The gap of 0.05 seconds also holds around the request that fails. Ten requests need at least
    // 0.45 seconds, well within the 1.5 that have passed.
    if (i > 0) CHECK(served[i].second - served[i - 1].second >= 0.05);
  }
  CHECK(arena.spawner->node->ChildCount() == 9);
}

TEST_CASE("requests that outlast the pools are cancelled without an error") {
  // The number of frames shifts the moment of the cut, from before the queue has moved at all to
  // when it is partly served.
  for (int frames : {0, 1, 2, 3, 6})
    for (bool closesScene : {false, true}) {
      CAPTURE(frames);
      CAPTURE(closesScene);
      MonsterArena arena;
      std::vector<Task<Node*>> requests;
      for (int i = 0; i < 9; ++i) requests.push_back(arena.spawner->EnqueueSpawnRequest(soldier));
      // A direct spawn, whose task is dropped at once, is under way beside the queue when the
      // pools go.
      arena.spawner->SpawnEnemy(shaman, true);
      arena.Frame(frames);
      if (closesScene)
        arena.Open("elsewhere", [](Node&) {});
      else
        arena.spawner->Cleanup();
      arena.Pass(0.2f);
      // A request that stayed unfinished would leave its caller waiting for good, so the ones that
      // were not served must end too.
      for (auto& request : requests) CHECK(request.IsDone());
      // The ninth request is the last in the queue and has not been served at any of these frame
      // counts, so it must end in Cancelled.
      CHECK_THROWS_AS(arena.Await(std::move(requests.back())), Cancelled);
      requests.clear();
      if (!closesScene) CHECK(arena.Await(arena.spawner->EnqueueSpawnRequest(soldier)));
    }
}

TEST_CASE("a monster that came with the scene joins the one pool that it is named after") {
  MonsterArena arena;
  Node* baked = NewNode("Baked");
  // Nothing beneath this node wakes until the names are set and the manager is added. Switching it
  // on afterwards sets the manager to work.
  baked->SetActive(false);
  std::vector<Node*> monsters;
  // All four are copies of the soldier, so the name alone can tell where they belong. "hex_impact
  // (1)" also begins with "hex", which a plain comparison of beginnings would give to the wrong
  // pool.
  for (const char* name : {"hex_impact (1)", "bone_soldier (3)", "hex (2)", "stranger"}) {
    monsters.push_back(Copy(GetAsset<Node>(soldier), baked));
    monsters.back()->name = name;
    monsters.back()->SetActive(false);
  }
  baked->Add<PreplacedMonsterManager>();
  baked->SetActive(true);
  arena.Pass(0.1f);
  CHECK(arena.spawner->node->ChildCount() == 4);

  const char *shorter = "monsters/shaman/hex", *longer = "monsters/effects/hex_impact";
  // A count of 0 makes no new copies, so whatever is parked afterwards came with the scene. The
  // shorter key goes first and so has the first chance to claim the wrong monster.
  arena.Await(arena.spawner->Register({{{shorter, 0}, {longer, 0}, {soldier, 0}}}));
  arena.Frame(2);
  for (const char* key : {shorter, longer, soldier}) CHECK(arena.Parked(key) == 1);
  CHECK(arena.Take(longer).node == monsters[0]);
  CHECK(monsters[2]->Get<BaseMonster>()->addressableKey == shorter);

  TestUnit& hero = arena.Hero();
  CHECK(arena.Spawn(soldier, {0, 0, 3}).node == monsters[1]);
  CHECK(arena.Within(3, [&] { return hero.Hp() < 1000; }));
}

TEST_CASE("a copy that its pool hands out has nothing of its last life") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -15});
  int removals = 0;
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 8}, [&](BaseMonster&) { ++removals; });
  // From here on each line leaves a mark that the second life must not show. The effects of 30
  // seconds would still be running when the checks are made, so time alone can't remove them.
  monster.Get<MonsterStasController>()->customScaleRate = 1.5f;
  monster.LoadOverrideConfig(*TextAsset::From(R"({"hp": 900, "dmg": 5, "spd": 1, "expDrop": 0, "scale": 2})"));
  CHECK(monster.characterHeath->hp == 900);
  arena.Frame();
  monster.CheckTakeDamage(100, true, false, &hero);
  monster.characterHeath->Buff(0.5f, ConstValue::INFITITY_TIME);
  monster.characterMovementController->Buff(0.5f);
  monster.characterMovementController->Buff(0.5f, 30);
  monster.characterStasController->buffAtkDmgRate = 1;
  monster.BuffNormalAttackSpeed(0.1f);
  monster.Burn(nullptr, 30, 1, &hero);
  monster.SlowDown(nullptr, 0.5f, 30);
  monster.Stun(30);
  monster.Get<IFreezeable>()->Freeze(30);
  bool dies = false;
  SUBCASE("after its death") {
    dies = true;
    monster.CheckTakeDamage(9999, true, false, &hero);
    REQUIRE(arena.Within(3, [&] { return arena.Parked(soldier) == 1; }));
  }
  SUBCASE("sent back alive") {
    monster.characterHeath->BuffShield(ConstValue::INFITITY_TIME);
    arena.spawner->DespawnEnemy(soldier, *monster.node);
  }

  // Without the same copy the checks below would prove nothing about what was left behind.
  REQUIRE(&arena.Spawn(soldier, {0, 0, -6}) == &monster);
  CHECK(monster.node->LocalScale() == Vec3(1));
  const Figure& figure = FigureOf(monster);
  CHECK((figure.opacity == 1 && figure.frozen == 0 && figure.tint == Color() && !figure.IsPaused()));
  for (const char* hidden : {"Health", "Ice", "Frost", "Stars"}) CHECK(!monster.node->FindChild(hidden)->IsActive());
  REQUIRE(arena.Within(2, [&] { return monster.IsInFollowTargetState(); }));
  Vec3 before = monster.Position();
  arena.Pass(0.5f);
  // Two metres in half a second is the template's pace of 4; the override's speed of 1 or a
  // slowdown left over would shorten the way.
  CHECK(glm::distance(before, monster.Position()) == doctest::Approx(2).epsilon(0.01));
  REQUIRE(arena.Within(3, [&] { return hero.Hp() < 1000; }));
  arena.Pass(1.5f);
  CHECK(hero.Hp() == 990);
  monster.CheckTakeDamage(100, true, false, &hero);
  // 400 after a blow of 100 means that the life began with 500, not with the 900 of the override.
  CHECK(monster.characterHeath->hp == 400);
  monster.CallEndGame();
  // The callback belongs to the first life. It has run once if the monster died in that life and
  // not at all if it was sent back alive; the end of the second life must not call it.
  CHECK(removals == dies);
}

TEST_CASE("the end of a battle sweeps away the monsters and buildings that stand") {
  MonsterArena arena;
  BaseMonster &standing = arena.Spawn(soldier, {0, 0, 3}), &waiting = arena.Take(soldier);
  Ref<BaseBuilding> tower = NewNode("Tower", arena.spawner->node)->Add<BaseBuilding>();
  // A child that is neither monster nor building, which the sweep has to get past.
  NewNode("Neither", arena.spawner->node);
  arena.spawner->KillAllOnEndGame();
  CHECK(standing.IsDead());
  CHECK(!waiting.IsDead());
  CHECK(!tower);
  arena.Pass(3);
  // Only the one that stood has gone back to the pool; the other is still out, untouched by the
  // sweep.
  CHECK(arena.Parked(soldier) == 1);
}

TEST_CASE("a pool as a component hands out active copies") {
  TestLoop loop;
  Node *model = NewNode("Rock"), *holder = NewNode("Rocks");
  auto& pool = *holder->Add<AddressableObjectPooling>();
  pool.Init(*model, "rock", 1, holder);
  CHECK(!holder->Child(0)->IsActive());
  Node *first = pool.Get(right, Quat(1, 0, 0, 0)), *second = pool.Get(up, Quat(1, 0, 0, 0));
  CHECK((first == holder->Child(0) && first->IsActive() && first->Position() == right));
  pool.Return(*second);
  // The second return must not enter the copy twice, or the two calls of Get below would give the
  // same rock to two users.
  pool.Return(*second);
  CHECK(pool.Get(up, Quat(1, 0, 0, 0)) == second);
  CHECK(pool.Get(up, Quat(1, 0, 0, 0)) != second);
}

TEST_CASE("a template's key and its name mean one pool, whichever came first") {
  // Both orders are tried: the pool is made under the one spelling and used under the other.
  // Separate pools would show at once, as taking one of 2 copies would leave 2 parked instead of
  // 1.
  for (auto [first, second] : {std::pair("shaman", shaman), {shaman, "shaman"}}) {
    MonsterArena arena;
    arena.Await(arena.spawner->Register({{{first, 2}}}));
    BaseMonster& monster = arena.Take(second);
    CHECK(arena.Parked(first) == 1);
    arena.spawner->DespawnEnemy(second, *monster.node);
    CHECK(arena.Parked(first) == 2);
  }
}
