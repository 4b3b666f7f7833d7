/*
 * Plays short fights in simulated time and compares the health, pace, clips and cooldowns they
 * leave with exact numbers. A hero case builds a Floe, applies cards or calls a skill, lets time
 * pass and then reads the state. Losses puts down fresh monsters, runs the action, waits, and
 * returns what each of them lost, so a hit that lands after its wait is not counted. Where a case
 * has SUBCASEs, doctest runs it again from the top for each, so the checks behind them must hold
 * for every branch.
 */
#include "engine/particles/particle_hit.h"
#include "engine/scenes/layer_table.h"
#include "game/combat/character/health_ui.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/auto_destroy_object.h"
#include "game/heroes/classes/fighter_support.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/ice_bear/charge_bar.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"
#include "game/heroes/kits/ice_bear/ice_bear_snow_flake_attack.h"
#include "game/heroes/kits/ice_bear/ice_bear_ultimate_particle.h"
#include "game/heroes/kits/ice_bear/ice_explosion.h"
#include "game/heroes/kits/ice_bear/ice_force_skill.h"
#include "game/heroes/kits/ice_bear/ice_missiles.h"
#include "game/heroes/kits/ice_bear/ice_particle_collision_controller.h"
#include "tests/engine/add_with.h"
#include "tests/heroes/kits/kit_arena.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {

class Floe : public KitArena<IceBearHeroController> {
public:
  // Bound once to the hero that the base class has already made. It would not follow if hero were
  // later set to another one.
  IceBearHeroController& bear;

  explicit Floe(int level = 1) : KitArena("heroes/ice_bear/ice_bear_in_battle", 10, level), bear(*hero) {
    GetAsset<LayerTable>("layers").OnLoaded();
  }
  BaseMonster& Soldier(Vec3 place = {0, 0, 1.5f}) { return PlaceMonster(*this, "monsters/bone_soldier", place); }
  // The 0.7 s carry him into the state, and they count towards its length. The cases below add
  // their own waits to them.
  void GetAngry() { bear.UseIceForce(), Pass(0.7f); }
};

/// How fast it walks and strikes, in parts of the usual.
Vec2 PaceOf(const BaseCharacterController& unit) {
  return {unit.characterStasController->GetSlowVal(), unit.characterStasController->GetStrikingPace()};
}

}  // namespace

// Of the places, two lie before him and one behind. In ice force his basic damage is 100 * 1.3 =
// 130: the second monster loses that once, the one straight ahead twice, which makes 260.
TEST_CASE("the bear's paw hits one, and in ice force all before him, harder and faster") {
  Floe floe;
  const std::vector<Vec2> places = {{0, 1.5f}, {1.2f, 1.6f}, {0, -1.5f}};
  const auto strike = [&] { floe.bear.NormalAttack(); };
  CHECK(floe.Losses(places, strike) == Floats{100, 0, 0});
  floe.GetAngry();
  CHECK(floe.Losses(places, strike) == Floats{260, 130, 0});
  CHECK(floe.bear.characterAttackLogic->GetAttackTime() == Approx(1 / 1.3f));
  CHECK(floe.bear.GetBasicDamage() == Approx(130));
  // The inner parentheses are needed, as doctest refuses a bare || or && inside a check. Both must
  // be over once the second in Losses has passed: the box hidden again and the attack ended.
  CHECK_FALSE((floe.Shows("PawBox") || floe.bear.IsAttacking()));
}

TEST_CASE("the bear's skills hit around him at their moment, and let him go on") {
  const struct {
    // A pointer to the method, so that one loop can try both skills on a fresh bear.
    void (IceBearHeroController::*use)();
    float moment;
    std::string clip;
    Floats losses;  // 1.5, 2.8 and 4 m away
  } rows[] = {
      {&IceBearHeroController::UseIceBurst, 0.5f, "Ice Burst", {150, 150, 0}},
      {&IceBearHeroController::UseIceMeteor, 1.2f, "Ice Meteor End", {240, 240, 0}},
  };
  for (const auto& row : rows) {
    CAPTURE(row.clip);
    Floe floe;
    // Stops 0.06 s short of the moment, when the clip must still play and the bear still be busy.
    // The blow itself then falls within the second that Losses waits afterwards.
    const auto useAndWatch = [&] {
      (floe.bear.*row.use)();
      floe.Pass(row.moment - 0.06f);
      CHECK(floe.Plays() == row.clip);
      CHECK(floe.bear.IsAttacking());
    };
    CHECK(floe.Losses({{0, 1.5f}, {0, -2.8f}, {4, 0}}, useAndWatch) == row.losses);
    floe.Pass(1);
    CHECK_FALSE(floe.bear.IsAttacking());
    CHECK(floe.Plays() == "Idle");
    CHECK(FindAll<IceMeteorController>().empty());
  }
}

// Ice force multiplies his damage by 1.3 while cards change the same numbers. Ending it must undo
// only its own share: putting back the values saved at the start would lose the cards taken in
// between.
TEST_CASE("ice force takes back what it gave, and leaves what cards brought meanwhile") {
  Floe floe;
  IceBearHeroController& bear = floe.bear;
  bear.UnlockIceForceSignature(0.5f, 1, 1);
  bear.UnlockIceBurst();
  floe.GetAngry();
  CHECK(floe.Shows("IceForce/Aura"));
  // A burst deals 1.5 times his damage, so 130 * 1.5 = 195, and in this state it counts twice:
  // 390.
  CHECK(floe.Losses({{0, 2}}, [&] { bear.UseIceBurst(); }) == Floats{390});

  bear.characterStasController->BuffAtkDmg(2);
  bear.characterStasController->buffAtkDmgRate += 0.5f;
  bear.ApplyIceBurstAdd(1.5f, AdditionalCardType::Attack);
  // Kept to show that the cooldown stands still while the state lasts. It may begin to run only at
  // the end.
  const float cooldown = bear.skill1->timeCooldownCounter;
  SUBCASE("when its time is over") {
    // With the 0.7 s of GetAngry and the second in Losses this is 4.7 s into the state, which
    // still holds. Two more seconds make 6.7, and it is over.
    floe.Pass(3);
    CHECK(bear.skill1->timeCooldownCounter == cooldown);
    floe.Pass(2);
  }
  SUBCASE("after a second one, which ended the first") {
    // The second use starts the time anew without adding a second bonus: 100 * 1.3 * 2 from the
    // card is 260, not 338. It still holds 6.5 s after that use and has ended at 6.8 s.
    floe.GetAngry();
    CHECK(bear.GetBasicDamage() == Approx(260));
    floe.Pass(5.8f);
    CHECK(bear.IsInIceForceState());
    floe.Pass(0.3f);
  }
  SUBCASE("when he dies") {
    // More than his whole health, so he dies in the middle of the state. Nothing of it may come
    // back with him.
    floe.Hit(5000);
    bear.Revival(1);
  }
  CHECK_FALSE((bear.IsInIceForceState() || bear.skill1->isActive || floe.Shows("IceForce/Aura")));
  // The margin is about 0.65 s, since doctest scales epsilon by the value plus one. It leaves room
  // for the time the cooldown has already run since the state ended.
  CHECK(bear.skill1->timeCooldownCounter == Approx(12).epsilon(0.05));
  CHECK(bear.GetBasicDamage() == 200);
  CHECK(bear.characterStasController->buffAtkDmgRate == Approx(0.5));
  CHECK(bear.characterAttackLogic->GetAttackTime() == 1);
  // The doubling is gone and the cards remain: 200 * 1.5 for the burst * 1.5 for its card * 1.5
  // for the raised damage rate = 675.
  CHECK(floe.Losses({{0, 2}}, [&] { bear.UseIceBurst(); }) == Floats{675});
}

TEST_CASE("in the winter wind monsters walk and strike slowly, and get their own pace back") {
  Floe floe;
  floe.BuildGround();
  floe.bear.UnlockIceForceSignature(0.5f, 0.2f, 1);
  BaseMonster &inside = floe.Soldier({0, 0, 2}), &other = floe.Soldier({0, 0, -2}), &far = floe.Soldier({0, 0, 9});
  // Stunned for longer than the case runs, so they don't walk and their distances to the bear stay
  // as placed.
  for (BaseMonster* monster : {&inside, &other, &far}) monster->Stun(60);
  floe.GetAngry();
  // A slowdown from elsewhere, on top of the wind. It touches walking only, so this monster walks
  // at 0.5 * 0.5 = 0.25 and strikes at 0.5. It also outlasts the case, which shows below that the
  // end of the wind leaves it alone.
  other.SlowDown(nullptr, 0.5f, 60);
  CHECK(PaceOf(inside) == Vec2(0.5f));
  CHECK(PaceOf(other) == Vec2(0.25f, 0.5f));
  CHECK(PaceOf(far) == Vec2(1));

  SUBCASE("a better card counts at once, a worse one never") {
    // A lower number slows more. The 0.4 replaces the 0.5 for monsters already in the wind, and
    // the 0.9 that comes after it must not weaken it.
    floe.bear.UnlockIceForceSignature(0.4f, 0.2f, 1);
    floe.bear.UnlockIceForceSignature(0.9f, 0.2f, 1);
    CHECK(PaceOf(inside) == Vec2(0.4f));
  }
  SUBCASE("as they leave") {
    // Moved to where the far one stands unslowed. The other stays in the wind and must keep both
    // slowdowns.
    inside.node->SetPosition({0, 0, 9});
    floe.Pass(0.1f);
    CHECK(PaceOf(inside) == Vec2(1));
    CHECK(PaceOf(other).x == 0.25f);
  }
  SUBCASE("with their death; they are slowed anew in the next life") {
    // No time passes before the check, so the pace has to be given back within the death itself.
    inside.ChangeToDead(DeathType::Normal);
    CHECK(PaceOf(inside) == Vec2(1));
  }
  // Now 6.9 s after the start, past the end of ice force. Only the wind's factor is taken out
  // again: the other one keeps walking at its own 0.5 and strikes at full pace.
  floe.Pass(6.2f);
  CHECK(PaceOf(inside) == Vec2(1));
  CHECK(PaceOf(other) == Vec2(0.5f, 1));
}

// The two effects are told apart: without ice force the blow freezes in front and behind but
// leaves the pace at 1, and in ice force it slows only the one in front.
TEST_CASE("the bear's signature attack freezes all around him, and in ice force his paws slow whom they hit") {
  Floe floe;
  floe.stats.hp = 100'000;
  BaseMonster &near = floe.Soldier(), &behind = floe.Soldier({0, 0, -1.7f}), &far = floe.Soldier({0, 0, 4});
  floe.Frame(2);
  floe.bear.UnlockSignatureAttack(1, 1, 0.5f, 1.5f);
  floe.bear.NormalAttack();
  floe.Pass(0.45f);
  CHECK((near.IsFrozen() && behind.IsFrozen() && !far.IsFrozen()));
  CHECK(PaceOf(near) == Vec2(1));
  // Now 0.95 s after the blow began, and the ice has thawed, so the next check starts from a
  // monster that moves freely.
  floe.Pass(0.5f);
  CHECK_FALSE(near.IsFrozen());

  floe.GetAngry();
  floe.bear.NormalAttack();
  floe.Pass(0.45f);
  CHECK(PaceOf(near) == Vec2(0.6f));
  CHECK(PaceOf(behind) == Vec2(1));
  // Left empty on purpose: it gives a run in which the bear stays, to compare with the one below.
  SUBCASE("while he is there") {}
  // The slowdown has to run out by itself, as the bear who caused it no longer exists when its
  // time is up.
  SUBCASE("and after he has left the squad") { Destroy(floe.bear.node); }
  floe.Pass(2);
  CHECK(PaceOf(near) == Vec2(1));
}

TEST_CASE("whoever strikes back in the middle of the bear's blow may end him") {
  Floe floe;
  BaseMonster& soldier = floe.Soldier();
  floe.Frame(2);
  floe.GetAngry();
  // Runs inside the blow, while the bear is still dealing out his hits. He dies there, and the
  // rest of the blow has to cope with that.
  soldier.characterHeath->onPlayerGetHit.Add(
      &soldier, [&](IDamageable*, bool, float) { floe.bear.TakeDamage(1e9f, false, false, &soldier); });
  floe.bear.NormalAttack();
  floe.Pass(0.45f);
  CHECK(floe.bear.IsDead());
}

TEST_CASE("while his bursts don't pause the bear walks up to their targets, also with his missiles at hand") {
  Floe floe;
  // At 5 m, which the rows of missiles reach but a burst doesn't: that hits at 2.8 m and misses at
  // 4.
  const Node& target = *floe.Monster({0, 0, 5}).node;
  auto reaches = [&] { return floe.bear.characterAttackLogic->IsTargetInAttackRange(target, 0); };
  floe.bear.ultimateSkill->Unlock();
  floe.bear.ultimateSkill->SetFreeToUse();
  CHECK(reaches());
  // With the burst ready as well, the shorter reach decides, and he has to come closer although
  // the missiles could hit from here.
  floe.bear.skill2->SetFreeToUse();
  CHECK_FALSE(reaches());
}

TEST_CASE("ice missiles come up in rows, each wider by one, and the bear doesn't wait for the last") {
  Floe floe;
  // Rows of one, two and three missiles at 1.6, 4.1 and 6.6 m, with 2.5 m between neighbours. The
  // last three places lie beside, beyond and behind them and must stay unhurt.
  const std::vector<Vec2> places = {{0, 1.6f},    {-1.25f, 4.1f}, {1.25f, 4.1f}, {-2.5f, 6.6f}, {0, 6.6f},
                                    {2.5f, 6.6f}, {-3.3f, 3},     {0, 9.6f},     {0, -2}};
  const auto cast = [&] {
    // Each cast begins without the target of an earlier one, whose monsters Losses has destroyed.
    floe.bear.characterAttackLogic->ClearTargetAttack();
    floe.bear.ultimateSkill->UseSkill();
  };
  CHECK(floe.Losses(places, cast, 2) == Floats{240, 240, 240, 240, 240, 240, 0, 0, 0});
  CHECK_FALSE(floe.bear.IsAttacking());
  CHECK(floe.bear.ultimateSkill->timeCooldownCounter == Approx(34).epsilon(0.05));

  SUBCASE("none when the stage ended under his banner") {
    // The cast must make no missiles, and it must still end, or he would stay stuck in his attack.
    floe.battle->battleState = BattleState::END;
    CHECK(floe.Losses({{0, 1.6f}}, cast, 2) == Floats{0});
    CHECK_FALSE(floe.bear.IsAttacking());
  }
  SUBCASE("taller ones reach farther") {
    // Made 1.5 times as large, the missiles now hit at 9.6 m, where the plain ones above missed.
    floe.bear.UnlockIceMissilesSignature(Vec3(1.5f), false, 0, 0);
    CHECK(floe.Losses({{0, 9.6f}, {-2.6f, 6}}, cast, 2) == Floats{240, 240});
  }
  SUBCASE("at the mythic level each bursts") {
    // The missiles themselves don't reach 9.4 m, so the 150 can only come from a burst. The wait
    // is longer because bursts follow the missiles.
    floe.bear.UnlockIceMissilesSignature(Vec3(1), true, 0, 2);
    CHECK(floe.Losses({{0, 9.4f}}, cast, 3) == Floats{150});  // the one before him
  }
}

TEST_CASE("the bear's mythic skills: a second, wider burst, and a ring of meteors") {
  Floe floe;
  // At 2, 4 and 6 m. Both bursts hit the first, 2 * 150 = 300, and only the wider one gets to the
  // second, which a plain burst misses.
  const std::vector<Vec2> places = {{0, 2}, {0, -4}, {6, 0}};
  floe.bear.UnlockIceBurstMythic(0, 0);
  CHECK(floe.Losses(places, [&] { floe.bear.UseIceBurst(); }, 2) == Floats{300, 150, 0});
  // Several meteors may hit the same monster, and with 1000 health the fifth hit of 240 would be
  // cut off. The checks are lower bounds for the same reason: how often the circles overlap is
  // left open.
  floe.stats.hp = 10'000;
  floe.bear.UnlockIceMeteorMythic(0, 0);
  const Floats ring = floe.Losses(places, [&] { floe.bear.UseIceMeteor(); }, 3);
  CHECK(ring[0] >= 2 * 240);
  CHECK(ring[1] >= 240);
  CHECK(ring[2] >= 240);
}

TEST_CASE("a meteor aims at his target; its signature is larger, and it falls although he has fallen or won") {
  Floe floe;
  TestUnit& target = floe.Monster({0, 0, 4});
  floe.Frame(2);
  floe.bear.ChooseTargetAttack();
  floe.bear.UnlockIceMeteorSignature(0, 0);
  floe.bear.UseIceMeteor();
  // Half of the 1.2 s that a meteor takes to strike, so he falls or wins while the cast is still
  // under way.
  floe.Pass(0.6f);
  std::string pose;
  SUBCASE("fallen") { floe.Hit(5000), pose = "Die"; }
  SUBCASE("won") { floe.battle->battleState = BattleState::END, floe.bear.Victory(), pose = "Win"; }
  floe.Pass(0.2f);
  REQUIRE(FindAll<IceMeteorController>().size() == 1);
  CHECK(FindAll<IceMeteorController>()[0]->node->LocalScale() == Vec3(1.5f));
  // The rest of the cast must not put its own clip over his last pose.
  CHECK(floe.Plays() == pose);
  floe.Pass(1);
  // 1000 - 240: the meteor deals its full damage without him.
  CHECK(target.Hp() == 760);
}

TEST_CASE("in the ice age he bursts again and again") {
  Floe floe;
  floe.stats.hp = 100'000;
  TestUnit& monster = floe.Monster();
  floe.Frame(2);
  floe.bear.ChooseTargetAttack();
  floe.bear.ActivateIceAge(0.5f, 3);
  floe.Fight(0.3f);
  CHECK(floe.Plays() == "IceAge");
  // At least seven hits in 3.3 s, against at most three in the 2 s measured once the ice age is
  // over. The half second between them lets its last burst land.
  floe.Fight(3);
  CHECK(monster.hitsFelt >= 7);
  floe.Fight(0.5f);
  const int hits = monster.hitsFelt;
  floe.Fight(2);
  CHECK(monster.hitsFelt - hits <= 3);
}

TEST_CASE("whoever hits the bear may step on a snowflake") {
  Floe floe(30);
  floe.BuildGround();
  TestUnit& attacker = floe.Monster({0, 0, 15});
  const auto flakes = [] { return FindAll<IceBearSnowFlakeAttack>(); };
  // Scripted rolls, so neither chance nor the landing place can differ from run to run.
  ScriptRandom(RandomKind::Engine, {0, 0, 0});
  floe.Hit(1, &attacker);
  CHECK(flakes().empty());  // not before its first cooldown is over
  floe.Pass(5.1f);
  // The cooldown is over, but this hit has no attacker and must bring no snowflake.
  floe.Hit(1);
  CHECK(flakes().empty());
  ScriptRandom(RandomKind::Engine, {0, 0, 0.5, 0, 0.5, 0.5});
  floe.Hit(1, &attacker);
  floe.Hit(1, &attacker);
  REQUIRE(flakes().size() == 2);
  // Snowflakes that nobody steps on stay where they are.
  floe.Pass(3);
  REQUIRE(flakes().size() == 2);
  const Vec3 place = flakes()[0]->node->Position();
  CHECK(glm::length(Flat(place)) == Approx(2.6).epsilon(0.1));
  CHECK(place.y < 0.5f);

  SUBCASE("and freezes") {
    // The second stands 1.3 times as far out, about 0.8 m from the flake, and is caught as well.
    // The attacker at 15 m isn't. The flake does no damage and is used up.
    TestUnit &victim = floe.Monster(Flat(place)), &near = floe.Monster(Flat(place) * 1.3f);
    floe.Pass(0.1f);
    CHECK((victim.IsStunned && near.IsStunned && !attacker.IsStunned));
    CHECK(victim.Hp() == 1000);
    CHECK(flakes().size() == 1);
  }
  SUBCASE("unless the battle is over") {
    EventDispatcher::PostEvent(EventID::EndGame);
    floe.Frame();
    CHECK(flakes().empty());
  }
}

TEST_CASE("the cards of both his classes serve the bear") {
  Floe floe;
  floe.bear.SetMageData(0.5f, 3);
  floe.bear.SetCurrentHp(1500, 1500);  // in a continued run he has more than his share while the cards come back
  // Set while he has 1500 health, yet the threshold must follow his real 1000. Taken from 1500 it
  // would be 300, and the 210 he loses below would not reach it.
  floe.bear.SetFighterData(0.2f, 0.1f);
  floe.bear.SetCurrentHp(1000, 1000);
  floe.bear.LoadCharacterStats(1, GameLimitBreak::LB0, &floe.stats, true);
  TestUnit& victim = floe.Monster();
  // Weak enough to die from the blow. Its death then costs the neighbour 50, which is 0.5 of the
  // bear's 100 damage.
  victim.characterHeath->hp = 50;
  CHECK(floe.Losses({{2, 2}}, [&] { floe.bear.NormalAttack(); }) == Floats{50});

  // The fighter bonus comes at a fifth of 1000 health lost: 150 is too little, and 60 more make
  // 210.
  floe.Hit(150);
  CHECK(floe.bear.characterAttackLogic->BuffAtkSpeed() == 0);
  floe.Hit(60);
  CHECK(floe.bear.characterAttackLogic->BuffAtkSpeed() == Approx(0.1));
}

TEST_CASE("each of the bear's cards opens its skill or leaves it locked, and makes it the next one") {
  using Bear = IceBearHeroController;
  constexpr auto chance = AdditionalCardType::Chance;
  const struct {
    void (*take)(Bear&);
    Ref<BaseHeroSkill> BaseHeroController::* skill;
    bool opens;
  } rows[] = {
      {[](Bear& b) { b.UnlockIceForce(); }, &Bear::skill1, true},
      {[](Bear& b) { b.UnlockIceForceSignature(1, 1, 1); }, &Bear::skill1, true},
      {[](Bear& b) { b.ApplyIceForceAdd(1, chance); }, &Bear::skill1, false},
      {[](Bear& b) { b.UnlockIceBurst(); }, &Bear::skill2, true},
      {[](Bear& b) { b.UnlockIceBurstSignature(2); }, &Bear::skill2, true},
      {[](Bear& b) { b.UnlockIceBurstMythic(0, 0); }, &Bear::skill2, false},
      {[](Bear& b) { b.ApplyIceBurstAdd(1, chance); }, &Bear::skill2, false},
      {[](Bear& b) { b.ActivateIceAge(1, 5); }, &Bear::skill2, false},
      {[](Bear& b) { b.UnlockIceMeteor(); }, &Bear::skill3, true},
      {[](Bear& b) { b.UnlockIceMeteorSignature(0, 0); }, &Bear::skill3, true},
      {[](Bear& b) { b.UnlockIceMeteorMythic(0, 0); }, &Bear::skill3, false},
      {[](Bear& b) { b.UnlockIceMeteorAdditional(1, chance); }, &Bear::skill3, false},
      {[](Bear& b) { b.UnlockIceMissiles(); }, &Bear::ultimateSkill, true},
      {[](Bear& b) { b.UnlockIceMissilesSignature(Vec3(1), false, 0, 0); }, &Bear::ultimateSkill, true},
  };
  for (const auto& row : rows) {
    CAPTURE(&row - rows);
    // A new bear for each card, or a skill opened by one row would still be open in the next.
    Floe floe;
    row.take(floe.bear);
    BaseHeroSkill& skill = *(floe.bear.*row.skill);
    CHECK(skill.IsLocked() != row.opens);
    CHECK(floe.bear.skillManager->GetSkillToUseThisTurn() == &skill);
  }
}

TEST_CASE("a charge bar fills in three levels, and can be cut short after the first") {
  Arena arena;
  Node& node = *NewNode("Bar");
  // Asleep until the bar and the callback are linked, so that the component doesn't start without
  // them.
  node.SetActive(false);
  auto& bar = *node.Add<ChargeBar>();
  Link(bar, "progressBar", Copy(GetAsset<Node>("combat/health_bar"))->Get<HealthUI>());
  int done = 0;
  bar.OnChargingDone = [&] { ++done; };
  node.SetActive(true);
  arena.Pass(1.4f);
  // Too early, before the first level is full, so it is ignored. It isn't remembered either: in
  // the full branch the bar goes on to its end.
  bar.Interupt();
  CHECK((done == 0 && node.IsActive()));
  SUBCASE("cut short") {
    // At 1.6 s the first level is full, and now an interruption counts as done.
    arena.Pass(0.2f);
    CHECK(bar.GetNumChanneling() == 1);
    bar.Interupt();
  }
  SUBCASE("full") { arena.Pass(3.2f); }
  CHECK((done == 1 && !node.IsActive()));
}

TEST_CASE("particles of ice hurt and freeze where they land, and leave ice that bursts once or twice") {
  for (bool isSignature : {false, true}) {
    CAPTURE(isSignature);
    Floe floe;
    Node &ice = *NewNode("Ice"), &burst = *NewNode("Burst", &ice);
    // The models stay asleep, so that only the copies made from them live and burst.
    ice.SetActive(false);
    burst.SetActive(false);
    burst.Add<AutoDestroyObject>();
    auto& explosion = AddWith<IceExplosion>(ice, R"({"lifetimeOverride": 1, "layerAttack": ["Enemy"]})");
    Link(explosion, "burstVFX", &burst);
    ice.SetActive(false);

    Node &rain = *NewNode("Rain"), &part = *NewNode("Part", &rain);
    auto& relay = *part.Add<IceParticleCollisionController>();
    Link(relay, isSignature ? "iceCamXuongDatSignaturePrefab" : "iceCamXuongDatPrefab", &explosion);
    auto& effect = *rain.Add<IceBearUltimateParticle>();
    effect.SetOwner(&floe.bear, 2, 1, 5);
    effect.burstSkill = floe.bear.skill1->skillData;
    effect.burstDelay = 0.5f;
    effect.hasSignature = isSignature;
    BaseMonster& monster = floe.Soldier({0, 0, 5});
    floe.Frame();

    // One metre from the soldier. The hit is handed to the relay directly, so no particle has to
    // fall.
    const ParticleHit::Place place{{0, 0, 4}, up};
    relay.OnParticleHit({*FindNode("Ground")->Get<Collider>(), {&place, 1}});
    CHECK(monster.characterHeath->hp == 900);
    CHECK(monster.IsFrozen());
    // Looks among sleeping nodes too, and goes by the name to tell the copy from its model, which
    // also carries an IceExplosion.
    const auto copy = [] {
      for (auto* found : FindAll<IceExplosion>(true))
        if (found->node->name == "Ice(Clone)") return found->node;
      // The cast gives both returns the same type, which a lambda without a declared one needs.
      return static_cast<Node*>(nullptr);
    };
    REQUIRE(copy());
    copy()->SetActive(true);  // its model sleeps
    // Past the lifetime of 1 s, and the first burst takes 20. After the delay of 0.5 s the
    // signature alone bursts again, for 100: 880 - 100 = 780.
    floe.Pass(1.1f);
    CHECK(monster.characterHeath->hp == 880);
    floe.Pass(0.5f);
    CHECK(monster.characterHeath->hp == (isSignature ? 780 : 880));
    floe.Pass(2);
    CHECK_FALSE(copy());
  }
}
