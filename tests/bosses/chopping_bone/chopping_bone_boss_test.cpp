/*
 * Tests the butcher's own skills: his healing shield, a blow cut short by a stun, the leaping
 * bones and the call for minions. ButcherArena adds to BossArena what these need: wounds set
 * directly, a hero who strikes from a chosen place, and a wait that keeps the minions passive.
 * Each case starts a skill with Use, waits for a state with Within or WithinOf and then checks
 * health, position or the list of minions.
 */
#include "game/bosses/chopping_bone/chopping_bone_boss.h"

#include "game/bosses/shield_holder_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/movement/jump_controller.h"
#include "tests/bosses/boss_arena.h"

using namespace Varnholt;

namespace {

constexpr const char* butcherKey = "monsters/chopping_bone_boss";

/// His minions do only what he tells them.
struct ButcherArena : BossArena {
  using BossArena::BossArena;

  ChoppingBoneBoss& Butcher() { return dynamic_cast<ChoppingBoneBoss&>(*boss); }
  bool IsBlocking() { return boss->Get<ShieldHolderController>()->IsBlocking(); }
  // Takes control of all monsters again at each check, not once at the start, because minions join
  // the battle while the wait is running.
  bool WithinOf(float seconds, const std::function<bool()>& holds) {
    return Within(seconds, [&] {
      for (const Ref<BaseMonster>& monster : battle->listMonsters) monster->isManualControl = true;
      return holds();
    });
  }
  // Writes the health directly, so that no hit is dealt and nothing that answers hits can disturb
  // the test.
  void WoundTo(float share) { boss->characterHeath->hp = share * boss->characterHeath->maxHp; }
  void StrikeFrom(Vec3 place) {
    Member(0).node->SetPlace(place, LookRotation(Flat(boss->Position() - place)));
    Member(0).characterAttackLogic->CastNormalAttack();
    Frame();
  }
};

}  // namespace

TEST_CASE("behind his shield the butcher heals, faster each time; only a blow from behind breaks it") {
  ButcherArena arena(butcherKey, 4);
  BaseSimpleMonsterSkill& block = *arena.boss->GetSkillComponent("ShieldBlock");
  // At full health there is nothing to heal, so the skill isn't offered until WoundTo has brought
  // him down to a quarter.
  CHECK_FALSE(block.IsSkillReady());
  // The share of his health that one step of healing gives back in the first, second and third
  // use. As each round starts again at 0.25, the health goes to 0.28, 0.29 and 0.30.
  for (float healing : {0.03f, 0.04f, 0.05f}) {
    CAPTURE(healing);
    arena.WoundTo(0.25f);
    REQUIRE(block.IsSkillReady());
    arena.Use("ShieldBlock");
    REQUIRE(arena.Within(4, [&] { return arena.IsBlocking(); }));
    arena.StrikeFrom(arena.boss->Position() + arena.boss->node->Forward() * 1.9f);
    CHECK(arena.IsBlocking());
    // Stops at the first rise, so that the next line measures a single step of healing and not a
    // sum of several.
    CHECK(arena.Within(1.1f, [&] { return arena.boss->characterHeath->GetCurrentHpPercentage() > 0.25f; }));
    CHECK(arena.boss->characterHeath->GetCurrentHpPercentage() == doctest::Approx(0.25f + healing));
    arena.StrikeFrom(arena.boss->Position() - arena.boss->node->Forward() * 1.5f);
    CHECK_FALSE(arena.IsBlocking());
    // The hero now stands behind him. Neither the stun nor another blow from there may wake the
    // butcher early or make him turn, so 2.9 seconds later he must still be busy and look the same
    // way.
    const Vec3 aim = arena.boss->node->Forward();
    arena.boss->Stun(0.1f);
    arena.StrikeFrom(arena.boss->Position() - aim * 1.5f);
    arena.Pass(2.9f);
    CHECK((arena.boss->IsAttacking() && arena.boss->node->Forward() == aim));
    arena.Finish();
  }
  CHECK_FALSE(block.IsSkillReady());
}

TEST_CASE("a blow that a stun has cut short doesn't land in the butcher's next skill") {
  for (const float moment : {0.3f, 0.9f}) {  // before it would land, and after
    CAPTURE(moment);
    ButcherArena arena(butcherKey, 1.8f);
    arena.Use("NormalAttack");
    arena.Pass(moment);
    arena.boss->Stun(0.05f);
    arena.Pass(0.1f);
    // Taken only after the stun, because at 0.9 seconds the blow may already have landed rightly.
    const float before = arena.Wounds();
    arena.Use("ChargeAttack");
    // An attack box left over from the broken blow would take the hero for somebody who has just
    // entered, and hit him.
    arena.Member(0).ToggleCollider(false);
    arena.Member(0).ToggleCollider(true);  // comes near anew
    arena.Pass(0.8f);
    CHECK(arena.Wounds() == before);
  }
}

TEST_CASE("the butcher's bones leap at each hero, three times at most at a single one, and he comes last") {
  for (const bool isAlone : {true, false}) {
    CAPTURE(isAlone);
    ButcherArena arena(butcherKey, 4, isAlone ? std::initializer_list<int>{1} : std::initializer_list<int>{1, 2, 3});
    arena.Use("BoneLeap", R"({"numMinionLeap": 5})");
    // A set, because the wait sees the same minion in the air at many checks and must count it
    // once.
    Set<const BaseMonster*> leapt;
    REQUIRE(arena.WithinOf(20, [&] {
      for (const Ref<BaseMonster>& monster : arena.battle->listMonsters)
        if (monster != arena.boss && monster->Get<JumpController>() && monster->IsPlaced()) leapt.Add(monster.Get());
      return !leapt.IsEmpty() && arena.boss->isImmortal;
    }));
    // Five leaps are asked for. A single hero draws only three of them, while three heroes
    // together draw all five.
    CHECK(leapt.Size() == (isAlone ? 3 : 5));
    // Measured when the butcher himself has become immortal for his leap, so that wounds added
    // after it come from the end of the attack.
    const float before = arena.Wounds();
    arena.WithinOf(3, [&] { return !arena.boss->IsBusy(); });
    CHECK(arena.Wounds() > before);
    CHECK((!arena.boss->isImmortal && arena.boss->Position().y < 0.1f));
  }
}

TEST_CASE("the butcher calls as many as he lacks, and waits until most have died for good") {
  ButcherArena arena(butcherKey, 6);
  // A reference to the living list, so its size follows each death and each call below.
  const auto& minions = arena.Butcher().ListSpawn();
  BaseSimpleMonsterSkill& summon = arena.Use("Summon", R"({"numSummon": 2})");
  REQUIRE(arena.WithinOf(5, [&] { return !arena.boss->IsBusy(); }));
  CHECK((minions.size() == 2 && !summon.IsSkillReady()));
  // After the first death the bones get up again, so two minions remain and the skill stays
  // unready. The second death is final: one of two is left, and he may call again.
  for (const bool isForGood : {false, true}) {
    minions.front()->ChangeToDead(DeathType::Normal);
    arena.WithinOf(5, [] { return false; });
    CHECK((minions.size() == (isForGood ? 1 : 2) && summon.IsSkillReady() == isForGood));
  }
  // The number is a total to fill up to. With one minion still standing, three come and make four.
  arena.Use("Summon", R"({"numSummon": 4})");
  REQUIRE(arena.WithinOf(5, [&] { return !arena.boss->IsBusy(); }));
  CHECK(minions.size() == 4);
}
