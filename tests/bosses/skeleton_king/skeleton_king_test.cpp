/*
 * Puts the Skeleton King through his skills, phases, guard, throne and death in a small arena of
 * heroes, and checks health, positions and states after simulated time. KingArena builds the
 * scene: Use starts one chosen skill under manual control, Pass, Within and Finish let time run,
 * and Wounds and Hit measure what either side has lost. Tests of his own will call
 * ForceFollowHeroes. Where a test runs through several cases, the arena is built inside the loop,
 * so that no case inherits health, cooldowns or minions.
 */
#include "game/bosses/skeleton_king/skeleton_king_boss_controller.h"
#include "game/bosses/skeleton_king/skeleton_king_summon.h"
#include "game/bosses/skeleton_king/skeleton_king_sword_guard.h"
#include "game/bosses/skeleton_king/soul_line_controller.h"
#include "game/buildings/garrisons/throne.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/monster_states.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;

namespace {

constexpr const char *plainKing = "monsters/skeleton_king", *crownedKing = "monsters/skeleton_king_crowned";

/// Heroes who do no harm stand in the middle, and the King 4 m before them. His blows take 100 at rate 1.
struct KingArena : TestSquad {
  Ref<SkeletonKingBossController> king;

  // The spawner is copied in before anyone is placed, the heroes' damage is set to 0 so that they
  // can't blur what Hit measures, and the closing frame lets the King start up before a test
  // touches him.
  explicit KingArena(const char* key = plainKing, std::initializer_list<int> team = {1}) {
    Copy(GetAsset<Node>("monsters/enemy_spawner"));
    Enter(team);
    for (const auto& hero : factory->ListHeroes()) hero->characterStasController->generalConfig.dmg = 0;
    king = PlaceMonster(*this, key, {0, 0, 4}).Get<SkeletonKingBossController>();
    Frame();
  }
  /// He does only what he is told.
  BaseSimpleMonsterSkill& Use(const char* id, const char* params = nullptr) {
    king->isManualControl = true;
    BaseSimpleMonsterSkill& skill = *king->GetSkillComponent(id);
    if (params) skill.Configure(ParseJson(params));
    skill.UseSkill();
    return skill;
  }
  bool Uses(const char* id) const { return king->GetSkillComponent(id)->IsInUse(); }
  void Finish() {
    REQUIRE(Within(10, [this] { return !king->IsBusy(); }));
  }
  void Pass(float seconds) {
    // The condition never holds, so Within runs the whole time and its result means nothing here.
    Within(seconds, [] { return false; });
  }
  float Wounds(int hero = 0) { return Member(hero).characterHeath->maxHp - Member(hero).characterHeath->hp; }
  // Gives the health he really lost, so shields and immortality show as a smaller number: 100
  // dealt under a half shield gives 50.
  float Hit(float damage) {
    const float before = king->characterHeath->hp;
    king->TakeDamage(damage, true, false, nullptr);
    return before - king->characterHeath->hp;
  }
};

}  // namespace

TEST_CASE("the King's heavy blows hit who stays on their mark, and miss who steps aside") {
  for (const char* id : {"HeavyStrike", "FastHeavyStrike", "WingSlash", "ChargeAttack", "JumpAttack"})
    for (bool stepsAside : {false, true}) {
      CAPTURE(std::string(id));
      CAPTURE(stepsAside);
      KingArena arena(crownedKing);
      arena.Use(id, R"({"rateDmg": 1.3})");
      CHECK(Find<AOEIndicator>());
      arena.Pass(0.3f);  // to see it
      // The hero walks only now, with the mark already on the ground, so a blow that followed its
      // target would still hit and fail the check.
      if (stepsAside) arena.Steer({1, 0});
      arena.Finish();
      CHECK(arena.Wounds() == doctest::Approx(stepsAside ? 0 : 130));
      CHECK((!arena.king->isImmortal && arena.king->characterMovementController->IsControllerEnabled()));
    }
}

TEST_CASE("whichever skill is cut short by the script or by death, it leaves nothing behind") {
  for (const char* id : {"NormalAttack", "HeavyStrike", "FastHeavyStrike", "WingSlash", "ChargeAttack", "JumpAttack",
                         "Summon", "HauntedAura", "SoulSiphon"})
    for (float after : {0.3f, 1.25f}) {
      CAPTURE(std::string(id));
      CAPTURE(after);
      KingArena arena(crownedKing);
      arena.Use(id);
      arena.Pass(after);
      // The cut at 0.3 s is a death, the one at 1.25 s a cancel, which makes 18 arenas for the
      // nine skills.
      const bool dies = after < 1;
      dies ? arena.king->ChangeToDead(DeathType::Normal) : arena.king->CancelAllSkills();
      // Taken after the cut: harm done before it is allowed, harm that comes in the next 1.4 s is
      // not.
      const float wounds = arena.Wounds();
      CHECK((!Find<AOEIndicator>() && !Find<SoulLineController>()));
      arena.Pass(1.4f);
      // A Summon that was cut must not deliver later: the list holds the King alone, or nobody
      // once he is dead.
      CHECK(arena.battle->listMonsters.size() == (dies ? 0 : 1));
      if (std::string(id) != "WingSlash") CHECK(arena.Wounds() == wounds);  // its blade has left
      if (dies) continue;
      CHECK((!arena.king->IsBusy() && !arena.king->isImmortal && arena.king->Position().y < 0.1f));
      CHECK(arena.king->characterMovementController->IsControllerEnabled());
    }
}

TEST_CASE("the King opens with his summon, leaps at his first change, and fades when he has fallen") {
  KingArena arena;
  arena.king->ForceFollowHeroes();
  CHECK(arena.Within(3, [&] { return arena.Uses("Summon"); }));
  arena.Hit(400);
  // The blow itself must not start the leap; no frame has passed yet, and it has to follow within
  // 2 s.
  CHECK(!arena.Uses("JumpAttack"));
  CHECK(arena.Within(2, [&] { return arena.Uses("JumpAttack"); }));
  CHECK(arena.Hit(100) == 0);
  CHECK(arena.Within(3, [&] { return arena.Member(0).IsStunned; }));
  arena.Pass(0.6f);
  CHECK(glm::distance(arena.Member(0).Position(), arena.king->Position()) > 3);
  arena.Hit(5000);
  CHECK(arena.Within(2, [&] { return FigureOf(*arena.king).opacity < 0.5f; }));
}

TEST_CASE("the crowned King steps back before he summons") {
  KingArena arena(crownedKing);
  arena.Use("Summon", R"({"unitsSpawnId": "49", "numSummon": 3})");
  REQUIRE(arena.Within(1, [&] { return arena.Uses("Summon"); }));
  // He starts 4 m from the middle and must stand at 6 when the summon first counts as in use, so 2
  // m back. The epsilon allows about 0.35 m, 0.05 × (1 + 6).
  CHECK(glm::length(arena.king->Position()) == doctest::Approx(6).epsilon(0.05));
  arena.Finish();
  CHECK(arena.battle->listMonsters.size() == 4);
}

TEST_CASE("a combo goes on only with a skill of the chain") {
  for (bool isInChain : {false, true}) {
    KingArena arena;
    // A skill named in listSkill follows only if the manager holds it as well. With it the blows
    // add up to 200 + 130 = 330; without it the first one's 200 is all.
    if (isInChain) arena.king->monsterSkillManager->AddSkill(arena.king->GetSkillComponent("FastHeavyStrike"));
    arena.Use("HeavyStrike", R"({"rateDmg": 2, "canCombo": true, "listSkill": "FastHeavyStrike"})");
    arena.Finish();
    CHECK(arena.Wounds() == doctest::Approx(isInChain ? 330 : 200));
  }
}

TEST_CASE("a charge at the shore ends on the ground, and turns into a wing slash") {
  KingArena arena;
  arena.squad->SetStartPos({0, 0, -18});
  arena.king->node->SetPosition({0, 0, -15});
  arena.Use("ChargeAttack");
  CHECK(arena.Within(3, [&] { return arena.Uses("WingSlash"); }));
  CHECK((arena.king->Position().z < -18 && arena.king->Position().z > -20));
}

TEST_CASE("the guard softens hits once a phase has unlocked it, and the third is answered") {
  KingArena arena;
  arena.king->isManualControl = true;
  arena.king->node->SetPosition({0, 0, 15});
  SkeletonKingSwordGuard& guard = *arena.king->GetSkeletonKingSwordGuard();
  guard.rateBlock = 1;
  guard.UnLock();
  arena.Pass(1.1f);
  // Unlocked but not yet configured, the guard lets the whole blow through; after Configure, even
  // with an empty document, 10 costs 3.
  CHECK(arena.Hit(10) == 10);
  guard.Configure(ParseJson("{}"));
  // Each round strikes twice and then waits up to a second for an answer. The fourth shows that
  // HeavyStrike answers the third round and not those after it.
  for (int i = 1; i <= 4; ++i) {
    CHECK((arena.Hit(10) == doctest::Approx(3) && arena.Hit(10) == doctest::Approx(3)));
    CHECK(arena.Within(1, [&] { return arena.Uses("HeavyStrike"); }) == (i == 3));
    arena.Finish();
  }
}

TEST_CASE("the siphon feeds him until its time is up or his target has fled") {
  KingArena arena(crownedKing, {1, 2});
  arena.king->ForceFollowHeroes();
  arena.king->Get<MonsterPhaseStateMachine>()->isBlockChangeState = true;
  arena.king->characterHeath->hp = 100;
  SUBCASE("one") {
    arena.Use("SoulSiphon", R"({"numTarget": 1, "percentHP": 0.05})");
    arena.Finish();
    // The sum is taken because either hero may be the target. What they lose is what he gains: 100
    // + 250 = 350.
    CHECK(arena.Wounds(0) + arena.Wounds(1) == doctest::Approx(250));
    CHECK(arena.king->characterHeath->hp == doctest::Approx(350));
  }
  SUBCASE("all, who flee") {
    arena.Use("SoulSiphon", R"({"percentHP": 0.05})");
    REQUIRE(arena.Within(2, [] { return FindAll<SoulLineController>().size() == 2; }));
    arena.Steer({0, -1});
    CHECK(arena.Within(2, [] { return !Find<SoulLineController>(); }));
    arena.Finish();
    CHECK((arena.Wounds(0) > 0 && arena.Wounds(0) <= 100 && arena.Wounds(1) == arena.Wounds(0)));
  }
}

TEST_CASE("the aura shields him and his minions, and cools down only afterwards") {
  KingArena arena;
  BaseMonster& minion = PlaceMonster(arena, soldier, {5, 0, 8});
  minion.isManualControl = true;
  BaseSimpleMonsterSkill& aura =
      arena.Use("HauntedAura", R"({"cooldown": 1, "timeBuff": 3, "reduceDmgAmount": 0.5, "buffSpeedAmount": 0.2})");
  arena.Frame(), arena.Frame();
  minion.TakeDamage(100, true, false, nullptr);
  CHECK((arena.Hit(100) == 50 && minion.characterHeath->hp == doctest::Approx(920)));
  // 3 s of aura and then 1 s of cooldown make 4; a cooldown that ran alongside the aura would be
  // over with it, at 3.
  CHECK(TimeUntil(arena, [&] { return aura.IsSkillReady(); }) == About(4));
  CHECK(arena.Hit(100) == 100);
}

TEST_CASE("on his throne the King neither acts nor cools down until he is woken") {
  KingArena arena;
  Destroy(arena.king->node);
  Node& seat = *NewNode("Throne");
  seat.SetPosition({0, 0, 5});
  auto* throne = seat.Add<Throne>();
  // The level must be set before the King is copied in under the seat, as he takes it over from
  // his throne.
  throne->level = 3;
  arena.king = Copy(GetAsset<Node>(plainKing), &seat)->Get<SkeletonKingBossController>();
  arena.Pass(3);
  CHECK((arena.king->isSleeping && arena.king->level == 3 && !arena.king->IsBusy()));
  CHECK(arena.king->GetSkillComponent("HeavyStrike")->cooldownCounter == 5);
  arena.king->WakeUpAttack();
  CHECK(arena.Within(4, [&] { return !arena.king->isSleeping; }));
  CHECK(arena.Wounds() > 0);
}

TEST_CASE("past the first battle's script he only guards, until he dies") {
  KingArena arena;
  SkeletonKingBossController& king = *arena.king;
  king.ChangToIdleState();
  king.isManualControl = true;
  king.characterHeath->SetPassTut();
  king.ForceActiveShieldBlockInTut();
  king.ForceFollowHeroes();
  // 2000 × 0.3 = 600, the same share that the guard lets through at smaller blows.
  CHECK(arena.Hit(2000) == doctest::Approx(600));
  CHECK(
      (king.CurrentState() == king.idleState.Get() && king.Get<MonsterPhaseStateMachine>()->CurrentPhaseIndex() == 0));
  arena.Hit(2000);
  CHECK(king.IsDead());
}

TEST_CASE("a King with a damaged document fights to his end") {
  for (int seed = 0; seed < FewOrMany(40, 2500); ++seed) {
    CAPTURE(seed);
    KingArena arena;
    arena.battle->listMonsters.clear();
    Destroy(arena.king->node);
    for (const char* expected :
         {"keeps the document it had", "not found on monster", "is left out", "No minion has the id"})
      AllowError(expected);
    // The seed's remainders combine: by 2 it picks the King, seed / 2 % 4 picks the kind of harm,
    // and by 3 it decides whether the text itself is damaged or a harmed tree is written out
    // again. Any 24 seeds in a row bring all 24 mixes, so 40 are enough.
    const bool isCrowned = seed % 2;
    const std::string& whole =
        GetAsset<TextAsset>(isCrowned ? "bosses/skeleton_king_crowned" : "bosses/skeleton_king").text;
    Damager damager(seed);
    Value harmed = ParseJson(whole);  // only once, so that many get past the reader
    damager.Do(Damager::Harm(seed / 2 % 4), harmed);
    // A Ref, because he may be destroyed while the time runs; hence the null checks below.
    const Ref<BaseMonster> king = &PlaceMonster(arena, isCrowned ? crownedKing : plainKing, forward * 3.0f);
    king->LoadOverrideConfig(*TextAsset::From(seed % 3 ? ToJson(harmed) : damager.To(whole)));
    king->ForceFollowHeroes();
    for (int phase = 0; phase < 3 && king && !king->IsDead(); ++phase) {
      king->Get<MonsterPhaseStateMachine>()->ChangeToPhase(phase);
      king->monsterSkillManager->AllSkillReady();
      for (const auto& hero : arena.factory->ListHeroes()) hero->isImmortal = true;
      arena.Pass(3);
    }
    CHECK((!king || king->characterHeath->hp >= 0));
    // The loop runs over a copy, since dying takes a monster off the list.
    for (const Ref<BaseMonster>& monster : std::vector(arena.battle->listMonsters))
      if (monster) monster->ChangeToDead(DeathType::Critical);
    CHECK(arena.battle->listMonsters.empty());
  }
}
