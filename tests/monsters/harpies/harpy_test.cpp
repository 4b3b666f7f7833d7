/*
 * Takes a harpy through her cycle of hovering, throwing feathers, diving and lying on the ground,
 * and checks who can strike her in which part of it. The dive cases start a dive by hand through
 * HarpyArena and then follow it by her model's height and the number of marks on the ground.
 * Further cases set her against real heroes with a sword and with arrows, and the last measures
 * the path of a curving shot by itself.
 */
#include "game/monsters/harpies/harpy.h"

#include "engine/scenes/lookup.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/lunar/lunar_hero_controller.h"
#include "game/monsters/harpies/curving_attack_box.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "tests/heroes/kits/kit_arena.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* harpyKey = "monsters/harpy";

float HeightOf(BaseMonster& harpy) { return harpy.node->FindChild("Model")->LocalPosition().y; }
size_t Marks() { return FindAll<AOEIndicator>(false).size(); }

struct HarpyArena : MonsterArena {
  TestUnit& hero = Hero();
  Harpy& harpy = static_cast<Harpy&>(Spawn(harpyKey, {0, 0, 1.8f}));

  void Dive() {
    // The special attack is started only when she has a target and is between two attacks, so it
    // never cuts into a throw.
    REQUIRE(Within(5, [&] { return harpy.HasTarget() && harpy.IsInAttackState() && !harpy.IsAttacking(); }));
    harpy.AttackSpecial();
  }
  // Hovering means both that the model is 1.5 above its node and that ground attacks can't reach
  // her. The node itself stays down, so its position wouldn't tell.
  bool Hovers() { return HeightOf(harpy) == 1.5f && !harpy.CanBeAttacked(AttackType::Ground); }
};

}  // namespace

TEST_CASE("a harpy throws at least three feathers between two dives, and never goes without one for long") {
  HarpyArena arena;
  for (int dive = 0; dive < 6; ++dive) {
    int feathers = 0;
    // The highest count seen is kept until a mark appears, so the result holds even if the count
    // starts again with the dive.
    REQUIRE(arena.Within(60, [&] { return feathers = std::max(feathers, arena.harpy.attackCount), Marks() > 0; }));
    CHECK(feathers >= 3);
    // The next round must not begin while the old mark is there, or it would take the same dive
    // for a new one.
    REQUIRE(arena.Within(5, [&] { return arena.Hovers() && Marks() == 0; }));
  }
}

TEST_CASE("whoever leaves the mark of a dive finds the harpy lying there") {
  for (bool leaves : {false, true}) {
    CAPTURE(leaves);
    HarpyArena arena;
    arena.Dive();
    REQUIRE(arena.Within(2, [&] { return Marks() == 1; }));
    const float before = arena.hero.Hp();
    if (leaves) arena.hero.node->SetPosition({1.2f, 0, 0});
    CHECK(TimeUntil(arena, [&] { return HeightOf(arena.harpy) == 0; }) == About(1.5));
    CHECK(Marks() == 0);
    arena.Pass(0.2f);
    // A hero who stays loses 10 and she isn't stunned; one who has moved 1.2 away loses nothing
    // and leaves her lying.
    CHECK(arena.hero.Hp() == before - (leaves ? 0 : 10));
    CHECK(arena.harpy.isStunningInGround == leaves);
    CHECK(arena.harpy.CanBeAttacked(AttackType::Ground));
    // With the 0.2 seconds that have passed since the landing, she lies for about 1.68 seconds in
    // all.
    if (leaves) CHECK(TimeUntil(arena, [&] { return HeightOf(arena.harpy) > 0; }) == About(1.48));
    REQUIRE(arena.Within(1.2f, [&] { return arena.Hovers(); }));
    CHECK(arena.Within(6, [&] { return arena.harpy.attackCount > 0; }));
  }
}

TEST_CASE("a harpy killed in any moment of her dive comes back hovering, and fights on") {
  HarpyArena arena;
  for (float moment : {0.7f, 2.0f, 3.1f, 4.0f, 5.0f}) {
    CAPTURE(moment);
    arena.Dive();
    arena.Pass(1.6f);
    arena.hero.node->SetPosition({0, 0, -moment / 3});
    arena.Pass(moment - 1.6f);
    arena.NextLife(arena.harpy, {0, 0, 1.8f});
    // No time passes after NextLife, so she must begin her life at full height, not climb to it.
    CHECK(arena.Hovers());
    CHECK(Marks() == 0);
    const float before = arena.hero.Hp();
    CHECK(arena.Within(8, [&] { return arena.hero.Hp() < before; }));
  }
}

TEST_CASE("a harpy whom her own dive kills doesn't take off again") {
  HarpyArena arena;
  arena.Dive();
  arena.Pass(1.6f);
  // Her death is set off by the very hit that her dive deals, so it comes while the dive is still
  // under way.
  arena.hero.AddEventGetHitEffect(&arena.hero, [&](IDamageable*) { arena.harpy.ChangeToDead(DeathType::Normal); });
  REQUIRE(arena.Within(3, [&] { return arena.harpy.isDead; }));
  // Taking off would replace the Die clip, so the clip shows whether the dive went on after her
  // death.
  CHECK(FigureOf(arena.harpy).CurrentClip() == "Die");
}

TEST_CASE("a sword passes under a hovering harpy, and strikes who stands behind her") {
  KitArena<ArthurHero> meadow("heroes/arthur/arthur_in_battle", 1, 1);
  meadow.BuildGround();
  auto& harpy = static_cast<Harpy&>(PlaceMonster(meadow, harpyKey, {0, 0, 0.9f}));
  harpy.isManualControl = true;
  TestUnit& behind = meadow.Monster({0, 0, 1.7f});
  meadow.Frame(3);
  harpy.characterHeath->GetHit(1, false, false, meadow.hero.Get(), false);
  meadow.hero->characterAttackLogic->targetAttack = &harpy;  // as after a feather
  // Read after the blow of 1 above, so that only the sword could change it.
  const float health = harpy.characterHeath->hp;
  meadow.Fight(3);
  CHECK(behind.Hp() < 1000);
  CHECK(harpy.characterHeath->hp == health);
  Destroy(behind.node);
  // With the other monster gone only the hovering harpy is left, and a hero who strikes along the
  // ground must not choose her.
  meadow.hero->ChooseTargetAttack(meadow.hero->GetNormalAttackType());
  CHECK_FALSE(meadow.hero->HasTarget());
  // Setting the flag by hand opens her to ground attacks without a dive, so the same sword now has
  // to hurt her.
  harpy.isStunningInGround = true;
  meadow.Fight(2);
  CHECK(harpy.characterHeath->hp < health);
}

TEST_CASE("arrows reach a hovering harpy") {
  KitArena<LunarHeroController> range("heroes/lunar/lunar_in_battle", 2, 1);
  range.BuildGround();
  BaseMonster& target = PlaceMonster(range, harpyKey, {0, 0, 1.8f});
  target.isManualControl = true;
  range.Frame(3);
  range.Fight(3);
  CHECK(target.characterHeath->hp < target.characterHeath->maxHp);
}

TEST_CASE("a curving shot swings around the line along which it was shot, and ends by itself") {
  Arena arena;
  TestUnit& monster = arena.Monster();
  Ref<CurvingAttackBox> skull = Copy(GetAsset<Node>("monsters/lich/skull"))->Get<CurvingAttackBox>();
  skull->node->SetPlace({0, 1, -3}, LookRotation(-forward));
  skull->SetData(1, &monster, nullptr);
  skull->SetMove(4);
  float left = 0, right = 0;
  for (int i = 0; i < 75; ++i) {
    arena.Frame();
    // Both extremes are kept, since a shot that bends to one side only would pass a check of its
    // last position.
    left = std::min(left, skull->node->Position().x), right = std::max(right, skull->node->Position().x);
  }
  CHECK(left == doctest::Approx(-0.8).epsilon(0.02));
  CHECK(right == doctest::Approx(0.8).epsilon(0.02));
  // The way forward is speed times frames times step, so the swing moves the shot sideways without
  // slowing it.
  CHECK(skull->node->Position().z == doctest::Approx(-3 - 4 * 75 * Time::step));
  CHECK(arena.Within(1, [&] { return !skull; }));
}
