/*
 * Follows a monster that poses as a chest until a hero comes near, then fires rings of shots. One
 * arena places it directly, as part of a map, and the last case draws it from the spawner to see
 * what a death leaves to the next life. The cases move the hero between far and near places to
 * wake it, and read the collider, the tag and the battle's list of monsters to tell chest from
 * monster.
 */
#include "game/monsters/octopus_mimic.h"

#include "engine/scenes/lookup.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

/// As it stands on a map: nobody has sent it.
struct MimicArena : MonsterArena {
  Ref<OctopusMimic> mimic =
      Copy(GetAsset<Node>("monsters/octopus_mimic"), Vec3(0), Quat(1, 0, 0, 0))->Get<OctopusMimic>();

  MimicArena() { Pass(0.5f); }
  // All three must hold at once: no collider to hit, no tag to be targeted by, and no entry in the
  // battle's list.
  bool IsChest() const { return !mimic->col->IsEnabled() && mimic->node->tag == "Untagged" && !IsListed(); }
  bool IsListed() const { return !battle->listMonsters.empty(); }
  void Reveal() {
    Hero({0, 0, -2});
    REQUIRE(Within(3, [&] { return mimic->col->IsEnabled(); }));
  }
};

/// Degrees from `ahead` of every shot that it fires until the last one has gone.
std::vector<int> AnglesOfShots(MonsterArena& arena, const OctopusMimic& mimic) {
  const auto flying = [] { return FindAll<ArrowAttackBox>(false); };
  REQUIRE(arena.Within(12, [&] { return !flying().empty(); }));
  const float ahead = ToDegrees(mimic.node->Rotation()).y;
  // A box can come back for another shot, so it is told apart by its life number as well. The same
  // box with a new number counts as a new shot.
  std::vector<std::pair<ArrowAttackBox*, int>> seen;
  std::vector<int> angles;
  arena.Within(12, [&] {
    for (ArrowAttackBox* shot : flying()) {
      if (std::ranges::count(seen, std::pair(shot, shot->LifeNumber()))) continue;
      CHECK(shot->speed == 5);
      seen.emplace_back(shot, shot->LifeNumber());
      // The remainder folds the difference into -180 to 180, so 338 degrees becomes -22.
      angles.push_back(int(std::round(std::remainder(ToDegrees(shot->node->Rotation()).y - ahead, 360.0f))));
    }
    // The count ends as soon as nothing flies, so each ring has to leave while shots of the one
    // before are still in the air.
    return flying().empty();
  });
  return angles;
}

}  // namespace

TEST_CASE("a mimic is a chest that nobody can hit, until somebody comes near") {
  MimicArena arena;
  TestUnit& hero = arena.Hero({0, 0, -5});
  arena.Pass(2);
  CHECK(arena.IsChest());
  SUBCASE("in a fight") {
    hero.node->SetPosition({0, 0, -2});
    REQUIRE(arena.Within(0.5f, [&] { return arena.IsListed(); }));
    REQUIRE(arena.Within(2, [&] { return arena.mimic->col->IsEnabled(); }));
    arena.Frame(3);
    hero.ChooseTargetAttack();
    CHECK(hero.TargetAttack() == arena.mimic.Get());
  }
  SUBCASE("on the way to the gate") {
    arena.battle->isNewEndGame = true;
    hero.node->SetPosition({0, 0, -2});
    arena.Pass(2);
    CHECK(arena.IsChest());
  }
  SUBCASE("while the stage loads, when the squad stands anywhere") {
    arena.battle->battleState = BattleState::LOADING;
    hero.node->SetPosition({0, 0, -2});
    arena.Pass(2);
    CHECK(arena.IsChest());
    SUBCASE("and is there as the fight begins") {
      arena.battle->battleState = BattleState::PLAYING;
      CHECK(arena.Within(0.5f, [&] { return arena.IsListed(); }));
    }
    SUBCASE("and a hero gets up far away") {
      hero.node->SetPosition({0, 0, -9});
      arena.Pass(0.5f);
      arena.battle->battleState = BattleState::PLAYING;
      // He was near during loading but is far away now. His revival must not wake the mimic on the
      // strength of where he once stood.
      hero.Dead(), hero.Revival(1);
      arena.Pass(1);
      CHECK(arena.IsChest());
    }
  }
}

TEST_CASE("a mimic fires four rings of eight with the same gaps, walks, rests, and begins again") {
  MimicArena arena;
  arena.Reveal();
  for (int round = 0; round < 2; ++round) {
    const std::vector<int> angles = AnglesOfShots(arena, *arena.mimic);
    REQUIRE(angles.size() == 32);
    // Neighbours are 45 degrees apart, also from 158 round to -157, and none goes straight ahead:
    // the nearest pass at -22 and 23. The index modulo 8 demands the same order in every ring.
    for (size_t i = 0; i < 32; ++i) CHECK(angles[i] == std::array{-157, -112, -67, -22, 23, 68, 113, 158}[i % 8]);
  }
}

TEST_CASE("whenever a mimic is killed, its next life begins as a chest and ends with rings of shots") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -8});
  // Each moment cuts the mimic off at another point between waking and firing.
  for (float moment : {0.3f, 0.9f, 2.0f, 3.6f, 9.0f}) {
    CAPTURE(moment);
    BaseMonster& mimic = arena.Spawn("monsters/octopus_mimic", Vec3(0));
    arena.Pass(1);
    CHECK((!mimic.col->IsEnabled() && mimic.node->tag == "Untagged"));
    hero.node->SetPosition({0, 0, -2});
    arena.Pass(moment);
    // For 3.6 and 9 seconds it dies while it is stunned.
    if (moment > 3) mimic.Stun(2), arena.Pass(0.2f);
    mimic.ChangeToDead(DeathType(int(moment * 10) % 3));
    hero.node->SetPosition({0, 0, -8});
    REQUIRE(arena.Within(4, [&] { return !mimic.node->IsActive(); }));
    arena.Pass(3);
    // Three seconds after the body has gone, nothing that the dead mimic had begun may still fire
    // or enlist it.
    CHECK(FindAll<ArrowAttackBox>(false).empty());
    CHECK(arena.battle->listMonsters.empty());
  }
  // After five lives that were cut short, this one is left to run until a shot hurts the hero.
  arena.Spawn("monsters/octopus_mimic", Vec3(0));
  hero.node->SetPosition({0, 0, -2});
  const float before = hero.Hp();
  CHECK(arena.Within(12, [&] { return hero.Hp() < before; }));
}
