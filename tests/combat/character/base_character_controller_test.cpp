/*
 * Checks the life of a character: attacking, suffering effects, dying, being revived and being
 * used again through a pool. Effects arrive through AttackData, which applies them by the victim's
 * rank, or directly through methods such as Stun and SlowDown. Durations are measured by running
 * frames, speeds by single moves. A rule that runs through the tests is that nothing begun in one
 * life, be it a timer, a buff or a hidden body, may reach into the next.
 */
#include "game/combat/attacks/attack_data.h"
#include "game/combat/pools/monster_pooling.h"
#include "tests/combat/arena.h"

using namespace Varnholt;

static void Inflict(SkillEffect effect, TestUnit& victim, TestUnit& by, float duration, float value = 0) {
  AttackData& data = *NewAsset<AttackData>();
  // One value fills both fields, so the caller needn't know whether the effect reads a strength or
  // a distance.
  data.effect = effect, data.duration = duration, data.effectVal = data.knockbackDistance = value;
  data.ApplyEffect(*victim.node, by, nullptr, nullptr);
}

static float SecondsHeld(Arena& arena, const TestUnit& unit) {
  float seconds = 0;
  // The limit of 10 seconds makes a hold that doesn't end fail its check instead of running for
  // ever.
  for (; unit.IsStunned && seconds < 10; seconds += Time::step) arena.Frame();
  return seconds;
}

// Scale 0 makes the tolerance purely relative: 7 percent, so 0.14 around 2. That leaves room for
// whole frames.
static auto About(float value) { return doctest::Approx(value).scale(0).epsilon(0.07); }

TEST_CASE("a normal attack turns to its target, hits at its moment, and keeps the attacker from walking") {
  Arena arena;
  arena.BuildGround();
  TestUnit &hero = arena.Hero(), &monster = arena.Monster({1.5f, 0, 0});
  arena.Frame(2);
  hero.ChooseTargetAttack();

  arena.battle->battleState = BattleState::LOADING;
  // Ignored, since the battle isn't running yet.
  hero.NormalAttack();
  CHECK(!hero.IsAttacking());
  arena.battle->battleState = BattleState::PLAYING;

  hero.NormalAttack();
  CHECK(hero.node->Forward().x == doctest::Approx(1));
  hero.Move({0, 0, -5}, 4);
  CHECK(hero.Position() == Vec3(0));
  arena.Pass(0.26f);
  CHECK(monster.Hp() == 1000);
  arena.Pass(0.08f);
  CHECK(monster.Hp() == 900);
  CHECK(monster.TargetAttack() == &hero);

  // The cooldown stands still while a revival is awaited. If these 2 seconds counted, it would be
  // over at the first check below.
  arena.battle->battleState = BattleState::WAIT_REVIVAL;
  arena.Pass(2);
  arena.battle->battleState = BattleState::PLAYING;
  arena.Pass(0.9f);
  CHECK(!hero.HasAttackCooldownEnded());
  arena.Pass(0.12f);
  CHECK(hero.HasAttackCooldownEnded());
}

TEST_CASE("effects last and push by the rank of their victim") {
  for (auto [rank, share] : {std::pair{MonsterType::Creep, 1.0f},
                             {MonsterType::Mega, 0.5f},
                             {MonsterType::Elite, 0.5f},
                             {MonsterType::Boss, 0.25f}}) {
    Arena arena;
    arena.BuildGround();
    TestUnit &hero = arena.Hero(), &monster = arena.Monster({0, 0, 2});
    monster.rank = rank;
    // A monster isn't held by a root, unlike by the stun that follows.
    Inflict(SkillEffect::Root, monster, hero, 2);
    CHECK(!monster.IsStunned);
    Inflict(SkillEffect::Stun, monster, hero, 2);
    // For a boss the share of 0.25 turns 2 seconds into 0.5, and the push of 4 below into 1.
    CHECK(SecondsHeld(arena, monster) == About(2 * share));
    Inflict(SkillEffect::Knockback, monster, hero, 2, 4);
    arena.Pass(2.1f * share);
    CHECK(monster.Position().z - 2 == About(4 * share));
  }
}

TEST_CASE("the shortest stun or freeze frees; roots replace each other and hold half a second longer") {
  Arena arena;
  TestUnit& hero = arena.Hero();
  hero.sproutFx = NewNode("Roots", hero.node);
  arena.Frame();
  hero.SetIsAttacking(true);
  hero.Stun(3), hero.Freeze(1);
  CHECK(!hero.IsAttacking());
  CHECK(!hero.PlayMoveAnimation());
  CHECK(SecondsHeld(arena, hero) == About(1));
  // Lets the time of the longer stun run out too, so that it can't blur what follows.
  arena.Pass(3);

  CHECK(!hero.sproutFx->IsActive());
  hero.Sprout(1.5f);
  arena.Pass(1);
  hero.Sprout(2);
  CHECK(hero.sproutFx->IsActive());
  // Counted from the second root: 2 + 0.5. The first would have let go after one more second.
  CHECK(SecondsHeld(arena, hero) == About(2.5f));
  CHECK(!hero.sproutFx->IsActive());
}

TEST_CASE("a burn ticks each second and for the rest, past evasion and block, also when its maker is gone") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  monster.Stats().evasion = monster.Stats().blockRate = 1;
  std::vector<float> ticks;
  monster.characterHeath->onPlayerGetHit.Add([&](IDamageable*, bool, float damage) { ticks.push_back(damage); });
  // A strong burn that is replaced at 0.9 seconds, before its first tick; none of its damage may
  // appear.
  monster.Burn(NewNode("Flames"), 9, 500, &hero);
  CHECK(monster.node->FindChild("Flames(Clone)"));
  arena.Pass(0.9f);
  Inflict(SkillEffect::Poison, monster, hero, 2.5f, 0.1f);
  CHECK(!monster.node->FindChild("Flames(Clone)"));
  Destroy(hero.node);
  arena.Pass(0.9f);
  // 1.8 seconds after the first burn there is still no tick, as the new one starts its own second.
  CHECK(ticks.empty());
  arena.Pass(5);
  // A tenth of the hero's 100 per second: two full seconds, then 5 for the remaining half.
  CHECK(ticks == std::vector<float>{10, 10, 5});
}

TEST_CASE("the last slow counts, for its own time") {
  Arena arena;
  arena.BuildGround();
  TestUnit& monster = arena.Monster(Vec3(0));
  const auto speed = [&] {
    const Vec3 from = monster.Position();
    monster.Move({15, 3, 0}, 4, false, false);
    // Move acts at once, so a single step without a frame is enough to read the speed.
    return glm::distance(Flat(from), Flat(monster.Position())) / Time::step;
  };
  monster.SlowDown(nullptr, 0.25f, 1.5f);
  CHECK(speed() == About(1));
  arena.Pass(1);
  monster.SlowDown(nullptr, 0.5f, 1);
  arena.Pass(0.9f);
  CHECK(speed() == About(2));
  // 1.9 seconds have passed: the first slow would have ended at 1.5, but the second holds until 2
  // and gives half of speed 4.
  arena.Pass(0.2f);
  CHECK(speed() == About(4));
}

TEST_CASE("slows of several givers multiply, and each is taken back by itself; death ends them all") {
  Arena arena;
  TestUnit &monster = arena.Monster(), &one = arena.Hero(), &other = arena.Hero({3, 0, 0});
  const auto paces = [&] {
    // The cooldown is worked out when it is reset, so a changed pace shows only after this.
    monster.characterAttackLogic->ResetAtkCooldown();
    return Vec2(monster.characterStasController->GetSlowVal(), 1 / monster.characterAttackLogic->attackCooldown);
  };
  monster.SetPace(one, {0.5f, 0.8f});
  // The same giver again replaces his entry and doesn't multiply it.
  monster.SetPace(one, {0.5f, 0.8f});
  monster.SetPace(other, {0.5f, 0.5f});
  monster.SlowDown(nullptr, 0.8f, 1);
  // Walking: 0.5 * 0.5 * 0.8 = 0.2. Attacking: 0.8 * 0.5 = 0.4, as SlowDown leaves the attack pace
  // alone.
  CHECK(paces() == Vec2(0.2f, 0.4f));
  monster.TakeBackPace(one);
  CHECK(paces() == Vec2(0.4f, 0.5f));
  arena.Pass(1.1f);
  CHECK(paces() == Vec2(0.5f, 0.5f));
  SUBCASE("taken back") { monster.TakeBackPace(other); }
  SUBCASE("ended by its death") {
    monster.Dead();
    // Set on the dead, and without effect.
    monster.SetPace(one, {0.5f, 0.5f});
  }
  SUBCASE("ended as it goes back to its pool") { monster.characterStasController->ResetForReuse(); }
  CHECK(paces() == Vec2(1));
}

TEST_CASE("death ends every effect, none takes hold of the dead, and the revived are whole") {
  Arena arena;
  TestUnit &hero = arena.Hero(), &monster = arena.Monster();
  Node &flames = *NewNode("Flames"), &ice = *NewNode("Ice", hero.node);
  hero.sproutFx = NewNode("Roots", hero.node);
  hero.characterVisual->freezeVFX = &ice;
  const auto afflict = [&] {
    hero.Stun(5), hero.Freeze(5), hero.Sprout(5), hero.Burn(&flames, 5, 10, &monster), hero.SlowDown(&flames, 0.5f, 5);
  };
  arena.Frame();
  afflict();
  hero.CheckTakeDamage(5000, true, false, &monster);
  // The same effects once more, now on a dead hero; they must not wait for his revival.
  afflict();
  CHECK(!hero.col->IsEnabled());
  hero.Revival(0.5f);
  CHECK(!hero.IsStunned);
  CHECK(!ice.IsActive());
  CHECK(!hero.sproutFx->IsActive());
  CHECK(!hero.node->FindChild("Flames(Clone)"));
  CHECK(hero.characterStasController->GetSlowVal() == 1);
  CHECK(hero.col->IsEnabled());
  arena.Pass(3);
  // Half of 1000 from the revival, unchanged after 3 seconds, so no burn is still ticking.
  CHECK(hero.Hp() == 500);
}

TEST_CASE("a body is hidden only while that same death lasts") {
  Arena arena;
  TestUnit& hero = arena.Hero();
  // The body would be hidden some frames after death; the revival comes first and has to call that
  // off.
  hero.Dead(), hero.Revival(1);
  arena.Frame(3);
  CHECK(hero.hides == 0);
  hero.Dead(), hero.Revival(1), hero.Dead(), hero.Dead();
  arena.Frame(3);
  // The first death was undone and the last call struck someone already dead, which leaves one
  // hiding.
  CHECK(hero.hides == 1);
}

TEST_CASE("a character that is used again has its first size and no buffs") {
  Arena arena;
  TestUnit& model = arena.Monster();
  model.Get<MonsterStasController>()->customScaleRate = 2;
  MonsterPooling pool(*model.node, "monster", 1, nullptr);
  // The first life ends with buffs and a stun, and the second has to pass the same checks without
  // them.
  for (int life = 0; life < 2; ++life) {
    TestUnit& monster = *pool.Get(Vec3(0), Quat(1, 0, 0, 0))->Get<TestUnit>();
    monster.node->SetActive(true);
    monster.LoadCharacterStats(1, GameLimitBreak::LB0, &arena.stats);
    bool isCrit;
    // Still 2 in the second life; scaling from the current size instead of the first would give 4.
    CHECK(monster.node->LocalScale().x == 2);
    CHECK(monster.GetFinalDamage(1, false, isCrit) == 100);
    CHECK(monster.characterStasController->GetMovementSpeed() == 4);
    CHECK(monster.characterAttackLogic->GetAttackTime() == 1);
    CHECK(!monster.IsStunned);
    monster.CheckTakeDamage(100, true, false, nullptr);
    CHECK(monster.Hp() == 900);

    monster.characterStasController->buffAtkDmgRate = 1;
    monster.characterStasController->IncreaseMoveSpd(0.5f);
    monster.characterAttackLogic->SetBuffAtkSpeed(1);
    monster.characterHeath->Buff(0.5f, ConstValue::INFITITY_TIME);
    monster.Stun(9);
    pool.Return(*monster.node);
    // Makes sure that the next life uses this very monster and not a new copy.
    REQUIRE(pool.Count() == 1);
  }
}
