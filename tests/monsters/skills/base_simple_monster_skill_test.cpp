/*
 * Tests the frame that skills share: choosing from the chain, cooling down, phases, area hits and
 * marks on the ground. Most cases teach the soldiers' template an extra skill that just counts its
 * uses and impacts, then spawn a soldier and compare that skill with the ordinary attack. The
 * template has to be changed before the spawn, since a monster is a copy of it. The last case uses
 * a squad instead of the arena, because it needs heroes who can fall one after the other.
 */
#include "game/combat/attacks/attack_data.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/collider_utils.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/skills/normal_attack_skills.h"
#include "game/monsters/skills/skill_starters.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

namespace {
/// Takes two seconds, and reaches 3 m.
class Slam : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::aoeIndicatorPrefab;
  // Impacts grow by one for each collider that an area hit strikes, because every such hit shows
  // its effect.
  int uses = 0, impacts = 0;

  void UseSkill() override {
    BaseSimpleMonsterSkill::UseSkill();
    ++uses;
    // Has to be set before the call below, which waits this long before it frees the monster.
    delayReturnIdleAfterSkill = 2;
    ReturnIdleAfterSkill();
  }
  void ShowImpactVFX(Vec3) override { ++impacts; }
  FIELDS(Slam)
};

/// Soldiers prefer it to their ordinary attack from now on.
Slam& TeachSlam() {
  Node& model = GetAsset<Node>(soldier);
  Slam& slam = *model.Add<Slam>();
  slam.skillId = "Slam";
  // A range of 1.5 reaches 3 m, as the soldiers' 1 reaches 2 m. The rate of 3 turns their damage
  // of 10 into 30.
  slam.skillData = SkillData{.timeCountdown = 8, .rateDamage = 3, .rangeAttack = 1.5f};
  slam.cooldown = 8;
  // The ordinary attack gets an id, so that a phase can name it in its list of skills.
  model.Get<BaseMonster>()->monsterNormalAttackSkill->skillId = "Blow";
  // Position 0 puts it at the head of the chain, where it is asked first.
  model.Get<MonsterSkillManager>()->AddSkill(&slam, 0);
  return slam;
}
}  // namespace

TEST_CASE("a monster uses the first skill that is ready, from that one's range, and nothing cools down meanwhile") {
  MonsterArena arena;
  TeachSlam();
  TestUnit& hero = arena.Hero();
  BaseMonster& monster = arena.Spawn(soldier, {0, 0, 7});
  Slam& slam = *monster.Get<Slam>();
  REQUIRE(arena.Within(3, [&] { return slam.uses == 1; }));
  // Just inside the 3 m of this skill. For the ordinary attack it would have had to come within 2
  // m.
  CHECK(monster.Position().z == Approx(2.86).epsilon(0.015));
  monster.ResetNormalAttackCooldown();
  // Still inside the two seconds of the skill. Both counters must stand where they were set, at 8
  // and at 1.
  arena.Pass(1.9f);
  CHECK((slam.cooldownCounter == 8 && monster.monsterNormalAttackSkill->cooldownCounter == 1));
  CHECK((monster.IsAttacking() && !monster.CanBePushed()));

  REQUIRE(arena.Within(0.2f, [&] { return !monster.IsAttacking(); }));
  CHECK(monster.CanBePushed());
  CHECK(TimeUntil(arena, [&] { return slam.IsSkillReady(); }) == About(8));
  // While the skill cooled down, the ordinary attack filled the gap and took at least 30.
  CHECK(hero.Hp() <= 970);
}

TEST_CASE("a boss's ordinary attack cools down from its start") {
  MonsterArena arena;
  Node& model = GetAsset<Node>(soldier);
  auto* blow = model.Add<BossNormalAttackSkill>();
  model.Get<BaseMonster>()->monsterNormalAttackSkill = blow;
  // The new attack is the whole chain, so nothing else can hurt the hero and spoil the timing.
  model.Get<MonsterSkillManager>()->skills = {blow};
  arena.monsterStats.asp = 2;
  TestUnit& hero = arena.Hero();
  arena.Spawn(soldier, {0, 0, 1.5f});
  TimeUntil(arena, [&] { return hero.Hp() == 990; });
  // From hit to hit it takes exactly the cooldown of 2. Counted from the end of an attack, the
  // length of the blow would be added.
  CHECK(TimeUntil(arena, [&] { return hero.Hp() == 980; }) == About(2));
}

TEST_CASE("a phase builds the chain, tunes its skills, and makes the boss stronger") {
  MonsterArena arena;
  TeachSlam();
  BaseMonster& boss = arena.Spawn(soldier, Vec3(0));
  BaseSimpleMonsterSkill *slam = boss.Get<Slam>(), *blow = boss.monsterNormalAttackSkill.Get();
  // Compares the order too, since the chain's order is the order of preference.
  const auto chainIs = [&](std::vector<Ref<BaseSimpleMonsterSkill>> chain) {
    return boss.monsterSkillManager->skills == chain;
  };
  const CharacterStasConfig& stats = boss.characterStasController->generalConfig;

  // Puts it on its cooldown, so that it can be ready later only because the document says so.
  slam->ResetCooldown();
  ExpectError("Skill 'Roar' not found on monster.");
  // The unknown skill is reported and skipped, and the others keep the order of the document, with
  // Slam now behind Blow.
  boss.SetPhaseData(ParseJson(R"({"moveSpeed": 7, "buffAtk": 1.5, "skills": [{"skillType": "Blow", "params": {}},
    {"skillType": "Roar", "params": {}}, {"skillType": "Slam", "params": {"cooldown": 4, "ready": true}}]})"));
  CHECK(chainIs({blow, slam}));
  CHECK((blow->cooldown == 0 && slam->cooldown == 4 && slam->IsSkillReady()));

  // Without a list of skills the chain stays as it is. The factors multiply: 10 * 1.5 * 1.5 =
  // 22.5. The speed stays too, as none is given.
  boss.SetPhaseData(ParseJson(R"({"buffAtk": 1.5})"));
  CHECK(chainIs({blow, slam}));
  CHECK((stats.dmg == 22.5f && stats.spd == 7));

  slam->isInSkillChain = false;
  // A skill that is kept out of the chain is still tuned, so its cooldown becomes 6. A factor
  // below one doesn't lower the damage.
  boss.SetPhaseData(ParseJson(R"({"buffAtk": 0.5, "skills": [{"skillType": "Slam", "params": {"cooldown": 6}}]})"));
  CHECK((chainIs({}) && slam->cooldown == 6 && stats.dmg == 22.5f));
}

TEST_CASE("a revival sets each skill back by five seconds, at most to its cooldown") {
  MonsterArena arena;
  TeachSlam();
  BaseMonster& boss = arena.Spawn(soldier, Vec3(0));
  boss.monsterSkillManager->AllSkillReady();
  boss.monsterSkillManager->OnRevival();
  // The smaller of five seconds and the cooldown: 5 of 8 for the skill, and 1 of 1 for the
  // ordinary attack.
  CHECK((boss.Get<Slam>()->cooldownCounter == 5 && boss.monsterNormalAttackSkill->cooldownCounter == 1));
}

TEST_CASE("a skill with data of its own begins each life on its cooldown, unless it is made ready") {
  MonsterArena arena;
  Slam& model = TeachSlam();
  model.node->Add<SetOwnDataFromLocalConfig>();
  float seconds = 8;
  SUBCASE("left alone") {}
  SUBCASE("made ready") {
    auto* starter = model.node->Add<SetSkilsReadyAtStart>();
    // The list is reached through the type's description of its fields, as the engine knows it by
    // name.
    const Field* skills = TypeOf<SetSkilsReadyAtStart>().FindField("skills");
    // The entry names the template's skill, yet it is the copy's own skill that has to become
    // ready.
    static_cast<std::vector<Ref<BaseSimpleMonsterSkill>>*>(skills->In(starter))->emplace_back(&model);
    seconds = 1;
  }
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  // The second round checks the same wait after a death, when the body comes back from the pool.
  for (int life = 0; life < 2; ++life, arena.NextLife(monster, Vec3(0)))
    CHECK(TimeUntil(arena, [&] { return monster.Get<Slam>()->IsSkillReady(); }) == About(seconds));
}

TEST_CASE("skills that wait for the start of the stage are all ready then") {
  MonsterArena arena;
  GetAsset<Node>(soldier).Add<InstantReadyOnStart>();
  BaseMonster* two[] = {&arena.Spawn(soldier, Vec3(0)), &arena.Spawn(soldier, {5, 0, 0})};
  arena.Pass(0.6f);
  // Both are put back on their cooldown, so that only the start of the battle can make them ready
  // at once.
  for (BaseMonster* one : two) one->ResetNormalAttackCooldown();
  arena.battle->onBattleStart();
  for (BaseMonster* one : two) CHECK(one->monsterNormalAttackSkill->IsSkillReady());
}

TEST_CASE("a skill's wait tells whether the same monster has lived through it") {
  MonsterArena arena;
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  // The wait begins in the first life, before any of the subcases acts.
  Task<bool> wait = monster.monsterNormalAttackSkill->DelayIfAlive(1);
  bool lives = false;
  SUBCASE("it has") { lives = true; }
  SUBCASE("it has died") { monster.ChangeToDead(DeathType::Normal); }
  // The monster is alive again, but in another life, so the old wait must still answer no.
  // Otherwise a skill from before the death would go on in the new body.
  SUBCASE("it lives anew") { arena.NextLife(monster, Vec3(0)); }
  CHECK(arena.Await(std::move(wait)) == lives);
}

TEST_CASE("an area hit strikes each collider of those whom the monster may attack") {
  MonsterArena arena;
  TeachSlam();
  TestUnit &near = arena.Hero({1, 0, 0}), &twice = arena.Hero({-1, 0, 0}), &hidden = arena.Hero({0, 0, 1}),
           &far = arena.Hero({0, 0, 4});
  // A second collider on the same hero, which is struck separately.
  twice.node->Add<SphereCollider>();
  // Without its tag it is no target, although its collider is still found.
  hidden.node->tag = Tag();
  Slam& slam = *arena.Spawn(soldier, Vec3(0)).Get<Slam>();
  SUBCASE("a sphere") {
    slam.SphereCheck(Vec3(0), 2);
    // One collider each for the near and the hidden hero and two for the third. This search looks
    // at layers and not at whom the monster may attack, so it finds one more than are struck.
    CHECK(ColliderUtils::SphereCheck(Vec3(0), 2, {"Player", "Ground"}).size() == 4);
  }
  SUBCASE("a box, turned with the monster") {
    // Facing right, the 5 m side of the box lies along x, where two of the heroes stand on either
    // side.
    slam.node->SetForward(right);
    slam.BoxCheck(Vec3(0), {1, 2, 5});
    CHECK(ColliderUtils::BoxCheck(Vec3(0), {1, 2, 5}, LookRotation(right), {"Player", "Ground"}).size() == 4);
  }
  // 30 for each collider: once for the first hero, and twice for the second, who drops to 940.
  CHECK((near.Hp() == 970 && twice.Hp() == 940 && hidden.Hp() == 1000 && far.Hp() == 1000));
  CHECK(slam.impacts == 3);
}

TEST_CASE("the effect of an area hit always takes, but only a sphere poisons") {
  struct Case {
    SkillEffect effect;
    bool isSphere;
    float hp, x;
    bool isStunned;
  };
  // The hit itself takes 30 in every row. Burn, and poison from a sphere, take 20 more within
  // their second, and the knockback moves the hero 3 m, from 1 to 4.
  for (Case it : {Case{SkillEffect::Stun, false, 970, 1, true},
                  {SkillEffect::Knockback, false, 970, 4, false},
                  {SkillEffect::Burn, false, 950, 1, false},
                  {SkillEffect::Poison, true, 950, 1, false},
                  {SkillEffect::Poison, false, 970, 1, false},
                  {SkillEffect::Sprout, true, 970, 1, false}}) {
    CAPTURE(it.effect);
    MonsterArena arena;
    AttackData& attack = *(TeachSlam().skillData->attackData = NewAsset<AttackData>());
    attack.effect = it.effect, attack.duration = 1, attack.effectVal = 2, attack.knockbackDistance = 3;
    TestUnit& hero = arena.Hero({1, 0, 0});
    BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
    monster.isManualControl = true;
    it.isSphere ? monster.Get<Slam>()->SphereCheck(Vec3(0), 2) : monster.Get<Slam>()->BoxCheck(Vec3(0), Vec3(2));
    // Checked at once, because a stun of one second is over after the wait below.
    CHECK(hero.IsStunned == it.isStunned);
    arena.Pass(1.1f);
    CHECK(hero.Hp() == it.hp);
    CHECK(hero.Position().x == Approx(it.x).epsilon(0.03));
  }
}

TEST_CASE("a skill's mark on the ground tells when its time is up, and goes") {
  MonsterArena arena;
  TeachSlam().aoeIndicatorPrefab = GetAsset<Node>("monsters/telegraph").Get<AOEIndicator>();
  int told = 0;
  Slam& slam = *arena.Spawn(soldier, Vec3(0)).Get<Slam>();
  Ref<AOEIndicator> mark =
      slam.InstantiateAOEIndicator({1, 0, 2}, AOEIndicatorType::CIRCLE, Vec3(3), 0.8f, [&] { ++told; });
  CHECK(mark->node->Position() == Vec3(1, 0, 2));
  CHECK(TimeUntil(arena, [&] { return !mark; }) == About(0.8));
  // Told exactly once, and not again when the mark is removed.
  CHECK(told == 1);
}

TEST_CASE("skills aim at the nearest hero who lives, and none starts once all have fallen") {
  TestSquad squad;
  squad.Enter({1, 2});
  TeachSlam();
  BaseMonster& monster = PlaceMonster(squad, soldier, {0, 0, 15});
  Slam& slam = *monster.Get<Slam>();
  // Ten metres from the monster, and so nearer than the other one.
  squad.Member(1).node->SetPosition({0, 0, 5});
  CHECK(slam.GetNearestHero() == &squad.Member(1));
  squad.Member(1).Dead();
  CHECK(slam.GetNearestHeroTransform() == squad.Member(0).node);
  squad.Member(0).Dead();
  CHECK(!slam.GetNearestHeroTransform());
  // With the battle set to run, it is the lack of a living hero that holds the attack back, and
  // not the state of the battle.
  squad.battle->battleState = BattleState::PLAYING;
  monster.Attack();
  CHECK((slam.uses == 0 && !monster.IsAttacking()));
}
