/*
 * Tests the griffin on the ground, in the air and in its house. GriffinArena lets it think for
 * itself but with its claws as the only skill, and drives it by wounds: a first deep one makes it
 * take off, a further one past its shield brings it down. The cases disturb this course with
 * stuns, long frames, death and the end of its flying time, and check that flight mode, height and
 * attackability agree again afterwards.
 */
#include "game/bosses/griffin/griffin_controller.h"
#include "game/buildings/garrisons/griffin_house.h"
#include "game/combat/attacks/continuous_attack_box.h"
#include "game/combat/character/hero_health_component.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* griffinKey = "monsters/griffin";

/// It thinks, but uses only its claws, and nobody falls.
struct GriffinArena : BossArena {
  Ref<GriffinController> griffin;

  explicit GriffinArena(float distance = 5) : BossArena(griffinKey, distance) { Meet(); }
  // Apart from the constructor because a griffin brought out of the pool for its next life needs
  // the same settings again.
  void Meet() {
    Frame();
    griffin = boss->Get<GriffinController>();
    // Without this a change of phase could bring other skills into play than the one set below.
    griffin->Get<MonsterPhaseStateMachine>()->isBlockChangeState = true;
    griffin->monsterSkillManager->skills = {griffin->monsterNormalAttackSkill};
    griffin->isManualControl = false;
    Member(0).isImmortal = true;
    griffin->ForceFollowHeroes();
  }
  /// Past its shield, down to that share of its health.
  void WoundTo(float share) {
    const auto& health = dynamic_cast<HeroHealthComponent&>(*griffin->characterHeath);
    // The blow has to use up the shield before it reaches the health. With 1000 of 1000 health, a
    // shield of 200 and a share of 0.65 it is 200 + 1000 - 650 = 550.
    griffin->TakeDamage(health.CurrentShield() + health.hp - share * health.maxHp, true, false, nullptr);
  }
  void LetItFly() {
    // 0.65 is deep enough to make it fly, while 0.75 isn't. The wait goes on until the take-off is
    // over, so that a skill can be used right after it.
    WoundTo(0.65f);
    REQUIRE(Within(6, [&] { return griffin->IsFlying() && !griffin->IsBusy(); }));
  }
};

}  // namespace

TEST_CASE("the griffin's heavy blows hit who stays on their mark, and miss who steps aside") {
  for (const char* id : {"KineticWall", "ThunderWings", "Appear"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      BossArena arena(griffinKey, 1.5f);
      arena.Use(id);
      CHECK(arena.Within(1, [] { return Find<AOEIndicator>(); }));
      // The ThunderWings are left slantwise, the other two blows by walking straight away from the
      // griffin.
      if (stepsAside) arena.Steer(std::string(id) == "ThunderWings" ? Vec2(0.6f, -0.8f) : Vec2(0, -1));
      arena.Finish();
      CHECK((arena.Wounds() > 0) == !stepsAside);
    }
}

TEST_CASE("wounds make the griffin fly, where no sword reaches it; once its shield breaks it falls and lies there") {
  GriffinArena arena;
  arena.WoundTo(0.75f);
  CHECK(!arena.griffin->IsInFlyMode());
  arena.LetItFly();
  CHECK((!arena.griffin->CanBeAttacked(AttackType::Ground) && arena.griffin->CanBeAttacked(AttackType::Air)));
  // The figure is looked at, not the griffin's own node, since it is the figure that is lifted.
  CHECK(FigureOf(*arena.griffin).node->Position().y > 2);
  // Only a hundredth of its health below the last wound, but the blow also takes all that is left
  // of the shield, and that is what brings it down.
  arena.WoundTo(0.64f);
  // Flight mode ends with the blow itself; swords reach it a little later, when it has come down.
  CHECK(!arena.griffin->IsInFlyMode());
  CHECK(arena.Within(1, [&] { return arena.griffin->CanBeAttacked(AttackType::Ground); }));
  const Vec3 place = arena.griffin->Position();
  arena.Pass(2);
  // It lies still and counts as attacking, which keeps it from starting anything else until its
  // rest is over.
  CHECK((arena.griffin->Position() == place && arena.griffin->IsAttacking()));
  CHECK(arena.Within(2, [&] { return !arena.griffin->IsAttacking(); }));
}

TEST_CASE("struck down in the middle of a blow the griffin hurts nobody") {
  GriffinArena arena(1.5f);
  arena.LetItFly();
  // GriffinArena makes the hero immortal; here a blow that still lands must show.
  arena.Member(0).isImmortal = false;
  arena.Use("NormalAttack");
  arena.Pass(0.5f);
  arena.WoundTo(0.64f);
  // Taken after the fall has begun, so only what the interrupted blow does from then on is
  // counted.
  const float wounds = arena.Wounds();
  arena.Pass(2);
  CHECK((!arena.griffin->IsFlying() && arena.Wounds() == wounds));
}

TEST_CASE("a stun ends neither the griffin's take-off nor its rest on the ground") {
  GriffinArena arena;
  arena.WoundTo(0.65f);
  REQUIRE(arena.Within(6, [&] { return arena.griffin->IsFlying(); }));
  // It already counts as flying here but is still busy taking off. If the stun ended that, it
  // would hang at the wrong height.
  arena.griffin->Stun(0.3f);
  arena.Frame();
  REQUIRE(arena.Within(6, [&] { return !arena.griffin->IsBusy(); }));
  CHECK(FigureOf(*arena.griffin).node->Position().y > 2);
  arena.WoundTo(0.64f);
  arena.Pass(1);
  // One second into its rest. A second later it must still lie there, although the stun is long
  // over.
  arena.griffin->Stun(0.3f);
  arena.Pass(1);
  CHECK(arena.griffin->IsBusy());
}

TEST_CASE("with few frames a second, too, the griffin lands on its mark") {
  GriffinArena arena(8);
  arena.LetItFly();
  // Ten frames a second, so one step of a fast dive is long enough to carry it past the mark if
  // the landing weren't held to it.
  Time::SetFixedFrame(0.1f);
  arena.Use("AirAttack");
  REQUIRE(arena.Within(3, [] { return Find<AOEIndicator>(); }));
  // The place is copied, because the mark itself may be gone by the time the griffin has landed.
  const Vec3 mark = Find<AOEIndicator>()->node->Position();
  REQUIRE(arena.Within(3, [&] { return !arena.griffin->IsFlying(); }));
  CHECK(IsNear(arena.griffin->Position(), mark));
}

TEST_CASE("a griffin whose time is up comes down, whether it swoops or hovers") {
  GriffinArena arena;
  arena.LetItFly();
  // Nobody wounds it here, so only the end of its time can take it out of flight mode. Reaching
  // the ground may then take up to 4 seconds more.
  CHECK(arena.Within(25, [&] { return !arena.griffin->IsInFlyMode(); }));
  CHECK(arena.Within(4, [&] { return !arena.griffin->IsFlying(); }));
  CHECK(FigureOf(*arena.griffin).node->Position().y < 0.5f);
}

TEST_CASE("killed at any moment the griffin leaves no mark, and its next life flies like the first") {
  for (const char* id : {"NormalAttack", "KineticWall", "PlasmaField", "Thunderstorm", "ThunderWings", "AirAttack"})
    for (float after : {0.5f, 1.6f}) {
      CAPTURE(std::string(id));
      CAPTURE(after);
      GriffinArena arena;
      arena.LetItFly();
      arena.Use(id, R"({"minNumSummon": 4, "maxNumSummon": 5})");
      arena.Pass(after);
      const Ref<BaseMonster> first = arena.boss;
      first->ChangeToDead(DeathType::Normal);
      CHECK(!Find<AOEIndicator>());
      REQUIRE(arena.Within(8, [&] { return !first->node->IsActive(); }));
      arena.Bring(griffinKey, {0, 0, 5});
      REQUIRE(arena.boss == first);
      // The next life has to start on the ground and at full strength; the same wound must make it
      // fly again at the end of the round.
      arena.Meet();
      CHECK((!arena.griffin->IsFlying() && !arena.griffin->IsInFlyMode()));
      CHECK(FigureOf(*arena.griffin).node->Position().y < 0.5f);
      arena.LetItFly();
    }
}

TEST_CASE("in its house the griffin sleeps until heroes are near or the house falls, and drops onto them") {
  for (bool falls : {false, true}) {
    CAPTURE(falls);
    BossArena arena(griffinKey, 19);
    // The arena's own griffin has to go, so that wounds can come only from the one in the house.
    arena.boss->ChangeToDead(DeathType::Normal);
    const Ref<Node> house = Copy(GetAsset<Node>("buildings/griffin_house"), {0, 0, 15}, Quat(1, 0, 0, 0));
    auto* griffin = house->GetInChildren<GriffinController>();
    arena.Pass(2);
    CHECK((griffin->isSleeping && !griffin->IsBusy() && arena.Wounds() == 0));
    // Either the house falls while the heroes stay 15 away, or they come within 7 of it. Both must
    // wake the griffin.
    falls ? house->Get<GriffinHouse>()->Remove(true) : arena.squad->SetStartPos({0, 0, 8});
    CHECK(arena.Within(4, [&] { return !griffin->isSleeping && !griffin->IsBusy(); }));
    CHECK(arena.Wounds() > 0);
    // It started at the house at 15, so a place below 10 shows that it came down towards the
    // heroes and not where it slept.
    CHECK(griffin->Position().z < 10);
  }
}
