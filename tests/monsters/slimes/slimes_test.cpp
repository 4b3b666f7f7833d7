/*
 * Plays out fights with slimes in simulated time and checks counts, hit points, scales and
 * timings. Ordinary slimes meet single heroes in a MonsterArena, while the King and the giants
 * meet a squad of three in SlimeBossArena. A typical case wounds or kills a monster, lets time
 * pass and then looks at what stands on the field. The order of these steps matters, because
 * newborn children and the liquid King are immortal for a while, and a blow struck too early does
 * nothing. Bodies are reused as well, so several cases look at a second life for leftovers of the
 * first.
 */
#include "engine/scenes/lookup.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/projectiles/arrow_attack_box.h"
#include "game/core/sound/audio_player.h"
#include "game/monsters/animation/monster_cues.h"
#include "game/monsters/slimes/ice_slime_attack.h"
#include "game/monsters/slimes/magma_slime.h"
#include "game/monsters/slimes/poison_skills.h"
#include "game/monsters/slimes/slime_auras.h"
#include "game/monsters/slimes/slime_king.h"
#include "tests/core/sound/test_sounds.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

// Builds a new list at each call, so a loop over it can kill slimes without changing the list that
// it walks.
std::vector<BaseSlimeController*> LivingSlimes() {
  std::vector<BaseSlimeController*> slimes = FindAll<BaseSlimeController>(false);
  std::erase_if(slimes, [](BaseSlimeController* slime) { return slime->IsDead(); });
  return slimes;
}

template <class T>
size_t CountOf() {
  return FindAll<T>(false).size();
}

// The damage exceeds any hit points used here, but it goes through GetHit like any other blow, so
// an immortal monster survives it. The case of the liquid King relies on that.
void Fell(BaseMonster& monster) { monster.GetHit(1e9f, false, false, nullptr, false); }

/// A real squad that nothing kills and that strikes nobody, and a boss with the document of its template.
struct SlimeBossArena : TestSquad {
  Ref<EnemySpawner> spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
  Ref<BaseMonster> boss;

  // The hit points and damage of the heroes are set before Enter brings them in. The boss is
  // spawned before it is placed, initialised and given its override document, since each of these
  // steps needs the spawned body.
  SlimeBossArena(const std::string& kind, Vec3 place) {
    stats.hp = 1e6f, stats.dmg = 0;
    Enter({1, 2, 3});
    AllowError("Exception:");  // the arena's tables know no monsters
    boss = Await(spawner->SpawnEnemy("monsters/" + kind, true))->Get<BaseMonster>();
    // A copy, not a reference: Init gets its address, and whatever Init writes into the
    // controller's own config can't change the numbers it is reading.
    const CharacterStasConfig own = boss->characterStasController->generalConfig;
    boss->InitOnSpawn(place, LookRotation(-forward));
    boss->Init(false, 1, nullptr, nullptr, &BattleController::ListHeroesAll(), true, &own);
    boss->LoadOverrideConfig(GetAsset<TextAsset>("bosses/" + kind));
  }
  // Leaves the boss with the given share of its full hit points. With 1000 at full, 600 left and a
  // share of 0.2, the blow is 600 - 200 = 400. The share must lie below the present one, or the
  // damage turns negative. The wait comes first because an immortal boss would ignore the blow.
  void WoundTo(float share) {
    REQUIRE(Within(10, [&] { return !boss->isImmortal; }));
    boss->GetHit(boss->characterHeath->hp - share * boss->characterHeath->maxHp, false, false, nullptr, false);
  }
  // Returns as soon as the skill is in use, so the caller goes on at its beginning, not after its
  // end.
  bool Uses(const std::string& skillId) {
    return Within(25, [&] { return boss->GetSkillComponent(skillId)->IsInUse(); });
  }
  SlimeKing& King() { return *boss->Get<SlimeKing>(); }
};

}  // namespace

// One large slime gives two of normal size, and these give four minis. The factors apply to the
// base stats: 500 * 1.7 = 850 hit points and a range of 2 * 1.4 = 2.8.
TEST_CASE("a large slime ends as four minis, each life with the stats of its own size") {
  MonsterArena arena;
  BaseMonster& large = arena.Spawn("monsters/large_slime", Vec3(0));
  CHECK(large.characterHeath->hp == doctest::Approx(500 * 1.7));
  CHECK(large.characterHeath->maxHp == large.characterHeath->hp);
  CHECK(large.GetAttackRange() == doctest::Approx(2 * 1.4));
  Fell(large);
  for (const auto& [size, count] : {std::pair{SlimeSize::NORM, 2u}, {SlimeSize::MINI, 4u}}) {
    REQUIRE(arena.Within(1, [&] { return LivingSlimes().size() == count; }));
    for (BaseSlimeController* child : LivingSlimes()) CHECK(child->isImmortal);
    // Waits until the children can be hurt. Without it the blows below would be lost on immortal
    // slimes.
    arena.Pass(1.2f);
    for (BaseSlimeController* child : LivingSlimes()) {
      CHECK(child->size == size);
      CHECK(child->node->LocalScale().x == child->slimeSizeConfig->GetScale(size));
      CHECK(child->characterHeath->hp == doctest::Approx(150 * child->slimeSizeConfig->GetStasBuffParam(size)));
      Fell(*child);  // its own body may come back as its child, but not within this blow
      CHECK(child->IsDead());
    }
  }
  arena.Pass(1);
  // One large, two normal and four mini slimes make 1 + 2 + 4 = 7 kills, so each life counts, even
  // where a body is used twice.
  CHECK(arena.battle->KillCount() == 7);
  CHECK(arena.battle->listMonsters.empty());
}

TEST_CASE("no child comes into a stage that has ended") {
  MonsterArena arena;
  BaseMonster& slime = arena.Spawn("monsters/slime", Vec3(0));
  // The flag is raised before the blow here and after it in the other branch, so the end of the
  // stage has to be respected both at death and later, when the children are due.
  SUBCASE("before the death") { arena.battle->isNewEndGame = true, Fell(slime); }
  SUBCASE("after the burst") { Fell(slime), arena.battle->isNewEndGame = true; }
  CHECK(!arena.Within(3, [] { return !LivingSlimes().empty(); }));
  CHECK(!slime.node->IsActive());
}

TEST_CASE("a thrown slime lands as a puddle, and leaves the field clear without a kill") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -15});
  auto& thrower = *arena.Spawn("monsters/slime", Vec3(0)).Get<BaseSlimeController>();
  thrower.isManualControl = true;
  arena.Await(thrower.SpawnSlime("monsters/slime", hero.Position()));
  arena.battle->KillMonster(thrower);
  bool isClear = false;
  // Set after the thrower is gone, so a clear field reported during its removal would be missed.
  // The report has to come from the landing of the thrown slime, which still counts as a monster
  // while it flies.
  arena.battle->onClearMonsters = [&] { isClear = true; };
  REQUIRE(arena.Within(2, [&] { return isClear; }));
  CHECK(arena.battle->KillCount() == 0);
  SUBCASE("for ten seconds") {
    arena.Pass(10.2f);
    // The tolerance is relative, about 15 hit points around 500, so one loss of 50 too many or too
    // few fails.
    CHECK(hero.Hp() == doctest::Approx(1000 - 50 * 10).epsilon(0.03));
  }
  SUBCASE("or until the stage is won") {
    arena.battle->isNewEndGame = true;
    arena.Pass(0.5f);
    CHECK(hero.Hp() >= 990);
  }
  CHECK(CountOf<PoisonPuddle>() == 0);
}

// The hit points are compared at the first loss seen: exactly 10 are gone, so one hit has counted
// by then, not several icicles at once.
TEST_CASE("an ice slime dies in a ring of icicles that hurt as it did, and freeze") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -5});
  Fell(arena.Spawn("monsters/ice_slime", Vec3(0)));
  CHECK(CountOf<IceSlimeAttack>() == 5);
  for (auto* icicle : FindAll<IceSlimeAttack>(false)) icicle->SetDataIce(1, 1);
  REQUIRE(arena.Within(1, [&] { return hero.Hp() < 1000; }));
  CHECK(hero.Hp() == 990);
  CHECK(hero.IsStunned);
}

TEST_CASE("hits make an aura flare up for a second") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -1.2f});
  bool isIce = false;
  SUBCASE("magma burns and pushes") {}
  SUBCASE("ice slows") { isIce = true; }
  BaseMonster& slime = arena.Spawn(isIce ? "monsters/ice_slime" : "monsters/magma_slime", Vec3(0));
  slime.isManualControl = true;
  arena.Frame();
  Node& aura = *slime.node->GetInChildren<SlimeAura>(true)->node;
  // No particular hit has to light the aura, so up to 100 weak ones are tried, all within one
  // frame. If none did, the time measured below would be near zero instead of a second.
  for (int i = 0; i < 100 && !aura.IsActive(); ++i) slime.GetHit(1, false, false, nullptr, false);
  // Read after the aura is lit, so the comparison below covers what the hero loses while it burns.
  const float hp = hero.Hp();
  CHECK(TimeUntil(arena, [&] { return !aura.IsActive(); }) == About(1));
  CHECK(hero.characterStasController->GetSlowVal() == (isIce ? 0.5f : 1));
  CHECK(hero.Hp() == hp - (isIce ? 0 : 10));
  // The hero starts at -1.2, so getting beyond -3 takes a push. Ice has to leave him on the near
  // side.
  CHECK((hero.Position().z < -3) == !isIce);
}

TEST_CASE("a magma slime burns up and down its line, and its children beside it") {
  MonsterArena arena;
  auto& magma = *arena.Spawn("monsters/magma_slime", Vec3(0)).Get<MagmaSlime>();
  SUBCASE("a line that is none") {
    // The ends are 0.1 apart, too close to patrol between, so the slime has to stay where it was
    // spawned.
    magma.SetPointMove({3, 0, 0}, {3.1f, 0, 0});
    arena.Pass(1);
    CHECK(IsNear(magma.Position(), Vec3(0)));
  }
  SUBCASE("a line into the sea") {
    // The far end at 24 need not be reached. The slime only has to pass 18 and then turn back
    // towards 12 instead of pushing on against the shore.
    magma.SetPointMove({24, 0, 0}, {12, 0, 0});
    CHECK(arena.Within(10, [&] { return magma.Position().x > 18; }));
    CHECK(arena.Within(5, [&] { return magma.Position().x < 13; }));
  }
  SUBCASE("a plain one") {
    magma.SetPointMove({-4, 0, 0}, {4, 0, 0});
    for (const float end : {-4.0f, 4.0f, -4.0f})
      CHECK(arena.Within(3, [&] { return IsNear(magma.Position(), {end, 0, 0}, 0.3f); }));
    CHECK(CountOf<AreaAttackDmg>() == 4);
    Fell(magma);
    arena.Pass(3);
    const std::vector<MagmaSlime*> children = FindAll<MagmaSlime>(false);
    REQUIRE(children.size() == 2);
    CHECK(children[0]->direction == -children[1]->direction);
    // The product is negative when the two lines lie on opposite sides of the parent's line at z =
    // 0, for example 1 and -1.
    CHECK(children[0]->startPos.z * children[1]->startPos.z < 0);
    for (MagmaSlime* child : children) Fell(*child);
    arena.Pass(0.5f);
    CHECK(arena.battle->listMonsters.empty());
  }
}

TEST_CASE("a poison slime poisons with its spit, and leaves a cloud of its size in every life") {
  MonsterArena arena;
  BaseMonster& slime = arena.Spawn("monsters/poison_slime", Vec3(0));
  SUBCASE("spit") {
    TestUnit& hero = arena.Hero({0, 0, -1.8f});
    REQUIRE(arena.Within(5, [&] { return hero.Hp() < 1000; }));
    // Taken out of its own hands after the first spit, so no second one adds to the count. The
    // loss is 10 for the hit and three times 2 for the poison, which leaves 984.
    slime.isManualControl = true;
    arena.Pass(3.2f);
    CHECK(hero.Hp() == doctest::Approx(1000 - 10 - 3 * 2));
  }
  SUBCASE("clouds") {
    Fell(slime);
    CHECK(FindAll<SlimePoisonCloud>(false).at(0)->node->LocalScale().x == 0.75f);
    arena.Pass(4.5f);
    // The body that died is alive again as one of its own children, so it is among the slimes
    // felled next and has to leave a cloud of the smaller size.
    REQUIRE(!slime.IsDead());
    for (BaseSlimeController* child : LivingSlimes()) Fell(*child);
    REQUIRE(CountOf<SlimePoisonCloud>() == 2);
    CHECK(FindAll<SlimePoisonCloud>(false).at(0)->node->LocalScale().x == 0.5f);
  }
}

TEST_CASE("a steel slime charges, stomps as far in every life, and never splits") {
  MonsterArena arena;
  TestUnit& hero = arena.Hero({0, 0, -5});
  BaseMonster& steel = arena.Spawn("monsters/large_steel_slime", Vec3(0));
  BaseSimpleMonsterSkill& stomp = *steel.GetSkillComponent("Stomp");
  // Remembered from the first life. The second Init below must not scale the range once more on
  // top of the scaled value.
  const float range = stomp.skillData->rangeAttack;
  REQUIRE(arena.Within(3, [&] { return steel.GetSkillComponent("Charge")->IsInUse(); }));
  CHECK(arena.Within(2, [&] { return hero.Hp() < 1000; }));
  REQUIRE(arena.Within(10, [&] { return stomp.IsInUse(); }));
  // Read once the stomp has begun, so the damage of the charge before it doesn't end the timing
  // below.
  const float hp = hero.Hp();
  CHECK(CountOf<AOEIndicator>() == 1);
  CHECK(TimeUntil(arena, [&] { return hero.Hp() < hp; }) == About(1.1));

  arena.NextLife(steel, Vec3(0));
  steel.Init(false, 1, nullptr, nullptr, nullptr, true, &arena.monsterStats);
  CHECK(stomp.skillData->rangeAttack == range);
  CHECK(LivingSlimes().size() == 1);
}

TEST_CASE("the Slime King hops three times, and fifteen slimes land as puddles") {
  SlimeBossArena arena("slime_king", {0, 0, 2.5f});
  REQUIRE(arena.Uses("Hop"));
  int blows = 0;
  // Counts only hits above four times the King's base damage, so weaker ones, such as those of the
  // puddles, aren't taken for a landing.
  const float heavy = 4 * arena.boss->characterStasController->generalConfig.dmg;
  arena.Member(0).characterHeath->onPlayerGetHit.Add([&](IDamageable*, bool, float dmg) { blows += dmg > heavy; });
  arena.Pass(4.5f);
  CHECK(blows == 3);
  CHECK(CountOf<PoisonPuddle>() == 15);
  // The King alone is left on the list: the fifteen slimes he threw have turned into puddles and
  // no longer count as monsters.
  CHECK(arena.battle->listMonsters.size() == 1);
}

TEST_CASE("the Slime King shoots at each hero before he does anything else, and a stun stops him") {
  SlimeBossArena arena("slime_king", {0, 0, 5});
  // Makes Hop due after a second, while the shots are still going on, so the check that it isn't
  // used means something. One shot is seen here and two more in the loop, one for each of the
  // three heroes.
  arena.boss->GetSkillComponent("Hop")->cooldownCounter = 1;
  const auto shots = [] { return CountOf<ArrowAttackBox>(); };
  REQUIRE(arena.Within(3, [&] { return shots() == 1; }));
  SUBCASE("left alone") {
    for (int i = 0; i < 2; ++i) {
      REQUIRE(arena.Within(1, [&] { return shots() == 0; }));
      REQUIRE(arena.Within(2, [&] { return shots() == 1; }));
      CHECK(!arena.boss->GetSkillComponent("Hop")->IsInUse());
    }
  }
  SUBCASE("stunned") {
    REQUIRE(arena.Within(1, [&] { return shots() == 0; }));
    arena.boss->Stun(2);
    CHECK(!arena.Within(2, [&] { return shots() == 1; }));
  }
}

TEST_CASE("a King who dies of his own blow leaves no mark for the next") {
  SlimeBossArena arena("slime_king", {0, 0, 2.5f});
  REQUIRE(arena.Uses("Hop"));
  // Kills the King from inside the handling of his own hit, while his attack is still running. The
  // indicator on the ground has to vanish all the same, well before his burst would be due.
  arena.Member(0).characterHeath->onPlayerGetHit.Add([&](IDamageable*, bool, float) { Fell(*arena.boss); });
  REQUIRE(arena.Within(3, [&] { return arena.boss->IsDead(); }));
  arena.Pass(0.1f);
  CHECK((CountOf<AOEIndicator>() == 0 && LivingSlimes().empty()));
}

TEST_CASE("nothing harms the liquid King; he gets his stats back, and no life begins liquid") {
  SlimeBossArena arena("slime_king", {0, 0, 5});
  // A reference to the live config, while speed and range below are copies from before the change.
  // Comparing them afterwards shows whether the stats were restored.
  const CharacterStasConfig& stats = arena.boss->characterStasController->generalConfig;
  const float speed = stats.spd, range = stats.range;
  arena.WoundTo(0.6f);
  REQUIRE(arena.Uses("Liquid"));
  const float hp = arena.boss->characterHeath->hp;
  Fell(*arena.boss);
  CHECK(arena.boss->characterHeath->hp == hp);
  CHECK(!arena.boss->monsterSkillManager->GetSkillReady());
  SUBCASE("left alone") {
    CHECK(TimeUntil(arena, [&] { return !arena.boss->isImmortal; }) == About(4));
    CHECK(stats.spd == speed);
    CHECK(stats.range == range);
    CHECK(arena.Uses("Hop"));
  }
  SUBCASE("swept away") {
    arena.boss->CallEndGame();
    REQUIRE(arena.Within(3, [&] { return !arena.boss->node->IsActive(); }));
    // The spawner has to hand out the very same body again, or the check of the state would say
    // nothing about leftovers.
    REQUIRE(arena.Await(arena.spawner->SpawnEnemy("monsters/slime_king", true)) == arena.boss->node);
    CHECK(arena.King().SlimeState() == SlimeKing::KingState::NORMAl);
  }
}

TEST_CASE("a second after his death the King bursts into four large slimes, unless the stage has ended") {
  SlimeBossArena arena("slime_king", {0, 0, 3});
  Fell(*arena.boss);
  const float hp = arena.Member(0).characterHeath->hp;
  // Stops just short of the second, then 0.4 s more carry it to 1.3 s, so the burst has to fall
  // between the two looks. Heroes are hurt exactly when the stage goes on.
  arena.Pass(0.9f);
  CHECK(LivingSlimes().empty());
  bool hasEnded = false;
  SUBCASE("it goes on") {}
  SUBCASE("it ends") { hasEnded = arena.battle->isNewEndGame = true; }
  arena.Pass(0.4f);
  CHECK((arena.Member(0).characterHeath->hp == hp) == hasEnded);
  CHECK(LivingSlimes().size() == (hasEnded ? 0 : 4));
  for (BaseSlimeController* heir : LivingSlimes()) CHECK(heir->size == SlimeSize::ELITE);
}

TEST_CASE("each giant learns a skill at each threshold") {
  for (const auto& [kind, second, third] : {std::tuple{"giant_poison_slime", "Summon", "Horde"},
                                            {"giant_ice_slime", "Lance", "Volleys"},
                                            {"giant_steel_slime", "Charge", "Stomp"}}) {
    const std::string name = kind;
    CAPTURE(name);
    SlimeBossArena arena(name, {0, 0, 9});
    // Both shares are taken in order, from 0.6 down to 0.2, since a wound can only lower the hit
    // points. The second skill has to be seen in use before the third is unlocked.
    arena.WoundTo(0.6f);
    CHECK(arena.Uses(second));
    arena.WoundTo(0.2f);
    CHECK(arena.Uses(third));
    CHECK(arena.Within(12, [&] { return !arena.boss->IsBusy(); }));
  }
}

TEST_CASE("the voices of slimes are among the sounds of a battle") {
  TestSounds game;
  game.sounds->LoadBattleSfx();
  game.Frame(3);
  for (const std::string kind : {"plain", "ice", "poison", "magma", "steel", "king"})
    for (const auto& [name, cue] : GetAsset<MonsterCueSet>("monsters/slimes/" + kind + "_cues").cues) {
      // A cue may have no sound of its own. Every other name has to start a playing sound, so one
      // missing from the loaded battle set fails here.
      if (cue.sound.empty()) continue;
      CAPTURE(cue.sound);
      CHECK(AudioPlayer::IsPlaying(game.sounds->PlaySingleSound(cue.sound)));
      game.Pass(0.2f);
    }
}
