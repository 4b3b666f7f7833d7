/*
 * Tests the gun master's shots, skills, ultimate and drones by what they cost monsters at chosen
 * places. A case builds a ShootingRange, unlocks cards on the hero, calls an attack or skill
 * directly, and lets time pass; Losses does this for a whole crowd and returns a number for each
 * place. Cards stay unlocked for the rest of a case, so later expectations build on earlier ones.
 * Because damage arrives with bullets, rockets and bombs that need time to fly, the seconds given
 * to Pass and Losses are part of what is tested.
 */
#include "game/heroes/kits/gun_master/gun_master_hero_controller.h"

#include "engine/animation/animator.h"
#include "game/combat/projectiles/bezier_attack_box.h"
#include "game/heroes/kits/gun_master/gun_master_normal_attack.h"
#include "game/heroes/kits/gun_master/gun_master_push_bullet.h"
#include "game/heroes/kits/gun_master/gun_master_uav_attacker.h"
#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"
#include "game/heroes/kits/gun_master/guns_master_attack_logic.h"
#include "game/heroes/kits/gun_master/wild_fire_skill.h"
#include "game/heroes/skills/hero_ability_configs.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

/// The gun master as battles get him, with 1000 health and 100 damage, in the middle and looking along z. His bullets
/// fly 12 m, at 10 m a second.
struct ShootingRange : Arena {
  Ref<GunMasterHeroController> hero;

  ShootingRange() {
    BuildGround();
    hero = Copy(GetAsset<Node>("heroes/gun_master/gun_master_in_battle"))->Get<GunMasterHeroController>();
    CharacterAttackChecker& checker = *hero->characterAttackLogic->attackChecker;
    // Set before Init, while stats still holds the values meant for him.
    hero->characterStasController->generalConfig = stats;
    hero->Init(12, 1, GameLimitBreak::LB0, &checker, hero->isNPC = true);
    checker.Init(8);
    hero->ToggleAttackChecker(true);
    Frame();
    // Raised only after he has been set up: he keeps his 1000 health, while monsters placed from
    // now on survive whatever he fires and their losses can be read in full.
    stats.hp = 100'000;
  }
  /// What monsters at these places lose by what he does, in the time that it takes.
  std::vector<float> Losses(std::vector<Vec2> places, std::function<void()> act, float seconds = 1) {
    std::vector<Ref<TestUnit>> monsters;
    for (Vec2 place : places) monsters.push_back(&Monster({place.x, 0, place.y}));
    Frame(2);
    act();
    Pass(seconds);
    std::vector<float> losses;
    for (const auto& monster : monsters) {
      // Rounded, so that tests can compare whole lists exactly in spite of float errors.
      losses.push_back(std::round(stats.hp - monster->Hp()));
      Destroy(monster->node);
    }
    return losses;
  }
  template <class T>
  static size_t Flying() {
    return FindAll<T>().size();
  }
  std::string Plays() const { return hero->node->GetInChildren<Animator>(true)->StateName(); }
};
using Losses = std::vector<float>;

}  // namespace

TEST_CASE("each card adds a bullet to his normal attack, at its moment and with its share of the damage") {
  const struct {
    int level;
    float before, atOnce, inAll;  // until 0.15 s, 0.5 s, and the end
  } rows[] = {{0, 0, 100, 100}, {1, 0, 150, 150}, {2, 0, 150, 200}, {3, 0, 150, 250}, {5, 0, 150, 150}};
  for (const auto& row : rows) {
    CAPTURE(row.level);
    ShootingRange range;
    if (row.level > 0) range.hero->UnlockSignatureAttack(0.5f, row.level);
    // At 2 m and 10 m a second a bullet is in the air for up to 0.2 s, which is why nothing is
    // lost at the first reading.
    TestUnit& monster = range.Monster({0, 0, 2});
    const auto loss = [&] { return 100'000 - monster.Hp(); };
    range.Frame(2);
    range.hero->NormalAttack();
    range.Pass(0.15f);
    CHECK((range.Plays() == "Volley") == (row.level > 0));
    CHECK(loss() == Approx(row.before));
    CHECK(range.hero->IsAttacking());
    // Readings fall at 0.15, 0.53 and 1.13 s. He is free again by the second, although the late
    // bullets of levels 2 and 3 are still to come.
    range.Pass(0.38f);
    CHECK(loss() == Approx(row.atOnce));
    CHECK_FALSE(range.hero->IsAttacking());
    range.Pass(0.6f);
    CHECK(loss() == Approx(row.inAll));
  }
}

TEST_CASE("shotgun barrage hurts the crowd before him, and its signature more so; the mythic one goes on and on") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  // Two in front and close together, one behind him and one far to the side; the last two must
  // lose nothing.
  const std::vector<Vec2> places = {{0, 2}, {0.8f, 2.6f}, {0, -2}, {5, 2}};
  const auto barrage = [&] { hero.skill1->UseSkill(); };
  const Losses plain = range.Losses(places, barrage);
  // A bullet does 40 here. How many hit depends on the spread, so only a lower bound is asked for.
  CHECK(plain[0] >= 4 * 40);
  CHECK(plain[1] >= 40);
  CHECK(plain[2] + plain[3] == 0);
  CHECK(range.Losses({{0, 1}}, barrage)[0] >= 4 * 40);  // at arm's length
  hero.UnlockShotgunBarrageSignature(30);
  hero.UnlockShotgunBarrageSignature(8);  // takes the place of the first
  const float more = range.Losses(places, barrage)[0];
  CHECK(more > 1.5f * plain[0]);
  // The upper bound of 16 bullets, 640, guards against the two signatures adding up.
  CHECK(more <= 16 * 40);

  // The total below is 21 * 8 * 30 = 5040, compared exactly, so the monster stands near enough for
  // the whole of each fan to hit it.
  hero.UnlockShotgunBarrageMythic(3, 0);
  hero.UnlockShotgunBarrageAdditional(1.5f, AdditionalCardType::Attack);
  CHECK(hero.skill1->cooldown == 8);
  // 21 fans of 8 bullets, 0.2 each and half as much again
  CHECK(range.Losses({{0, 1.4f}}, barrage, 3.5f) == Losses{21 * 8 * 30});
  CHECK_FALSE(hero.IsAttacking());
}

TEST_CASE("a piercing shot goes through everybody after a long aim, as far and as wide as his cards say") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  // Three stand in line within reach, one in line but beyond it, one 1.8 m off the line, and one
  // behind.
  const std::vector<Vec2> places = {{0, 2}, {0, 6}, {0, 9}, {0, 14}, {1.8f, 4}, {0, -2}};
  const auto shoot = [&] { hero.skill2->UseSkill(); };
  // He is still aiming after 0.75 s. These monsters are gone when the shot leaves, and the pass
  // that follows lets it fly off before the next measurement.
  CHECK(range.Losses(places, shoot, 0.75f) == Losses{0, 0, 0, 0, 0, 0});
  range.Pass(2);
  CHECK(range.Losses(places, shoot, 2.5f) == Losses{320, 320, 320, 0, 0, 0});
  // Reach grows by half, 12 * 1.5 = 18 m, so the one at 14 m is hit too.
  hero.UnlockPiercingShotSignature(1.5f);
  CHECK(range.Losses(places, shoot, 2.5f) == Losses{320, 320, 320, 320, 0, 0});
  // Twice the damage, 2 * 320 = 640, and wide enough for the one beside the line. The longer reach
  // of the signature remains.
  hero.UnlockPiercingShotMythic(4, 0, 2);
  CHECK(range.Losses(places, shoot, 2.5f) == Losses{640, 640, 640, 640, 640, 0});
}

TEST_CASE("in a frenzy he shoots one piercing shot after the other, always as many, and finds new targets") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  hero.UnlockPiercingShot();
  // He looks along z, so he must turn to a target at his back for the shots to count.
  TestUnit& behind = range.Monster({0, 0, -3});
  range.Frame(2);
  hero.ChooseTargetAttack();
  hero.ActivatePiercingAll(1, 2);
  hero.UpdateWhenNotControl(true, 5);
  range.Pass(3.5f);
  // Exactly three shots, 960 in all; afterwards the skill is no longer free and he is not stuck in
  // an attack.
  CHECK(100'000 - behind.Hp() == Approx(3 * 320));  // 0, 0.75 and 1.5 s
  CHECK_FALSE(hero.skill2->isFreeToUse);
  CHECK_FALSE(hero.IsAttacking());
}

TEST_CASE("wild fire spreads over as many targets as there are, and each rocket bursts") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  WildFireSkill& fire = hero.GetWildFireSkill();
  SUBCASE("it passes over those who stand too near to another, until there are too few") {
    // Neighbours are 1.5 m apart, less than the 2 m asked for, so a pair must skip at least one
    // between them. Asked for five, the list has to take neighbours as well, and asked for nine it
    // stops at the five there are.
    for (float x : {-3.0f, -1.5f, 0.0f, 1.5f, 3.0f}) range.Monster({x, 0, 3});
    range.Frame(2);
    // Repeated, since a choice made by chance could keep its distance once by luck.
    for (int tries = 0; tries < 20; ++tries) {
      const auto two = fire.GetListTargets(2);
      REQUIRE(two.size() == 2);
      CHECK(glm::distance(two[0]->Position(), two[1]->Position()) >= 2);
      CHECK(fire.GetListTargets(5).size() == 5);
      CHECK(fire.GetListTargets(9).size() == 5);
    }
  }
  SUBCASE("the way of each rocket hangs together, and rises") {
    const auto curves = fire.GenerateListMovePoints({1, 2, 1}, {4, 0, 7});
    CHECK(curves.front().front() == Vec3(1, 2, 1));
    CHECK(curves.back().back() == Vec3(4, 0, 7));
    // Each piece must start where the one before ended, or the rocket would jump. The joints lie
    // at a height of 4 or more, above the start at 2.
    for (size_t i = 1; i < curves.size(); ++i) {
      CHECK(curves[i].front() == curves[i - 1].back());
      CHECK(curves[i].front().y >= 4);
    }
  }
  SUBCASE("each rocket hits, and bursts") {
    hero.UnlockWildFireSignature(2, -1);  // always 5
    const auto use = [&] { fire.UseSkill(); };
    // They stand all around him and more than 6 m from one another, so that each loss speaks for a
    // rocket of its own.
    const Losses spread = range.Losses({{-4, 3}, {4, 3}, {0, -5}, {-6, -3}, {6, -3}}, use, 2.5f);
    for (float loss : spread) CHECK(loss >= 160);
    hero.UnlockWildFireMythic(0, 0);
    fire.UseSkill();
    range.Pass(0.75f);
    // Losses has destroyed its monsters, so the rockets are launched here with nobody left to aim
    // at.
    CHECK(range.Flying<BezierAttackBox>() == 20);
  }
}

TEST_CASE("it's show time: a ring of bombs, as many as his cards say, each as strong as he is now") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  const auto cast = [&] { hero.ManualUseUltimate(); };
  hero.characterStasController->IncreaseAtkDmg(50);
  // His attack is now 150, and three times that is 450: the bombs use his damage of the moment,
  // not the one he started with.
  CHECK(range.Losses({{0, 6}}, cast, 3)[0] == 450);

  hero.ManualUseUltimate();
  range.Pass(0.45f);
  std::vector<float> turns;
  // Steps frame by frame and notes the heading of each bomb the first time it is seen, so the list
  // is in the order of appearance. What was seen is forgotten between calls, hence the pass that
  // clears the field before the next watch.
  const auto watch = [&](float seconds) {
    std::vector<Ref<GunMasterUltimateBomb>> seen;
    for (; seconds > 0; seconds -= Time::step, range.Frame())
      for (GunMasterUltimateBomb* bomb : FindAll<GunMasterUltimateBomb>()) {
        if (std::ranges::count(seen, bomb) > 0) continue;
        seen.push_back(bomb);
        turns.push_back(std::round(ToDegrees(bomb->node->Rotation()).y));
      }
  };
  watch(0.7f);
  CHECK(turns == std::vector<float>{0, 60, 120, 180, 240, 300});
  range.Pass(2);

  // Two fewer make 6 - 2 = 4 bombs a ring, 90 degrees apart, and four rings make 16. With the
  // rings turned by 0, 15, 30 and 45 degrees, a heading of 45 occurs once, in the last.
  hero.UnlockItsShowTimeSignature(-2);
  hero.UnlockItsShowTimeMythic(0, 0);
  turns.clear();
  hero.ManualUseUltimate();
  watch(3);
  CHECK(turns.size() == 16);
  CHECK(std::ranges::count(turns, 45) == 1);  // the last ring is turned by three times 15 degrees
}

TEST_CASE("death, a victory and the next stage break off what he fires for seconds; a single shot still flies") {
  struct Row {
    const char* name;
    std::function<void(GunMasterHeroController&)> begin;
    float after;
    bool outlivesHim;
  };
  const Row rows[] = {
      {"barrage", [](auto& hero) { hero.UnlockShotgunBarrageMythic(0, 0), hero.skill1->UseSkill(); }, 1, false},
      {"piercing loop",
       [](auto& hero) { hero.UnlockPiercingShot(), hero.ActivatePiercingAll(1, 9), hero.skill2->UseSkill(); }, 1,
       false},
      {"show time", [](auto& hero) { hero.UnlockItsShowTimeMythic(0, 0), hero.ManualUseUltimate(); }, 0.5f, false},
      {"a single shot", [](auto& hero) { hero.skill2->UseSkill(); }, 0.5f, true},
      {"wild fire", [](auto& hero) { hero.skill3->UseSkill(); }, 0.3f, true}};
  // The order matters: the first entry is his death, which the loop picks out by comparing with
  // ends[0].
  void (*const ends[])(GunMasterHeroController&) = {[](auto& hero) { hero.Dead(); }, [](auto& hero) { hero.Victory(); },
                                                    [](auto& hero) { hero.UnloadStuffWhenChangeStage(); }};
  for (const Row& row : rows)
    for (const auto& end : ends) {
      const bool goesOn = row.outlivesHim && end == ends[0];
      CAPTURE(std::string(row.name));
      CAPTURE(&end - ends);
      ShootingRange range;
      TestUnit& monster = range.Monster({0, 0, 2});
      range.Frame(2);
      row.begin(*range.hero);
      range.Pass(row.after);
      end(*range.hero);
      // A shot that should go on is measured from this very moment. For the others, what was in
      // the air gets 1.5 s to land first, so that any later loss means he is still firing.
      range.Pass(goesOn ? 0 : 1.5f);  // what flies already may land
      const float hp = monster.Hp();
      range.Pass(2);
      CHECK((monster.Hp() < hp) == goesOn);
      CHECK_FALSE(range.hero->IsAttacking());
    }

  ShootingRange range;
  // With the battle already over, the ultimate must drop nothing and must not leave him attacking.
  range.battle->battleState = BattleState::END;  // under the banner of his show
  range.hero->ManualUseUltimate();
  range.Pass(1);
  CHECK(ShootingRange::Flying<GunMasterUltimateBomb>() == 0);
  CHECK_FALSE(range.hero->IsAttacking());
}

TEST_CASE("his drone comes with a shot once it is ready, follows him, shoots, and dives at the end") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  TestUnit& monster = range.Monster({0, 0, 3});
  range.Frame(2);
  hero.ChooseTargetAttack();
  hero.LearnRedButton({.level = 1,
                       .amount = 2,
                       .cooldown = 3,
                       .rateActive = 1,
                       .timeAlive = 2,
                       .asp = 0.5f,
                       .rateDmg = 0.1f,
                       .speedMove = 6,
                       .speedFollow = 20,
                       .rangeAoeExplore = 1,
                       .rateDmgExplore = 5,
                       .distanceToFollow = 1.5f});
  const auto drones = [] { return ShootingRange::Flying<GunMasterUavAttacker>(); };
  hero.NormalAttack();
  // Two drones come with the first shot. The second follows after 0.3 s, well within the cooldown
  // of 3, and must add none.
  range.Pass(0.3f);
  CHECK(drones() == 2);
  hero.NormalAttack();
  range.Pass(0.3f);
  CHECK(drones() == 2);

  SUBCASE("to its end") {
    // 1.8 s have gone by, just short of the drones' 2 s. His own two shots make 200, so anything
    // above that comes from the drones, at 0.1 * 100 = 10 a hit.
    range.Pass(1.2f);
    const float hurt = 100'000 - monster.Hp();
    CHECK(hurt > 200);
    CHECK(hurt < 400);
    range.Pass(1);
    CHECK(drones() == 0);
    // Both dive at the end of their time, each for 5 * 100 = 500, which makes the 1000.
    CHECK(100'000 - monster.Hp() >= hurt + 1000);
  }
  SUBCASE("it stays near him") {
    // More than 11 m away from where he stood; the drones have to catch up within the life they
    // have left.
    hero.node->SetPosition({8, 0, -8});
    range.Pass(1.2f);
    for (const auto& drone : FindAll<GunMasterUavAttacker>())
      CHECK(glm::distance(drone->node->Position(), hero.Position()) < 8);
  }
  SUBCASE("it goes when he leaves the squad, not when he falls") {
    hero.Dead();
    range.Frame(2);
    CHECK(drones() == 2);
    Destroy(hero.node);
    range.Frame(2);
    CHECK(drones() == 0);
  }
}

TEST_CASE("a bullet that bursts, and his attack as a skill, for whoever is put together with them") {
  ShootingRange range;
  GunMasterHeroController& hero = *range.hero;
  // A template put together by hand. It is inactive, so that it does not fly or hit anything
  // itself; the pool hands out the bullets that do.
  Node& model = *NewNode("Bursting");
  model.SetLayer("HeroAttack");
  model.SetActive(false);
  auto& bullet = *model.Add<GunMasterPushBullet>();
  FromValue(TypeOf<GunMasterPushBullet>(), &bullet,
            ParseJson(R"({"isSingleTarget": true, "isFollowDirection": true, "explosionRadius": 2,
                          "layerAttack": ["Enemy"]})"));
  Link(bullet, "explosionVFX", NewNode("Burst"));
  model.Add<SphereCollider>()->SetTrigger(true);
  PrefabPoolSpawner::instance->RegisterPrefab(&bullet, 1);
  const auto shoot = [&] {
    GunMasterPushBullet* shot = PrefabPoolSpawner::instance->Spawn(&bullet, {0, 1, 0}, Quat(1, 0, 0, 0));
    shot->SetData(1, &hero, nullptr);
    shot->SetMove(10);
  };
  // The one hit takes the bullet and the burst, 100 + 100. The one 1.5 m beside it is within the
  // radius of 2 and takes the burst alone; the one 4 m away takes nothing.
  CHECK(range.Losses({{0, 3}, {1.5f, 3}, {4, 3}}, shoot) == Losses{200, 100, 0});
  // A bullet that comes back from the pool must have forgotten its first hit and burst, or it
  // would do less this time.
  CHECK(range.Losses({{0, 3}, {1.5f, 3}, {4, 3}}, shoot) == Losses{200, 100, 0});  // the same one again

  auto& skill = *hero.skill1->node->Add<GunMasterNormalAttack>();
  skill.SetData(hero.heroSkillConfig->normalAttack, hero);
  CHECK(skill.CanUseSkill());
  CHECK(range.Losses({{0, 2}}, [&] { skill.UseSkill(); }) == Losses{100});
  CHECK_FALSE(hero.IsAttacking());
}
