/*
 * Watches four gear effects that hurt or mark the monsters around a hero: flames, thorns, flying
 * swords and breaking ice. A SetArena has the hero wear an effect with settings in JSON, and a
 * case then puts monsters at chosen distances and lets time pass. The checks look at health lost
 * and at marks on the bodies, which have to go when a monster dies or the hero falls. Flames,
 * thorns and swords hold back while the battle is LOADING.
 */
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/gear/sets/flame_cloak.h"
#include "game/gear/sets/flying_sword_gear_sub_effect.h"
#include "game/gear/sets/ice_break_gear_sub_effect.h"
#include "game/gear/sets/thorn_bush.h"
#include "tests/gear/sets/set_arena.h"

using namespace Varnholt;

namespace {

/// Of those who wait beside their hero.
std::vector<int> Places(const SetArena& arena) {
  std::vector<int> places;
  // A sword that has set off is no longer below the hero's node and so is left out.
  for (const auto* sword : FindAll<FlyingSwordAttackBox>())
    if (sword->node->IsChildOf(*arena.hero->node)) places.push_back(sword->idxLocation);
  std::ranges::sort(places);
  return places;
}

bool IsFrozen(const BaseMonster& monster) { return monster.characterVisual->freezeVFX->ActiveSelf(); }

/// The same body comes again.
void Revive(BaseMonster& monster, Vec3 place) {
  monster.node->SetActive(false);
  monster.ResetForReuse();
  monster.InitOnSpawn(place, LookRotation(-forward));
  monster.isManualControl = true;
}

}  // namespace

TEST_CASE("a cloak of flames marks whoever is in it, and nobody else") {
  SetArena arena;
  arena.WearKnown<FlameCloak>("flame_cloak", R"({"radius": 3, "interval": 1, "damagePerSec": 0.5})");
  BaseMonster &inside = arena.Put({0, 0, 2}), &outside = arena.Put({0, 0, 6});
  auto burns = [](const BaseMonster& monster) { return monster.node->FindChild("burning(Clone)") != nullptr; };
  arena.Pass(1.9f);
  CHECK(burns(inside));
  CHECK_FALSE(burns(outside));
  CHECK(arena.Lost(inside) == 100);
  CHECK(arena.Lost(outside) == 0);

  inside.node->SetPosition({0, 0, 6}), outside.node->SetPosition({0, 0, 2});
  arena.Frame(4);
  CHECK_FALSE(burns(inside));
  CHECK(burns(outside));
  inside.node->SetPosition({0, 0, 2});
  arena.Frame(4);
  CHECK(burns(inside));

  inside.ChangeToDead(DeathType::Normal);
  arena.Frame(2);
  CHECK_FALSE(burns(inside));
  // The body that burned is used again outside the cloak and must not bring the old mark along.
  Revive(inside, {0, 0, 6});
  arena.Frame(2);
  CHECK_FALSE(burns(inside));

  arena.hero->isImmortal = false;
  // Two rounds show that a revival brings back exactly one cloak.
  for (int life = 0; life < 2; ++life) {
    CHECK(FindAll<FlameCloakAttackBox>().size() == 1);
    arena.Hit(5000);
    arena.Frame(2);
    CHECK(FindAll<FlameCloakAttackBox>().empty());
    CHECK_FALSE(burns(outside));
    arena.hero->Revival(1);
    arena.hero->isImmortal = false;
  }
}

TEST_CASE("no area hurts anybody while a stage loads") {
  SetArena arena;
  SUBCASE("flames") { arena.WearKnown<FlameCloak>("flame_cloak", R"({"radius": 3, "interval": 0.5})"); }
  SUBCASE("thorns") { arena.WearKnown<ThornBush>("thorn_bush", R"({"radius": 3, "interval": 0.5})"); }
  arena.battle->battleState = BattleState::LOADING;
  arena.Frame(2);
  BaseMonster& monster = arena.Put({0, 0, 1.5f});
  arena.Pass(2);
  CHECK(arena.Lost(monster) == 0);
  // Damage now shows that the state held it back and not the distance.
  arena.battle->battleState = BattleState::PLAYING;
  arena.Pass(2);
  CHECK(arena.Lost(monster) > 0);
}

TEST_CASE("thorns sting twice more after somebody has left, and large ones less") {
  SetArena arena;
  arena.WearKnown<ThornBush>("thorn_bush", "{}");
  BaseMonster &leaves = arena.Put({0, 0, 1.5f}), &boss = arena.Put({1.5f, 0, 0}, MonsterType::Boss),
              &dies = arena.Put({-1.5f, 0, 0});
  auto isGreen = [](BaseMonster& monster) { return FigureOf(monster).poisoned == 1; };
  arena.Pass(0.5f);
  CHECK(arena.Lost(leaves) == 10);
  CHECK(arena.Lost(boss) == 3);  // 2.5
  CHECK((isGreen(leaves) && isGreen(dies)));

  leaves.node->SetPosition({0, 0, 8});
  dies.ChangeToDead(DeathType::Normal);
  arena.Frame(2);
  CHECK_FALSE(isGreen(dies));
  Revive(dies, {-8, 0, 0});
  arena.Pass(2);
  // The 10 from inside plus two stings of 10 that follow the monster out; then it ends at 30.
  CHECK(arena.Lost(leaves) == 30);
  CHECK(isGreen(leaves));
  arena.Pass(2);
  CHECK(arena.Lost(leaves) == 30);
  CHECK_FALSE(isGreen(leaves));
  // The two later stings must not reach the body after its death and return.
  CHECK(arena.Lost(dies) == 10);

  arena.hero->isImmortal = false;
  arena.Hit(5000);
  arena.Frame(2);
  CHECK_FALSE(isGreen(boss));
  CHECK_FALSE(FindNode("thorns_sting(Clone)"));
}

TEST_CASE("swords wait in their places for as long as it takes, and each that goes makes room") {
  SetArena arena;
  // Equal minimum and maximum fix the number at two per spawn. With room for 3, the second spawn
  // can add just one, in place -1.
  arena.WearKnown<FlyingSwordGearSubEffect>(
      "flying_sword", R"({"timeSpawn": 1, "minSpawnPerFrame": 2, "maxSpawnPerFrame": 2, "maxIdleSwords": 3})");
  arena.Pass(1.1f);
  CHECK(Places(arena) == std::vector{0, 1});
  arena.Pass(20);
  CHECK(Places(arena) == std::vector{-1, 0, 1});
  SUBCASE("for somebody near") {
    arena.battle->battleState = BattleState::LOADING;
    BaseMonster &near = arena.Put({0, 0, 6}), &far = arena.Put({0, 0, 30});
    arena.Pass(1);
    CHECK(Places(arena).size() == 3);
    arena.battle->battleState = BattleState::PLAYING;
    CHECK(arena.Within(1, [&] { return Places(arena).empty(); }));
    arena.Pass(0.9f);
    CHECK(arena.Lost(near) == 150);
    CHECK(arena.Lost(far) == 0);
    // With the near one dead and the other too far away, new swords have nobody to go for and wait
    // again.
    near.ChangeToDead(DeathType::Normal);
  }
  SUBCASE("with a shield") {
    for (auto* sword : FindAll<FlyingSwordAttackBox>()) sword->Explore();
  }
  SUBCASE("with its hero") {
    arena.hero->isImmortal = false;
    arena.Hit(5000);
    arena.Pass(3);
    CHECK(FindAll<FlyingSwordAttackBox>().empty());
    arena.hero->Revival(1);
  }
  // Runs after whichever branch was taken: the freed places fill again, and no sword is left
  // beyond the three.
  arena.Pass(6);
  CHECK(Places(arena) == std::vector{-1, 0, 1});
  CHECK(FindAll<FlyingSwordAttackBox>().size() == 3);
}

TEST_CASE("ice waits for somebody, and breaks among all around him") {
  SetArena arena;
  auto& frost = *NewAsset<AttackData>();
  frost.effect = SkillEffect::Freeze, frost.rateEffect = 1, frost.duration = 3;
  // A rate of 0 shows that ice still freezes when it does no damage.
  for (float rate : {0.5f, 0.0f}) {
    CAPTURE(rate);
    auto& ice = arena.WearKnown<IceBreakGearSubEffect>(
        "ice_break", R"({"timeSpawn": 2, "damageRadius": 3, "rateDmg": )" + std::to_string(rate) + "}");
    Link(ice, "attackData", &frost);
    BaseMonster& hidden = arena.Put({0, 0, 4});
    // Without its tag the monster isn't a target, so the ice holds off though somebody stands 4
    // away.
    hidden.node->tag = "Untagged";
    arena.Pass(5);
    CHECK(FindAll<IceBreakAttackBox>().empty());
    // The ice breaks at the nearest, at 8: the one at 10 is within the damage radius of 3, the one
    // at 14 is not.
    BaseMonster &nearest = arena.Put({0, 0, 8}), &behind = arena.Put({0, 0, 10}), &far = arena.Put({0, 0, 14});
    arena.Pass(1);
    CHECK(arena.Lost(nearest) == 200 * rate);  // its own hit, and that of all
    CHECK(arena.Lost(behind) == 100 * rate);
    CHECK(arena.Lost(far) == 0);
    CHECK((IsFrozen(nearest) && IsFrozen(behind) && !IsFrozen(far)));
    // Clears the arena so that the next rate starts without old ice or monsters.
    ice.Deactive(arena.hero.Get());
    for (BaseMonster* monster : {&hidden, &nearest, &behind, &far}) Destroy(monster->node);
    arena.Frame();
  }
}
