/*
 * Plays Ariel's staff, skills, cards and ultimate in a small arena and checks whom they hurt, how
 * much, and what is left in the scene afterwards. Each case builds a Temple, whose LossesBy sets
 * monsters at the given places, lets her take a target, runs an action and returns the loss of
 * each monster in the order of the places. Her attack is 100, so a loss of 140 means a rate of
 * 1.4. Cards change the hero for the rest of a case, so a plain attack is measured before its card
 * is unlocked.
 */
#include "engine/assets/asset_store.h"
#include "engine/events/shared.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/core/events/game_event_manager.h"
#include "game/heroes/kits/ariel/ariel_hero_controller.h"
#include "game/heroes/kits/ariel/ariel_mana_burst_attack.h"
#include "game/heroes/kits/ariel/ariel_mythic_fire_ball.h"
#include "game/heroes/kits/ariel/ariel_scorching_ray_skill.h"
#include "game/heroes/kits/ariel/ariel_xray_skill.h"
#include "game/heroes/kits/ariel/fire_ball_attack_able.h"
#include "game/heroes/kits/ariel/fire_phoenix_attack_box.h"
#include "game/heroes/kits/ariel/holy_flame_attacker.h"
#include "game/heroes/kits/ariel/scorching_attack_box.h"
#include "game/heroes/skills/hero_ability_configs.h"
#include "tests/heroes/kits/kit_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

/// She sees as far as she does in battles, and takes a target before she acts.
class Temple : public KitArena<ArielHeroController> {
public:
  const Ref<ArielHeroController>& ariel = hero;

  Temple() : KitArena("heroes/ariel/ariel_in_battle", 3, 1) {
    ariel->characterAttackLogic->attackChecker->Init(16);
    Frame();
  }
  // The order matters: a frame passes first so that the new monsters are noticed, then she takes
  // her target, and only then the action runs, since it may need that target at once.
  Floats LossesBy(const std::function<void()>& act, const std::vector<Vec2>& places, float seconds) {
    const auto aimAndAct = [&] { Frame(), ariel->ChooseTargetAttack(), act(); };
    return Losses(places, aimAndAct, seconds);
  }
  void Use(const Ref<BaseHeroSkill>& skill) { skill->Unlock(), skill->UseSkill(); }
  // Turns the range from 0 to 360 into one around zero, so that a turn to the left reads as -15
  // and not as 345.
  float Yaw() const {
    const float yaw = ariel->node->Degrees().y;
    return yaw > 180 ? yaw - 360 : yaw;
  }
  template <class T>
  size_t Count() const {
    // Only active nodes count, so an attack that was put away without being destroyed isn't taken
    // for a running one.
    size_t active = 0;
    for (T* one : FindAll<T>()) active += one->node->IsActive();
    return active;
  }
};

}  // namespace

TEST_CASE("Ariel's staff hits one; with its card the shot splits behind that one") {
  Temple temple;
  // Seen from the first monster at z = 4, the outer two are 1.8 aside and 2.6 further on, an angle
  // of about 35 degrees: the last number given to the card below.
  const std::vector<Vec2> places = {{0, 4}, {0, 6}, {-1.8f, 6.6f}, {1.8f, 6.6f}};
  const auto shoot = [&] { temple.ariel->NormalAttack(); };
  CHECK(temple.LossesBy(shoot, places, 2) == Floats{100, 0, 0, 0});
  temple.ariel->UnlockNormalAttackExtend(0.5f, 3, 35);
  CHECK(temple.LossesBy(shoot, places, 3) == Floats{100, 50, 50, 50});
  CHECK(temple.Count<ArrowAttackBox>() == 0);
}

TEST_CASE("whoever her staff kills bursts, with the damage that gear and cards gave her") {
  Temple temple;
  temple.ariel->SetMageData(0.5f, 3);
  temple.ariel->characterStasController->IncreaseAtkDmg(60);
  // The health applies to monsters made after it is set: 50 for the one that must die at the first
  // hit, then 1000 again for those that feel the burst.
  temple.stats.hp = 50;
  temple.Monster({0, 0, 4});
  temple.stats.hp = 1000;
  // Attack 100 + 60 = 160, and half of that is 80. The monster at (2, 5) is about 2.2 m from the
  // one that dies, within the burst of 3 m; the one at (0, 9) is 5 m away.
  CHECK(temple.LossesBy([&] { temple.ariel->NormalAttack(); }, {{2, 5}, {0, 9}}, 2) == Floats{80, 0});
}

TEST_CASE("a fire ball bursts among them, and cools down from the end of its cast") {
  Temple temple;
  BaseHeroSkill& ball = *temple.ariel->skill1;
  const auto cast = [&] { temple.Use(&ball); };
  CHECK(temple.LossesBy(cast, {{0, 5}, {2, 5}, {0, 10}, {0, -2}}, 1.02f) == Floats{140, 140, 0, 0});
  // The ball has burst already, but the cast is still running, so the counter stays at zero until
  // a moment later.
  CHECK(ball.timeCooldownCounter == 0);
  temple.Pass(0.1f);
  CHECK(ball.timeCooldownCounter == Approx(ball.cooldown).epsilon(0.03));

  SUBCASE("also where it meets nobody") {
    cast();
    temple.Pass(3);
    CHECK(temple.Count<FireBallAttackAble>() == 0);
  }
  SUBCASE("its card leaves one burning ground, whatever the keeper of her flame throws meanwhile") {
    temple.ariel->UnlockFireBall2(2, 0.5f, 0.5f, 1.5f);
    temple.ariel->UnlockHolyFlame2(0.4f, 3, 8, 1);
    temple.LossesBy([&] { temple.ariel->UseUltiamte(); }, {{0, 5}}, 3);
    // The keeper's fire balls are of the same kind as her own, yet they must leave no burning
    // ground, even with the card.
    CHECK(temple.Count<AreaAttackDmg>() == 0);
    temple.LossesBy(cast, {{0, 5}}, 1.2f);
    CHECK(temple.Count<AreaAttackDmg>() == 1);
    temple.Pass(2);
    CHECK(temple.Count<AreaAttackDmg>() == 0);
  }
}

TEST_CASE("the mythic ball bursts four times; the two that split from it three times each") {
  Temple temple;
  temple.ariel->ActiveFireBallMythic(0, 0);
  // Makes every burning ground outlast the five seconds below, so that their number at the end is
  // the number of all bursts: 4 + 2 x 3 = 10.
  temple.ariel->skill1->skillData->areaTimeAttack = 100;
  std::vector<Vec2> places;
  SUBCASE("when it meets somebody") { places = {{0, 5}, {3, 7}, {-3, 7}}; }
  // Both monsters stand too far off for the ball, which must split and burst all the same.
  SUBCASE("when it ends before") { places = {{0, 16}, {0, 18}}; }
  temple.LossesBy([&] { temple.Use(temple.ariel->skill1); }, places, 5);
  CHECK(temple.Count<AreaAttackDmg>() == 10);
  CHECK(FindAll<FireBallAttackAble>().empty());
}

TEST_CASE("the ray sweeps left, then right, and burns whoever it touches") {
  Temple temple;
  const auto cast = [&] { temple.Use(temple.ariel->skill2); };
  std::vector<float> yaws;
  const Floats losses = temple.LossesBy(
      [&] {
        cast();
        // Samples her yaw at 0.6, 1.38 and 3.03 seconds after the cast: still straight ahead, at
        // the left end of the sweep, and at the right end.
        for (float seconds : {0.45f + 0.15f, 0.78f, 1.65f}) temple.Pass(seconds), yaws.push_back(temple.Yaw());
      },
      {{0, 5}, {-3, -5}, {2, 5}}, 1);
  CHECK(yaws[0] == Approx(0));
  CHECK(yaws[1] == Approx(-15).epsilon(0.05));
  CHECK(yaws[2] == Approx(30).epsilon(0.05));
  CHECK(losses[0] > 0);
  CHECK(losses[1] == 0);
  CHECK(losses[2] > 0);
  CHECK_FALSE(temple.Shows("ScorchingRay/Ray"));
  CHECK_FALSE(temple.ariel->IsAttacking());

  // A shorter time makes every tick stronger.
  const auto firstTick = [&] { return temple.LossesBy(cast, {{0, 5}}, 0.55f)[0]; };
  // The sweep has turned her, so she is set straight again; otherwise the two first ticks would
  // not start from the same pose.
  temple.ariel->node->SetRotation(Quat(1, 0, 0, 0));
  const float before = firstTick();
  temple.ariel->UnlockScorchingRay2(0.5f);
  CHECK(firstTick() == Approx(2 * before).epsilon(0.02));
}

TEST_CASE("a crown of rays protects her, and whatever ends it puts everything away") {
  Temple temple;
  GameEventManager& events = *NewNode("Events")->Add<GameEventManager>();
  events.onVictory = NewAsset<GameEvent>();
  temple.ariel->ActiveScorchingRayMythic(0, 0);
  BaseHeroSkill& skill = *temple.ariel->skill2;
  const auto isAway = [&] {
    // A w of 1 or -1 is no rotation at all, as a quaternion and its negative mean the same turn.
    const bool isStraight = std::abs(skill.node->LocalRotation().w) > 0.9999f;
    return isStraight && !temple.Shows("ScorchingRay/Ring") && !temple.Shows("Shield");
  };
  temple.Use(&skill);
  temple.Pass(3);
  REQUIRE(temple.Shows("ScorchingRay/Ring"));
  temple.Hit(100);
  CHECK(temple.ariel->GetCurrentHp() == 1000);

  SUBCASE("its time") { temple.Pass(4); }
  SUBCASE("her next stage") {
    temple.ariel->UnloadStuffWhenChangeStage();
    CHECK_FALSE(temple.ariel->IsAttacking());  // or she never moves again
  }
  SUBCASE("her death") { temple.ariel->characterHeath->onPlayerDie(DeathType::Normal); }
  SUBCASE("another cast") {
    temple.Use(&skill);
    // Looks in while the new cast is still starting: the ring and shield of the old one must be
    // gone by then.
    temple.Pass(0.2f);
  }
  SUBCASE("a sleeping hero") { temple.ariel->node->SetActive(false); }
  CHECK(isAway());
  // The last check needs a living hero who can lose health.
  if (temple.ariel->IsDead()) return;
  temple.ariel->node->SetActive(true);
  // The same hit that cost nothing under the crown now costs 100, so 1000 becomes 900.
  if (!temple.Shows("Shield")) temple.Hit(100);
  CHECK(temple.ariel->GetCurrentHp() == 900);
}

TEST_CASE("the end of the fight puts her ray away, won or lost") {
  for (Ref<GameEvent> GameEventManager::* end : {&GameEventManager::onVictory, &GameEventManager::onLoose}) {
    Temple temple;
    GameEventManager& events = *NewNode("Events")->Add<GameEventManager>();
    // The event is set before the new hero is made, and it is she who casts here, not the Temple's
    // own, who was there before the events.
    events.*end = NewAsset<GameEvent>();
    ArielHeroController& ariel = temple.NewHero();
    const Ref<Node> ray = ariel.node->FindChild("ScorchingRay/Ray");
    ariel.skill2->UseSkill();
    temple.Pass(1);
    REQUIRE(ray->ActiveSelf());
    (events.*end)->Raise();
    // No time passes after the event is raised, so the ray has to go within the call.
    CHECK_FALSE(ray->ActiveSelf());
  }
}

TEST_CASE("a phoenix flies through all of them; the mythic one comes round") {
  Temple temple;
  // Two stand in a row ahead and one behind her, whom only a phoenix that returns can meet.
  const std::vector<Vec2> places = {{0, 4}, {0, 8}, {0, -4.5f}};
  const auto cast = [&] { temple.Use(temple.ariel->skill3); };
  CHECK(temple.LossesBy(cast, places, 4) == Floats{170, 170, 0});
  temple.ariel->ActiveWingsOfFlameMythic(0, 0);
  CHECK(temple.LossesBy(cast, places, 4)[2] > 0);
  CHECK(FindAll<FirePhoenixAttackBox>().empty());
}

TEST_CASE("holy flame reaches half a metre further than its range, and its keeper throws fire balls") {
  Temple temple;
  const auto cast = [&] { temple.ariel->UseUltiamte(); };
  temple.ariel->ultimateSkill->Unlock();
  CHECK(temple.LossesBy(cast, {{0, 6.8f}, {-5, 0}, {0, 7.4f}}, 1.5f) == Floats{350, 350, 0});

  temple.ariel->ActiveHolyFlameMythic(0, 0);
  // The flame itself does no harm now, and the keeper throws faster, so that several balls can be
  // in the air at once.
  temple.ariel->ultimateSkill->skillData->rateDamage = 0;
  temple.ariel->ultimateSkill->skillData->attackerAsp = 10;
  size_t most = 0;
  temple.LossesBy(
      [&] {
        cast();
        // Balls come and go, so the highest number over all 130 frames is kept, not the one at the
        // end.
        for (int i = 0; i < 130; ++i) temple.Frame(), most = std::max(most, FindAll<FireBallAttackAble>().size());
      },
      {{0, 14}, {1, 5}}, 0.1f);
  CHECK(most >= 2);
  HolyFlameAttacker& keeper = *Find<HolyFlameAttacker>();

  SUBCASE("it follows her") {
    temple.ariel->node->SetPosition({8, 0, 0});
    temple.Pass(3);
    CHECK(glm::distance(keeper.node->Position(), temple.ariel->Position()) == Approx(1.5f));
  }
  SUBCASE("it goes when she leaves the squad") {
    Destroy(temple.ariel->node);
    temple.Frame(3);
    CHECK(FindAll<HolyFlameAttacker>().empty());
  }
  SUBCASE("it goes when its time is over") {
    temple.Pass(8);
    CHECK(FindAll<HolyFlameAttacker>().empty());
  }
}

TEST_CASE("mana burst: orbs wait, fly at her target, and come anew") {
  Temple temple;
  ArielHeroController& ariel = *temple.ariel;
  ariel.LearnManaBurst(
      {.rateActive = 1, .rateDmg = 0.5f, .rangeAoe = 1, .amount = 4, .speed = 12, .rangeMove = 14, .cooldown = 1});
  // Lets the cooldown of one second run out first.
  temple.Pass(1.1f);
  const auto shoot = [&] { ariel.NormalAttack(), temple.Pass(0.5f); };
  shoot();
  CHECK(temple.Count<ArielManaBurstAttack>() == 4);

  SUBCASE("without a target they stay; then each hits it, and bursts") {
    temple.Pass(3);
    CHECK(temple.Count<ArielManaBurstAttack>() == 4);
    // Each orb does 50 by its hit and 50 by its burst, at half her attack of 100, and four of them
    // make 400. The empty action shows that having a target is enough to send them off.
    CHECK(temple.LossesBy([] {}, {{0, 6}}, 2) == Floats{400});
    CHECK(temple.Count<ArielManaBurstAttack>() == 0);
  }
  SUBCASE("one that a shield destroyed leaves room for the next") {
    Destroy(FindAll<ArielManaBurstAttack>()[0]->node);
    temple.Pass(1);
    shoot();
    // Three were left, so the next shot adds only the missing one; four is the most at a time.
    CHECK(temple.Count<ArielManaBurstAttack>() == 4);
  }
  SUBCASE("her death takes them") {
    temple.Hit(5000);
    temple.Frame(2);
    CHECK(temple.Count<ArielManaBurstAttack>() == 0);
  }
}

TEST_CASE("the other ray stands where her target was, while she goes on") {
  Temple temple;
  ArielHeroController& ariel = *temple.ariel;
  Node& holder = *NewNode("Xray", ariel.node);
  const auto newRay = [&] {
    Node& node = *NewNode("Ray", &holder);
    node.SetActive(false);
    node.SetLayer("HeroAttack");
    auto* box = node.Add<BoxCollider>();
    // The box reaches from 0 to 8 m ahead of its node, as its centre lies at half its length.
    box->SetTrigger(true), box->SetSize({1, 2, 8}), box->SetCenter({0, 1, 4});
    return node.Add<XrayAttackBox>();
  };
  auto& skill = AddWith<ArielXraySkill>(holder, R"({"damageInterval": 0.5})");
  Node* ring = NewNode("Ring", &holder);
  ring->SetActive(false);
  Link(skill, "attackBox", newRay());
  Link(skill, "mythicXRayObject", ring);
  Link(skill, "impactVfxPrefab", &GetAsset<Node>("combat/box_impact"));
  SkillData data{.timeCountdown = 3, .rateDamage = 2, .rangeAttack = 4, .timeActiveSkill = 2};
  skill.SetData(data, ariel);
  temple.Frame();

  const auto cast = [&] {
    temple.Use(&skill);
    temple.Pass(0.6f);
    CHECK_FALSE(ariel.IsAttacking());
    CHECK_FALSE(skill.IsCooldownReady());
    // She turns away while the ray still burns; a ray that turned with her would miss the monster
    // from here on.
    ariel.node->SetForward(right);
  };
  const float loss = temple.LossesBy(cast, {{0, 5}}, 2.2f)[0];
  // A rate of 2 makes 200 over two seconds, or 50 for each half second; the upper bound leaves
  // room for one more tick.
  CHECK(loss >= 200);
  CHECK(loss <= 250);
  skill.AddBonusAttack(2);
  CHECK(temple.LossesBy(cast, {{0, 5}}, 2.2f)[0] == Approx(2 * loss));
}

TEST_CASE("a fire ball that nobody stops flies on until a wall") {
  Temple temple;
  Node& node = *NewNode("Ball");
  node.SetLayer("HeroAttack");
  node.SetPosition({0, 1, 0});
  auto* body = node.Add<SphereCollider>();
  body->SetTrigger(true);
  auto& ball = AddWith<ArielMythicFireBall>(node, R"({"moveSpeed": 10})");
  Link(ball, "attackerChecker", node.Add<TriggerChecker>());
  ball.damage = 70;
  ball.owner = temple.ariel;
  Node& wall = *NewNode("Wall");
  wall.tag = "Wall";
  wall.SetLayer("Ground");
  // At 10 m a second the ball passes the monsters at 4 and 8 and meets the wall near 12 well
  // within the two seconds, so the one at 15 stays whole.
  wall.SetPosition({0, 1, 12});
  wall.Add<BoxCollider>();
  CHECK(temple.LossesBy([] {}, {{0, 4}, {0, 8}, {0, 15}}, 2) == Floats{70, 70, 0});
  CHECK(FindAll<ArielMythicFireBall>().empty());
}
