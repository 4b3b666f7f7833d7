/*
 * Puts the bosses of one table, and a few chosen skills, through what could leave them in a bad
 * state: death at set moments, blows thrown back, status effects, the fall of the last hero,
 * damaged documents and a scene without a battle. Most cases build a BossArena, start a skill with
 * Use, let time pass and then look at what is left. The first case keeps one arena for all skills
 * of a boss, because it needs the same pooled object to live again and again.
 */
#include "engine/figures/figure.h"
#include "game/buildings/base_building.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/monsters/phases/monster_phase_state_machine.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "tests/bosses/boss_arena.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/few_or_many.h"

using namespace Varnholt;

// Pairs the key of a boss with ids of its skills. Use dereferences what it finds for an id, so
// each id must exist on that boss. The part of the key after the slash also names the boss's
// document under "bosses/", so a new entry needs one there as well.
static const std::pair<const char*, std::vector<const char*>> bosses[] = {
    {"monsters/chopping_bone_boss", {"ShieldBlock", "Summon", "BoneLeap", "ChargeAttack"}},
    {"monsters/sand_blader_boss", {"ShieldBoomerang", "SandStrike", "ShieldCharge", "ShieldBlock"}},
    {"monsters/sand_blader_mega", {"ShieldBoomerang", "Summon"}},
    {"monsters/rhino_boss", {"NormalAttack", "HoofStomp", "EarthQuake", "ChargeAttack"}},
    {"monsters/dancing_bone_boss", {"Summon", "PowerStrike", "Dance", "Runs"}},
    {"monsters/griffin", {"KineticWall", "PlasmaField", "Thunderstorm", "ThunderWings", "WingsOfFreedom", "AirAttack"}},
    {"monsters/sandworm_boss", {"NormalAttack", "WormStep", "Gobble", "WormRay"}},
    {"monsters/assassin_boss", {"SmokeBomb", "Summon", "GrimTooth", "InvisibleStrike", "ShurikenHell"}},
    {"monsters/shaman_boss", {"HandOfDesert", "SandTornado", "SandIllusion"}},
    {"monsters/shaman_mega", {"AimedShot", "Summon"}},
    {"monsters/lich_boss", {"Summon", "Wave", "Beams"}},
    {"monsters/harpy_boss", {"NormalAttack", "DustTornado", "FeatherRain"}},
    {"monsters/kabone", {"NormalAttack", "Summon", "KaBoom", "RollingBombs", "ShowTime"}},
    {"monsters/cross_bone_boss", {"ExecutorAttack", "BowDash", "RainArrow", "ExecutorSummon"}},
};

TEST_CASE("killed at any moment, a boss leaves nothing behind, and its next life fights like the first") {
  for (const auto& [key, skills] : bosses) {
    BossArena arena(key, 5);
    // The hero has to last through four rounds for each skill, since the arena isn't built anew
    // between them.
    arena.Member(0).isImmortal = true;
    for (const char* skill : skills)
      for (const float moment : {0.4f, 1.3f, 2.2f, 3.5f}) {
        CAPTURE(std::string(key));
        CAPTURE(std::string(skill));
        CAPTURE(moment);
        arena.Use(skill);
        arena.Pass(moment);
        // The loop goes over a copy, because a monster that ends leaves listMonsters, which would
        // upset a loop over the list itself.
        for (const Ref<BaseMonster>& monster : std::vector(arena.battle->listMonsters))
          monster->CallEndGame();  // chopping bones would get up
        arena.Frame();
        CHECK((!Find<AOEIndicator>() && !Find<BoomerangController>()));
        // Gives the dead boss time to go back to its pool, so that Bring gets him out again.
        arena.Pass(3);
        CHECK(FindAll<AttackBox>(false).empty());
        const Ref<BaseMonster> last = arena.boss;
        arena.Bring(key, {0, 0, 5});
        // With another object, the checks below would say nothing about what the last life left
        // behind.
        REQUIRE(arena.boss == last);
        arena.Frame();
        CHECK((!arena.boss->IsBusy() && !arena.boss->isImmortal && arena.boss->CanBeTargeted()));
      }
    // Up to here the boss did only what it was told. Now it chooses its own skills against a hero
    // who can be hurt, and a wound within 8 seconds shows that its thinking has survived all those
    // deaths.
    arena.boss->isManualControl = arena.Member(0).isImmortal = false;
    arena.boss->ForceFollowHeroes();
    CHECK(arena.Within(8, [&] { return arena.Wounds() > 0; }));
  }
}

// The hero is kept stunned, so that the boss can die only of what its own blow throws back.
TEST_CASE("a boss who dies of his own blow, thrown back by gear, lies down and does nothing more") {
  for (const auto& [key, skill] : {std::pair{"monsters/dancing_bone_boss", "PowerStrike"},
                                   {"monsters/chopping_bone_boss", "BoneLeap"},
                                   {"monsters/chopping_bone_boss", "ShieldBlock"}}) {
    CAPTURE(std::string(skill));
    BossArena arena(key, 3);
    BaseMonster& boss = *arena.boss;
    BaseHeroController& hero = arena.Member(0);
    // The arena has set the damage of its heroes to 0, which is undone here for the one who throws
    // blows back.
    hero.characterStasController->generalConfig.dmg = 1e9f;
    hero.SetDataReflectDamage(nullptr, 1, 1, 1, 60);
    hero.EnableReflectDamage(60);
    arena.Use(skill, R"({"isJumpAttack": true})");
    // The condition also does work: each time it is asked, it stuns the hero anew and puts him 2
    // in front of the boss, so that he stays in reach however the boss leaps or turns.
    REQUIRE(arena.Within(12, [&] {
      hero.IsStunned = true;  // he never strikes, and stands where the next blow lands
      hero.node->SetPosition(Flat(boss.Position() + boss.node->Forward() * 2.0f));
      return boss.IsDead();
    }));
    // Searches 3 seconds for a moment at which the boss is still active but shows another clip
    // than "Die", and expects to find none. A boss that has already gone back to its pool passes,
    // too.
    CHECK(!arena.Within(3, [&] { return boss.node->IsActive() && FigureOf(boss).CurrentClip() != "Die"; }));
  }
}

TEST_CASE("a boss keeps its own colours, slowed, poisoned and frozen") {
  for (const auto& [key, skills] : bosses) {
    CAPTURE(std::string(key));
    BossArena arena(key);
    // The table also holds monsters of other types, for which this rule isn't checked.
    if (arena.boss->GetMonsterType() != MonsterType::Boss) continue;
    // All three effects are laid on at once and still last when the figures are read a frame
    // later, so a colour from any one of them would show.
    arena.boss->SlowDown(nullptr, 0.5f, 9);
    arena.boss->characterVisual->GetPoisoned(9);
    arena.boss->freezeComponent->Freeze(9);
    arena.Frame();
    for (const Ref<Figure>& figure : arena.boss->characterVisual->Renderers())
      CHECK((figure->frozen == 0 && figure->poisoned == 0 && figure->tint == Color()));
  }
}

// Every round needs an arena of its own, because its only hero dies in it.
TEST_CASE("a boss ends its skill when the last hero falls in the middle of it") {
  for (const auto& [key, skills] : bosses)
    for (const char* skill : skills)
      for (const float moment : {0.2f, 1.4f, 3.0f}) {
        CAPTURE(std::string(key));
        CAPTURE(std::string(skill));
        CAPTURE(moment);
        BossArena arena(key, 5);
        arena.Use(skill);
        arena.Pass(moment);
        arena.Member(0).Dead();
        arena.Finish();
        // A skill may make its boss immortal or switch off its movement controller for a while.
        // When it is broken off for want of a target, it has to give both back, or the boss would
        // stay invulnerable or stuck.
        CHECK((!arena.boss->isImmortal && arena.boss->characterMovementController->IsControllerEnabled()));
      }
}

TEST_CASE("what a squad defends may fall to any blow of a boss") {
  for (const auto& [key, skills] : bosses) {
    // Counts over all skills of a boss. A skill that fells no crystal is fine as long as another
    // one does.
    int fallen = 0;
    for (const char* skill : skills) {
      CAPTURE(std::string(key));
      CAPTURE(std::string(skill));
      BossArena arena(key, 4);
      arena.Member(0).isImmortal = true;
      std::vector<Ref<BaseBuilding>> defended;
      for (Vec3 place : {Vec3(0, 0, 1.5f), Vec3(-2, 0, 2), Vec3(2, 0, 2), Vec3(-2, 0, 5), Vec3(2, 0, 5)}) {
        auto* crystal = Copy(GetAsset<Node>("buildings/defence_crystal"), place, Quat(1, 0, 0, 0))->Get<BaseBuilding>();
        crystal->node->tag = "Player";
        crystal->node->SetLayer("Player");
        // With a health of 1, any blow that counts at all fells the crystal.
        crystal->ApplyBuildingStats({.health = 1, .canBeDamaged = true});
        defended.emplace_back(crystal);
      }
      arena.Use(skill, R"({"rateDmg": 1})");
      arena.Pass(8);
      // A Ref to a destroyed object tests as false, so this counts the crystals that are gone. Raw
      // pointers would dangle here.
      fallen += std::ranges::count_if(defended, [](const auto& one) { return !one; });
    }
    CHECK(fallen > 0);
  }
}

TEST_CASE("a boss with a damaged document fights to its end") {
  for (const char* expected :
       {"keeps the document it had", "not found on monster", "is left out", "No minion has the id"})
    AllowError(expected);
  constexpr int count = std::size(bosses);
  // The seed picks the boss by its remainder and the kind of harm by whole rounds through the
  // table. With 14 bosses, seed 15 gives the second boss (15 % 14 = 1) and harm 1 (15 / 14 = 1).
  for (int seed = 0; seed < FewOrMany(40, 2500); ++seed) {
    CAPTURE(seed);
    const std::string key = bosses[seed % count].first;
    BossArena arena(key.c_str(), 4);
    const std::string& whole = GetAsset<TextAsset>("bosses/" + key.substr(key.find('/') + 1)).text;
    Damager damager(seed);
    Value harmed = ParseJson(whole);  // only once, so that many get past the reader
    damager.Do(Damager::Harm(seed / count % 4), harmed);
    BaseMonster& boss = *arena.boss;
    // Every fourth seed damages the raw text, which may no longer be readable as JSON. The others
    // write out the harmed tree, which is still well formed but has wrong contents. Seed 15 takes
    // the tree (15 % 4 = 3), seed 16 the text.
    boss.LoadOverrideConfig(*TextAsset::From(seed % 4 ? ToJson(harmed) : damager.To(whole)));
    boss.isManualControl = false;
    boss.ForceFollowHeroes();
    for (int phase = 0; phase < 3 && !boss.IsDead(); ++phase) {
      // Phases are forced and cooldowns cleared, so that 4 seconds in each are enough to reach
      // skills which an ordinary fight would come to much later.
      boss.Get<MonsterPhaseStateMachine>()->ChangeToPhase(phase);
      boss.monsterSkillManager->AllSkillReady();
      arena.Member(0).isImmortal = true;
      arena.Pass(4);
    }
    CHECK(boss.characterHeath->hp >= 0);
    for (const Ref<BaseMonster>& monster : std::vector(arena.battle->listMonsters))
      monster->CallEndGame();  // chopping bones would get up
    CHECK(arena.battle->listMonsters.empty());
  }
}

// Only a TestLoop runs here, without the arena. There is nothing to check afterwards: each boss
// just has to get through its 30 frames.
TEST_CASE("bosses also stand where there is no battle") {
  TestLoop loop;
  for (const auto& [key, skills] : bosses) {
    Copy(GetAsset<Node>(key));
    for (int i = 0; i < 30; ++i) loop.Frame();
  }
}
