/*
 * Drives attack boxes and projectiles through real physics frames and reads the outcome from hit
 * points, shown effects and the pool. Boxes come from BoxArena::Ball, which arms them for the
 * arena's hero; a plain hit takes 100 of 1000 points. Arrows mostly come from Shoot, which spawns
 * them through PrefabPoolSpawner, so an arrow that ends is parked and the next shot may be the
 * same object. Whatever a shot leaves behind in it can therefore leak into the next one.
 */
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"
#include "tests/combat/box_arena.h"

using namespace Varnholt;

TEST_CASE("an armed box hits each enemy once for each time it enters, and no friend") {
  BoxArena arena;
  TestUnit &monster = arena.Monster(), &comrade = arena.Hero({1, 0, 1});
  auto& box = arena.Ball<AttackBox>({0, 1, 1}, 1.5f);
  // Ball put the box on the HeroAttack layer; off it, sparing the comrade isn't left to that
  // layer.
  box.node->SetLayer("Default");
  // A second volume on the same box: the monster meets both, yet loses 150 once and not 300.
  BoxArena::AddVolume(*box.node, 1.2f);
  box.SetRateDmg(1.5f);
  arena.Pass(0.2f);
  CHECK(monster.Hp() == 850);
  CHECK(comrade.Hp() == 1000);
  CHECK(arena.hero->Hp() == 1000);

  // Two frames at each place let the box notice the leaving before the return; without that there
  // would be no new entry.
  for (float z : {9.0f, 1.5f}) monster.node->SetPosition({0, 0, z}), arena.Frame(2);
  CHECK(monster.Hp() == 700);

  // With its owner gone the box stays in the scene, but a newcomer inside it takes no damage.
  Destroy(arena.hero->node);
  TestUnit& late = arena.Monster();
  arena.Frame(3);
  CHECK(late.Hp() == 1000);
}

TEST_CASE("a box for one target hits the first, and the next only when it is switched on anew") {
  BoxArena arena;
  TestUnit &first = arena.Monster(), &second = arena.Monster({0.5f, 0, 1.5f});
  auto& box = arena.Ball<AttackBox>({0, 1, 1}, 1.5f, R"({"isSingleTarget": true})");
  arena.Frame(3);
  TestUnit& third = arena.Monster();
  arena.Frame(3);
  // The sum is compared because it is left open which of the two was met first. The third arrives
  // while the box is already spent.
  CHECK(first.Hp() + second.Hp() + third.Hp() == 2900);
  box.node->SetActive(false), box.node->SetActive(true);
  arena.Frame(3);
  CHECK(first.Hp() + second.Hp() + third.Hp() == 2800);
}

TEST_CASE("an evaded hit shows its impact but has no effect; a skill can't be evaded") {
  for (bool isSkill : {false, true}) {
    CAPTURE(isSkill);
    BoxArena arena;
    TestUnit& monster = arena.Monster();
    // Evasion 1 makes the dodge certain, so the outcome depends on isSkillAttackBox and not on a
    // roll.
    monster.Stats().evasion = 1;
    Ref<AttackData> stun = NewAsset<AttackData>();
    stun->effect = SkillEffect::Stun, stun->duration = 1;
    auto& box = arena.Ball<AttackBox>({0, 1, 1}, 1);
    box.SetData(1, arena.hero.Get(), stun);
    box.SetImpactVFX(&BoxArena::Template("box_impact"), nullptr);
    box.isSkillAttackBox = isSkill;
    arena.Frame(3);
    CHECK(BoxArena::Shown("box_impact") == 1);
    CHECK(monster.Hp() == (isSkill ? 900 : 1000));
    CHECK(monster.IsStunned == isSkill);
  }
}

TEST_CASE("a shield covers its bearer from a box that meets both face to face") {
  for (bool facesHero : {true, false}) {
    CAPTURE(facesHero);
    BoxArena arena;
    TestUnit& monster = arena.Monster();
    // Looking the same way as the hero, the monster turns its back to him.
    if (!facesHero) monster.node->SetForward(forward);
    arena.GiveShield(monster, &BoxArena::Template("shield_impact"));
    arena.Ball<AttackBox>({0, 1, 1}, 2);
    arena.Frame(3);
    CHECK(monster.Hp() == (facesHero ? 1000 : 900));
    // The shield sparks in both cases: it is touched even when it doesn't save its bearer.
    CHECK(BoxArena::Shown("shield_impact") == 1);
  }
}

TEST_CASE("whom several boxes hit at once dies once") {
  BoxArena arena;
  auto& hero =
      arena.Assemble<TestUnit, HeroStasController, HealthComponent, KillCounter>(UnitType::HERO, Vec3(3, 0, 0));
  hero.node->SetActive(true);
  hero.LoadCharacterStats(1, GameLimitBreak::LB0, &arena.stats);
  // Lowered after the hero has loaded his stats and before the monster is made, so that any one of
  // the three boxes is enough to kill it.
  arena.stats.hp = 50;
  TestUnit& monster = arena.Monster();
  for (int i = 0; i < 3; ++i) arena.Ball<AttackBox>({0, 1, 1}, 1).SetData(1, &hero, nullptr);
  arena.Frame(3);
  CHECK(monster.IsDead());
  CHECK(hero.Get<KillCounter>()->kills == 1);
}

// ---- projectiles

static ArrowAttackBox& Shoot(BaseCharacterController& owner, Vec3 from = up, Vec3 direction = forward) {
  // Owner, damage and speed are set anew for every shot. A maximum distance isn't, so one that was
  // set on the arrow before still holds.
  auto* prefab = BoxArena::Template("projectile").Get<ArrowAttackBox>();
  ArrowAttackBox& arrow = *PrefabPoolSpawner::instance->Spawn(prefab, from, LookRotation(direction));
  arrow.SetData(1, &owner, nullptr);
  arrow.SetMove(10);
  return arrow;
}

static bool IsParked(const Component& projectile) { return PrefabPoolSpawner::instance->IsParked(*projectile.node); }

TEST_CASE("an arrow ends in the first it hits, and serves the next shot as good as new") {
  BoxArena arena;
  TestUnit &near = arena.Monster({0, 0, 4}), &beside = arena.Monster({0.1f, 0, 4});
  int hides = 0;
  ArrowAttackBox& arrow = Shoot(*arena.hero);
  arrow.onHide = [&] { ++hides; };
  // At speed 10 half a second carries the arrow 5 units, past both monsters at 4, so one that
  // didn't stop would wound both.
  arena.Pass(0.5f);
  CHECK(near.Hp() + beside.Hp() == 1900);
  CHECK(IsParked(arrow));

  // Leaves just the monster that was hit. The same arrow must wound it again, which shows that the
  // list of those already hit was emptied in between.
  Destroy(near.Hp() < 1000 ? beside.node : near.node);
  TestUnit& wounded = near.Hp() < 1000 ? near : beside;
  CHECK(&Shoot(*arena.hero) == &arrow);
  arena.Pass(0.5f);
  CHECK(wounded.Hp() == 800);
  // The callback belonged to the first shot; the second ends without calling it.
  CHECK(hides == 1);
}

TEST_CASE("an arrow that has a distance to fly and no speed ends at once") {
  BoxArena arena;
  ArrowAttackBox& arrow = Shoot(*arena.hero);
  // Without speed the distance of 5 would never be covered, and the arrow would hang in the air
  // outside its pool.
  arrow.SetMove(0);
  arrow.SetMaxDistanceMove(5);
  arena.Frame(2);
  CHECK(IsParked(arrow));
}

TEST_CASE("an arrow flies its distance, the next one as long, and one without a limit for ever") {
  BoxArena arena;
  ArrowAttackBox& arrow = Shoot(*arena.hero);
  arrow.SetMaxDistanceMove(25);
  for (int shot = 0; shot < 2; ++shot) {
    // 2.46 seconds at speed 10 make 24.6, just short of the limit of 25; another 0.08 seconds
    // would make 25.4. The second round sets no limit and must end at the same place.
    arena.Pass(2.46f);
    CHECK(arrow.node->Position().z == doctest::Approx(24.6f));
    CHECK(!IsParked(arrow));
    arena.Pass(0.08f);
    CHECK(IsParked(arrow));
    Shoot(*arena.hero);
  }
  arrow.StopAutoDestroy();
  arena.Pass(6);
  CHECK(!IsParked(arrow));
}

TEST_CASE("a piercing projectile hits once while any of its volumes is inside, and again whoever comes anew") {
  BoxArena arena;
  TestUnit& monster = arena.Monster({0, 0, 4});
  auto& lance = arena.Ball<ArrowAttackBox>(up, 0.3f, R"({"isFollowDirection": true})");
  // The second ball trails 0.8 behind the first, so the two enter and leave the monster at
  // different times; that whole passage counts as one hit.
  BoxArena::AddVolume(*lance.node, 0.3f).SetCenter({0, 0, -0.8f});
  lance.SetMove(10);
  arena.Pass(0.8f);
  CHECK(monster.Hp() == 900);
  // The lance has flown 8 units and comes back to 4, where the monster stands, for a second entry.
  lance.MoveToTarget(-forward, 10);
  arena.Pass(0.4f);
  CHECK(monster.Hp() == 800);

  // From here on the lance rests inside the monster, so further hits can't come from its movement.
  lance.canMove = false;
  monster.node->SetActive(false), monster.node->SetActive(true);  // as through its pool
  arena.Frame(2);
  CHECK(monster.Hp() == 700);

  lance.targetSkip = &monster;
  monster.node->SetActive(false), monster.node->SetActive(true);
  arena.Frame(2);
  CHECK(monster.Hp() == 700);
}

TEST_CASE("a projectile hits whom it passes within one long frame, once") {
  BoxArena arena;
  TestUnit &near = arena.Monster({0, 0, 3}), &far = arena.Monster({0, 0, 8});
  auto& lance = arena.Ball<ArrowAttackBox>(up, 0.1f, R"({"isFollowDirection": true})");
  // A frame of 0.3 seconds at speed 20 is a leap of 6 units. Looking only at the end points 6 and
  // 12 would miss the monsters at 3 and 8, so the path between must count.
  Time::SetFixedFrame(0.3f);
  lance.MoveToTarget(forward, 20);
  arena.Frame(4);
  CHECK(near.Hp() == 900);
  CHECK(far.Hp() == 900);
}

TEST_CASE("a projectile that falls sinks no lower than its floor, and flies on there") {
  BoxArena arena;
  auto& shot = arena.Ball<ArrowAttackBox>({0, 3, 0}, 0.1f, R"({"g": 10, "groundY": 1})");
  shot.SetMove(5);
  arena.Pass(0.4f);
  // The speed grows before each step is taken: 20 steps of 0.02 seconds fall 10 * 0.02 * 0.02 *
  // 210 = 0.84, where the smooth curve would give 0.8.
  CHECK(shot.node->Position().y == doctest::Approx(3 - 0.84f));
  arena.Pass(0.6f);
  // A free fall of one second would end far below 0; the floor holds the height at exactly 1 while
  // the flight forward goes on to 5.
  CHECK(shot.node->Position().y == 1);
  CHECK(shot.node->Position().z == doctest::Approx(5));
}

TEST_CASE("a projectile that has landed lies its time and ends once, whenever its flight would have") {
  BoxArena arena;
  auto& model =
      arena.Ball<ArrowAttackBox>(up, 0.2f, R"({"isFollowDirection": true, "shouldCheckCollideGround": true})");
  Node& render = *NewNode("Render", model.node);
  Link(*render.Add<ToggleVisualArrowAttackBox>(), "groundedVisual", NewNode("Stuck", &render));
  Link(model, "render", &render);
  // The model serves as a prefab from here on and must not take part in the scene itself.
  model.node->SetActive(false);
  auto shoot = [&](Vec3 direction, float distance) -> ArrowAttackBox& {
    ArrowAttackBox& shot = *PrefabPoolSpawner::instance->Spawn(&model, up, LookRotation(direction));
    shot.SetData(1, arena.hero.Get(), nullptr);
    shot.SetMove(10);
    shot.SetMaxDistanceMove(distance);
    return shot;
  };

  ArrowAttackBox& shot = shoot({0, -1, 1}, 3);
  Node& stuck = *shot.node->FindChild("Render/Stuck");
  CHECK(!stuck.IsActive());
  // The slanting shot meets the ground after about 1.4 units. Its limit of 3 would have ended it
  // at 0.3 seconds, but once landed it is still lying there at 0.5.
  arena.Pass(0.5f);
  CHECK(shot.node->Position().y > -0.2f);
  CHECK(stuck.IsActive());

  SUBCASE("by itself") { arena.Pass(0.2f); }
  SUBCASE("or is ended before") { shot.Explore(); }
  REQUIRE(IsParked(shot));
  CHECK(&shoot(forward, 20) == &shot);
  // A timer left from the landing would end this second flight early; by its own limit of 20 it is
  // only half way.
  arena.Pass(1);
  CHECK(!IsParked(shot));
  CHECK(!stuck.IsActive());
}

TEST_CASE("a shield destroys the projectiles of the other side from wherever they come, and bombs") {
  BoxArena arena;
  TestUnit &bearer = arena.Monster({0, 0, 4}), &comrade = arena.Monster({9, 0, 9});
  arena.GiveShield(bearer, &BoxArena::Template("shield_impact"));
  // Held by Ref, since a Ref reads as null once its object is destroyed; plain references would
  // dangle here.
  Ref<ArrowAttackBox> ahead = &Shoot(*arena.hero), behind = &Shoot(*arena.hero, {0.9f, 1, 7}, -forward),
                      friendly = &Shoot(comrade);
  Ref<Node> bomb = NewNode("Bomb");
  bomb->tag = "Projectile";
  bomb->SetPosition({0, 1, 3.2f});
  bomb->Add<GunMasterUltimateBomb>();
  BoxArena::AddVolume(*bomb, 0.2f);
  arena.Pass(0.4f);
  CHECK(!ahead);
  CHECK(!behind);
  CHECK(!bomb);
  CHECK(friendly);
  // Three things are destroyed but two impacts are shown.
  CHECK(BoxArena::Shown("shield_impact") == 2);
  CHECK(bearer.Hp() == 1000);
}

TEST_CASE("an arrow that meets a body and a shield in one step is not destroyed in its pool") {
  BoxArena arena;
  TestUnit& bearer = arena.Monster({0, 0, 4});
  arena.Frame(2);
  Ref<ArrowAttackBox> arrow = &Shoot(*arena.hero, {0, 1, 3.4f});
  arena.GiveShield(bearer);
  arena.Frame(3);
  // The body parks the arrow first or last, but the object must survive: a destroyed one would
  // leave the pool with a dead entry.
  REQUIRE(arrow);
  CHECK(IsParked(*arrow));
}
