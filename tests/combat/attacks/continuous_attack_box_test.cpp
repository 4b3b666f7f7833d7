/*
 * Checks areas that hurt repeatedly: plain ones, auras, burning ground, poison and rays. The
 * helper Area places a box, lets its first tick pass and heals everyone, so the tests count from a
 * known moment between two ticks. Units made or moved afterwards show who is counted as inside,
 * and ticks are read as steps of 100 points. Effects on targets are tracked beside the damage and
 * have to vanish together with the contact.
 */
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/attacks/aura_attack_box.h"
#include "game/combat/attacks/poison_puddle.h"
#include "game/combat/attacks/ray_attack_box.h"
#include "tests/combat/box_arena.h"

using namespace Varnholt;

/// Ticks every second. Time stands half way to the second tick, and the first one is healed.
template <class Box = ContinuousAttackBox>
static Box& Area(BoxArena& arena, float rate = 1) {
  Box& area = arena.Ball<Box>({0, 1, 1}, 3);
  area.SetData(rate, arena.hero.Get(), 1);
  area.SetImpactVFX(&BoxArena::Template("burn_tick"), nullptr);
  arena.Pass(0.5f);
  for (HealthComponent* health : FindAll<HealthComponent>()) health->ResetHp(1000);
  return area;
}

TEST_CASE("an area ticks on whoever is inside at that moment, with one roll for all") {
  BoxArena arena;
  TestUnit &stays = arena.Monster(), &leaves = arena.Monster();
  ContinuousAttackBox& area = Area(arena);
  arena.hero->Stats().crit = 0.5f;
  // Only the first roll is below the chance of 0.5. If each target rolled for itself, one of them
  // would lose 100 instead of the doubled 200.
  ScriptRandom(RandomKind::Engine, {0.1, 0.9, 0.9, 0.9, 0.9, 0.9});
  arena.Pass(1);
  CHECK(stays.Hp() == 800);
  CHECK(leaves.Hp() == 800);
  arena.hero->Stats().crit = 0;

  leaves.node->SetPosition({0, 0, 9});
  // Half a second past a tick, one more second holds exactly one further tick.
  arena.Pass(1);
  CHECK(stays.Hp() == 700);
  CHECK(leaves.Hp() == 800);
  leaves.node->SetPosition({0, 0, 2});
  arena.Pass(1);
  CHECK(leaves.Hp() == 700);
  CHECK(BoxArena::Shown("burn_tick") == 2);

  area.node->SetActive(false);
  CHECK(BoxArena::Shown("burn_tick") == 0);
  area.node->SetActive(true);
  arena.Pass(0.1f);
  // Two more ticks had brought it to 600. Switching the area on starts with a tick at once,
  // without waiting a second.
  CHECK(stays.Hp() == 500);
}

TEST_CASE("an area tells once of each it kills, and forgets the dead also outside") {
  BoxArena arena;
  TestUnit &inside = arena.Monster(), &outside = arena.Monster();
  std::vector<Vec3> deaths;
  ContinuousAttackBox& area = Area(arena);
  // Ten times the damage kills at the next tick. The one outside is killed by other means and must
  // not be reported.
  area.SetRateDmg(10);
  area.onTargetDead = [&](Vec3 place) { deaths.push_back(place); };
  outside.node->SetPosition({0, 0, 9});
  arena.Frame(2);
  outside.CheckTakeDamage(1000, true, false, arena.hero.Get());
  arena.Pass(3);
  CHECK(deaths == std::vector{inside.Position()});
  CHECK(BoxArena::Shown("burn_tick") == 0);
}

TEST_CASE("an area lets go of whoever gets out without being heard") {
  BoxArena arena;
  TestUnit& monster = arena.Monster();
  // Each SUBCASE is a run of its own from the top, so every way of leaving meets a freshly healed
  // monster.
  AreaAttackDmg& area = Area<AreaAttackDmg>(arena);
  SUBCASE("through its pool") { monster.node->SetActive(false), monster.node->SetActive(true); }
  SUBCASE("without its body") { monster.ToggleCollider(false); }
  SUBCASE("when the area has no volume") { area.DisableCollider(); }
  monster.node->SetPosition({0, 0, 9});
  arena.Pass(2);
  CHECK(monster.Hp() == 1000);
}

TEST_CASE("an area outlives its owner, with his plain damage and his enemies") {
  BoxArena arena;
  arena.hero->Stats().crit = 1;
  // Half the rate gives 50. The hero's certain critical hit would double that, but it goes with
  // him.
  Area(arena, 0.5f).node->SetLayer("Default");
  Destroy(arena.hero->node);
  TestUnit &monster = arena.Monster(), &comrade = arena.Hero();
  arena.Pass(1);
  CHECK(monster.Hp() == 950);
  CHECK(comrade.Hp() == 1000);
}

TEST_CASE("an aura does less to higher ranks") {
  for (auto [rank, damage] : {std::pair{MonsterType::Creep, 100},
                              {MonsterType::Mega, 50},
                              {MonsterType::Elite, 50},
                              {MonsterType::Boss, 25}}) {
    BoxArena arena;
    TestUnit& monster = arena.Monster();
    monster.rank = rank;
    Area<AuraAttackBox>(arena);
    arena.Pass(1);
    CHECK(monster.Hp() == 1000 - damage);
  }
}

TEST_CASE("burning ground burns at once, has its range in tiles, and goes after its time if it has one") {
  BoxArena arena;
  TestUnit &within = arena.Monster({0, 0, 6}), &beyond = arena.Monster({0, 0, 7});
  Ref<AreaAttackDmg> brief = &BoxArena::Make<AreaAttackDmg>("burning_area", Vec3(0)),
                     lasting = &BoxArena::Make<AreaAttackDmg>("burning_area", Vec3(0));
  // Lasts 1.2 seconds and ticks every 0.5: at 0, 0.5 and 1, which makes the 300 points lost at
  // distance 6. The lasting one has time 0, meaning no end, and its range of 1 doesn't reach that
  // far.
  brief->SetData(1, arena.hero.Get(), nullptr, 1.2f, 0.5f, 3);
  lasting->SetData(1, arena.hero.Get(), nullptr, 0, 0.5f, 1);
  arena.Pass(5);
  CHECK(within.Hp() == 700);
  CHECK(beyond.Hp() == 1000);
  CHECK(!brief);
  CHECK(lasting);
}

TEST_CASE("the same ground burns equally often at every frame rate, whenever it is laid") {
  for (float frame : {1 / 144.0f, 1 / 60.0f, 1 / 30.0f, 0.07f, 0.12f})
    for (int frames : {1, 2, 3}) {
      CAPTURE(frame);
      CAPTURE(frames);
      BoxArena arena;
      TestUnit& monster = arena.Monster();
      Time::SetFixedFrame(frame);
      arena.Frame(frames);
      // As a skill lays it: after the frame's physics steps, in the midst of its routines.
      [](BoxArena& arena) -> Task<> {
        // The arena is passed as a parameter and not captured: the lambda object is gone after
        // this statement, while the routine goes on and would read its captures from dead memory.
        co_await NextFrame();
        BoxArena::Make<AreaAttackDmg>("burning_area", Vec3(0)).SetData(1, arena.hero.Get(), nullptr, 2.2f, 0.5f, 3);
      }(arena);
      arena.Frame(int(3 / frame));
      // Within 2.2 seconds there are ticks at 0, 0.5, 1, 1.5 and 2, so five times 100, however the
      // frames fall.
      CHECK(monster.Hp() == 500);
    }
}

TEST_CASE("poison can't be blocked, and slows those who wade through it") {
  BoxArena arena;
  arena.BuildGround();
  TestUnit& monster = arena.Monster({0, 0, 2});
  monster.Stats().blockRate = 1;
  auto& puddle = BoxArena::Make<PoisonPuddle>("poison_puddle", {0, 0, 2});
  puddle.SetData(1, arena.hero.Get(), 1);
  puddle.SetSlowDownSpeed(0.25f);
  auto walk = [&] {
    float from = monster.Position().x;
    for (int i = 0; i < 10; ++i) monster.ForceMove(right, 4, false), arena.Frame();
    return monster.Position().x - from;
  };
  arena.Pass(1.1f);
  CHECK(monster.Hp() == 800);
  // This walk takes up the change of pace; the one after it is measured.
  walk();
  // Ten frames of 0.02 seconds at speed 4 make 0.8, and a quarter of that is 0.2.
  CHECK(walk() == doctest::Approx(0.2f).epsilon(0.01));
  Destroy(puddle.node);
  walk();
  CHECK(walk() == doctest::Approx(0.8f).epsilon(0.01));
}

TEST_CASE("a ray's effects follow their targets; a shield saves its bearer, and sparks as long as they touch") {
  BoxArena arena;
  TestUnit &bearer = arena.Monster(), &other = arena.Monster({1, 0, 1});
  WormRayAttackBox& ray = Area<WormRayAttackBox>(arena);
  ShieldBox& shield = arena.GiveShield(bearer, &BoxArena::Template("shield_impact"));
  // Moved away from where its effect was started, so that the effect has to follow.
  other.node->SetPosition({-1, 0, 2});
  arena.Pass(3);
  CHECK(bearer.Hp() == 1000);
  CHECK(other.Hp() == 700);
  CHECK(FindNode("burn_tick(Clone)")->Position() == other.Position());
  REQUIRE(BoxArena::Shown("shield_impact") == 1);
  // One effect that keeps playing, not a new one for each of the ticks.
  CHECK(FindNode("shield_impact(Clone)")->Get<Particles>()->IsPlaying());

  SUBCASE("the ray moves on") { ray.node->SetPosition({0, 1, -9}); }
  SUBCASE("the ray ends") { ray.node->SetActive(false); }
  SUBCASE("the shield is lowered") { shield.node->SetActive(false); }
  arena.Frame(2);
  CHECK(BoxArena::Shown("shield_impact") == 0);
}

namespace {
/// Spares whoever is covered, and nags each of the others by itself.
class Beam : public RayAttackBox {
public:
  int nags = 0;

private:
  bool CheckHitCondition(Collider& other, IDamageable*& dmgAble) override {
    // The base check has to come first, as it fills in dmgAble, which IsCovered then reads.
    return RayAttackBox::CheckHitCondition(other, dmgAble) && !IsCovered(dmgAble);
  }
  void AddDictVfxs(IDamageable& dmgAble, ObjectData obj) override {
    // The routine must be stored before obj is moved on, as the base keeps it with the target's
    // entry.
    obj.routine = StartRoutine(Nag());
    RayAttackBox::AddDictVfxs(dmgAble, std::move(obj));
  }
  Routine Nag() {
    // Has no end of its own; it stops only when it is stopped from outside.
    for (;; ++nags) co_await NextFrame();
  }
  FIELDS(Beam)
};
}  // namespace

TEST_CASE("another kind of ray knows whom a shield covers, and a target's own routine ends with it") {
  BoxArena arena;
  TestUnit& bearer = arena.Monster();
  Beam& beam = Area<Beam>(arena);
  ShieldBox& shield = arena.GiveShield(bearer, &BoxArena::Template("shield_impact"));
  arena.Frame(2);
  CHECK(std::exchange(beam.nags, 0) > 0);
  // The collider goes off and on so that the beam judges its target again, with the shield as it
  // stands now.
  auto stepInAnew = [&] { bearer.ToggleCollider(false), bearer.ToggleCollider(true), arena.Pass(1); };
  bearer.node->SetPosition({0, 0, 3});
  stepInAnew();
  CHECK((bearer.Hp() == 1000 && beam.nags == 0));
  // The impact shows 0.75 in front of the bearer, on the side the beam comes from.
  CHECK(FindNode("shield_impact(Clone)")->Position().z == doctest::Approx(2.25f));
  shield.node->SetActive(false);
  stepInAnew();
  CHECK(bearer.Hp() == 900);
}
