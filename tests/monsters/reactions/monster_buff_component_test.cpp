/*
 * Tests what shields, speeds or shoves a monster. Manual control keeps it from walking by itself,
 * so that each change of health or place comes from the call under test.
 */
#include "game/monsters/reactions/monster_buff_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("an aura shields and speeds a monster for its time, and shows meanwhile") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  monster.isManualControl = true;
  // A factor of 0.3 leaves 70 of a hit of 100 and makes a step of 1.3 m. The speed is one metre
  // per frame, so the step has the same length at any frame rate.
  const auto expect = [&](float factor, bool isShown) {
    const float hp = monster.characterHeath->hp, z = monster.Position().z;
    monster.GetHit(100, false, false, nullptr, false);
    monster.ForceMove(forward * 9.0f, 1 / Time::Frame(), false);
    CHECK(hp - monster.characterHeath->hp == Approx(100 * (1 - factor)));
    CHECK(monster.Position().z - z == Approx(1 + factor));
    CHECK(monster.node->FindChild("Buff")->IsActive() == isShown);
  };
  monster.buffComponent->UseHauntedAura(0.3f, 4);
  arena.Pass(3.9f);
  expect(0.3f, true);
  SUBCASE("then ends") {
    arena.Pass(0.2f);
    expect(0, false);
  }
  SUBCASE("an endless one outlasts it") {
    monster.buffComponent->BuffDancingAura(0.5f, 0.5f, 1);
    // Runs past the end of the first aura, which must not take the second one's effects with it.
    arena.Pass(5);
    expect(0.5f, true);
    bool isCrit;
    CHECK(monster.GetFinalDamage(1, false, isCrit) == 20);
  }
}

TEST_CASE("only a manual push moves a monster that is immortal or amid a skill") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  monster.isManualControl = true;
  SUBCASE("immortal") { monster.isImmortal = true; }
  SUBCASE("amid a skill") { monster.knockbackComponent->isBlockKnockback = true; }
  monster.knockbackComponent->ApplyKnockBack(forward, 2, 0.5f);
  arena.Pass(0.6f);
  CHECK(monster.Position().z == 0);
  monster.knockbackComponent->ApplyKnockBackManual(forward, 2, 0.5f);
  arena.Pass(0.6f);
  CHECK(monster.Position().z == Approx(2).epsilon(0.04));
}
