/*
 * Compares the second life of a pooled object with its first. Describe turns a tree of nodes into
 * lines of text; a test takes these lines after one spawn, disturbs the object, sends it back,
 * spawns it again and compares. This is done for the monsters of the pack, for the buildings of
 * the data table and for a unit put together by hand, and the last test looks at a monster's mind.
 * Each one first requires that the pool gave back the same object, since a new copy would match
 * without proving anything.
 */
#include "engine/assets/pack.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/hero_health_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/states/monster_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

/// A line for each object, component and field of the game, but for links and for what a clip moves.
static std::vector<std::string> Describe(const Node& monster) {
  std::vector<std::string> lines;
  WalkTree(monster, true, [&](Node& part) {
    lines.push_back(part.name + (part.ActiveSelf() ? " is active" : " is inactive"));
    for (const Component* component : part.Components()) {
      const Type& type = component->GetType();
      lines.push_back(part.name + "." + type.name + (component->IsEnabled() ? " is on" : " is off"));
      // Components from outside the game's namespace get their line for being on or off, but their
      // fields are left out.
      if (!type.fullName.starts_with("Varnholt::")) continue;
      // The cast to a void pointer gives the start of the complete object, which is where a
      // field's place is counted from; the Component base may lie elsewhere inside it.
      for (const Field& field : type.fields)
        if (IsPlain(*field.type))
          lines.push_back(type.name + "." + field.name + " = " +
                          WriteJson(ToValue(*field.type, field.In(dynamic_cast<const void*>(component)))));
    }
    return false;
  });
  return lines;
}

TEST_CASE("every monster begins its second life as its first: no start hook sets up what the pool takes back") {
  MonsterArena arena;
  int kinds = 0;
  // The kinds are taken from the pack itself, so a new monster is covered without being listed
  // here.
  for (const Pack::Entry& entry : Pack::Game().Entries()) {
    const std::string key(Pack::Game().PathOf(entry));
    if (!key.starts_with("monsters/") && !key.starts_with("bosses/")) continue;
    const auto* model = GetAsset<Node>(key).Get<BaseMonster>();
    if (!model || model->id == 0) continue;
    CAPTURE(key);
    ++kinds;
    SeedRandom(1);  // some draw how they fight
    BaseMonster& monster = arena.Spawn(key.c_str(), Vec3(0));
    arena.Frame();
    const std::vector<std::string> first = Describe(*monster.node);
    monster.CallEndGame();
    // The end may take its time to play out, so the copy is awaited before it is asked for again.
    REQUIRE(arena.Within(20, [&] { return !monster.node->IsActive(); }));
    // The same seed as before the first spawn makes both lives draw the same numbers, so a
    // difference can't come from chance.
    SeedRandom(1);
    REQUIRE(&arena.Spawn(key.c_str(), Vec3(0)) == &monster);
    arena.Frame();
    const std::vector<std::string> second = Describe(*monster.node);
    // Looks for the lines of the first life among those of the second, in any order. Lines that
    // are new in the second life are tolerated.
    for (const std::string& line : first) CHECK_MESSAGE(std::ranges::count(second, line) > 0, "no longer: ", line);
  }
  // Keeps the test from passing on an empty loop, should the keys or the ids no longer match.
  CHECK(kinds >= 4);
}

TEST_CASE("every building begins its second life as its first, however the first has ended") {
  MonsterArena arena;
  arena.Hero({0, 0, 5});
  const BuildingConfig config{.health = 100, .canBeDamaged = true, .level = 1, .attackRange = 4};
  int kinds = 0;
  for (const BuildingDataEntry& entry : GetAsset<BuildingDataManager>("buildings").entries) {
    if (entry.buildingRef.IsEmpty()) continue;
    if (GetAsset<Node>(entry.buildingRef.Key()).Get<IAttachMonsters>()) continue;  // whose boss lives once
    CAPTURE(entry.name);
    ++kinds;
    // Begins a life from the pool to the first frame. Both lives go through these same steps, so
    // whatever differs afterwards was left behind by the first.
    auto live = [&]() -> BaseBuilding& {
      auto& building = *arena.Await(arena.spawner->SpawnEnemy(entry.buildingRef.Key(), true))->Get<BaseBuilding>();
      CHECK(building.buildingId == entry.id);
      building.InitOnSpawn(Vec3(0), Quat(1, 0, 0, 0));
      building.Init(entry.id, 0, 1, &config);
      arena.Frame();
      return building;
    };
    BaseBuilding& building = live();
    const std::vector<std::string> first = Describe(*building.node);
    arena.Pass(1.5f);
    // Takes 70 of the 100 health and sets the protection, two things that the next life must not
    // inherit.
    building.CheckTakeDamage(70, true, false, nullptr);
    building.isProtected = true;
    building.Remove(false);
    // The second life begins inside this check, by the call of `live`.
    REQUIRE(&live() == &building);
    // Stricter than for the monsters: the lines must be the same in number and order as well.
    CHECK(Describe(*building.node) == first);
    CHECK(building.CurrentHealth() == 100);
    building.Remove(true);
  }
  CHECK(kinds >= 6);
}

TEST_CASE("whatever a life has changed of a monster, the next one is as the template is") {
  MonsterArena arena;
  TestUnit& model = arena.Assemble<TestUnit, MonsterStasController, HeroHealthComponent>(UnitType::MONSTER, Vec3(0));
  arena.GiveShield(model);
  MonsterPooling pool(*model.node, "bearer", 1, nullptr);
  // This pool hands its copy out without switching it on, so that is done here before the stats
  // are loaded.
  auto live = [&]() -> TestUnit& {
    auto& unit = *pool.Get(Vec3(0), Quat(1, 0, 0, 0))->Get<TestUnit>();
    unit.node->SetActive(true);
    unit.LoadCharacterStats(1, GameLimitBreak::LB0, &arena.stats);
    return unit;
  };
  TestUnit& unit = live();
  const std::vector<std::string> fresh = Describe(*unit.node);
  // Both references stay good in the second life, since it is the same object that comes back.
  Node& board = *unit.node->FindChild("Shield");
  HealthComponent& health = *unit.characterHeath;

  health.GetShield(0.5f), health.SetPassTut(), health.BuffShield(9);
  health.isImortalManualSetting = unit.objectDimensionInfo.isLargeObject = unit.isImmortal = true;
  unit.canBeTargeted = false;
  unit.SetBuffEvasion(1);
  unit.characterAttackLogic->timeAttackFrame = 9;
  unit.node->tag = Tag();
  unit.node->SetLayer("Default");
  unit.Get<CapsuleCollider>()->SetRadius(3);
  board.SetActive(false), board.SetLocalScale(3);
  Node* swarm = NewNode("Swarm");
  unit.node->SetParent(swarm);
  // The two subcases make the whole test run twice, once with a death before the return and once
  // without.
  SUBCASE("dead") { unit.Dead(); }
  SUBCASE("alive") {}
  pool.Return(*unit.node);
  // Had the pool left the unit beneath the swarm, it would now be inactive in spite of its own
  // SetActive(true).
  swarm->SetActive(false);

  REQUIRE(&live() == &unit);
  CHECK(unit.node->IsActive());
  CHECK(Describe(*unit.node) == fresh);
  CHECK((unit.CanBeTargeted() && !unit.IsDead() && !health.isInTut && !health.IsCallPending()));
  // Describe records no tag, layer or scale, nor the radius of an engine collider, so these are
  // compared by hand.
  CHECK((unit.node->tag == model.node->tag && unit.node->GetLayer() == model.node->GetLayer()));
  CHECK((unit.Get<CapsuleCollider>()->Radius() == 0.5f && board.LocalScale() == Vec3(1)));
  // A plain blow of 100 must take its full share of the 1000. The shield, the immortality or the
  // full evasion of the first life would have stopped it.
  unit.CheckTakeDamage(100, false, false, &arena.Hero());
  CHECK(unit.Hp() == 900);
}

TEST_CASE("a monster's mind is new in each life") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  monster.isManualControl = true;
  monster.monsterType = MonsterType::Elite;
  monster.SetAlwaysChase();
  arena.spawner->DespawnEnemy(soldier, *monster.node);
  // Take doesn't start the monster, so the checks see it as the pool left it, before a new spawn
  // could cover up something left over.
  REQUIRE(&arena.Take(soldier) == &monster);
  CHECK((!monster.isManualControl && !monster.followTargetState->alwaysChase && !monster.CurrentState()));
  CHECK(monster.monsterType == MonsterType::Creep);
  CHECK(!monster.monsterNormalAttackSkill->IsCallPending());
}
