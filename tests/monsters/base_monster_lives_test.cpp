/*
 * Ends a monster's life in many conditions and checks that nothing of them reaches the next one,
 * while what the template says does. The main case times two blows in a fresh life, leaves a mark
 * on the monster, sends it into its next life and times two blows again. The last case counts what
 * the battle is told when monsters die.
 */
#include "game/monsters/reactions/monster_buff_component.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/monsters/states/monster_states.h"
#include "tests/monsters/monster_arena.h"

using namespace Varnholt;
using doctest::Approx;

TEST_CASE("a monster's second life is like its first, however that ended") {
  using Mark = std::function<void(BaseMonster&)>;
  // Each entry leaves another kind of state behind: a flag, a running effect, a skill under way, a
  // pending call or changed skill data.
  const std::pair<const char*, Mark> marks[] = {
      {"locked", [](auto& monster) { monster.idleState->ToggleStateLocked(true); }},
      {"immortal", [](auto& monster) { monster.isImmortal = true; }},
      {"frozen", [](auto& monster) { monster.freezeComponent->Freeze(20); }},
      {"buffed", [](auto& monster) { monster.buffComponent->BuffDancingAura(0.5f, 1, 1); }},
      {"amid a skill", [](auto& monster) { monster.monsterNormalAttackSkill->BaseSimpleMonsterSkill::UseSkill(); }},
      {"with a call of its skill to come",
       [](auto& monster) { monster.monsterNormalAttackSkill->InstantReadyDelay(3); }},
      {"in a phase", [](auto& monster) { monster.SetPhaseData(ParseJson(R"({"skills": [], "buffAtk": 3})")); }},
      {"without skills", [](auto& monster) { monster.monsterSkillManager->DisableAllSkill(); }},
  };
  for (auto& [name, mark] : marks) {
    CAPTURE(name);
    MonsterArena arena;
    TestUnit& hero = arena.Hero();
    BaseMonster& monster = arena.Spawn(soldier, {0, 0, 6});
    // Waits for a loss of exactly two blows of 10, say from 1000 to 980. A leftover attack bonus
    // would make the sum skip that value, and the wait would run out.
    const auto secondBlow = [&] {
      const float before = hero.Hp();
      return TimeUntil(arena, [&] { return hero.Hp() == before - 20; });
    };
    const double first = secondBlow();
    mark(monster);
    arena.NextLife(monster, {0, 0, 6});
    CHECK(secondBlow() == About(first));
    CHECK(!monster.node->FindChild("Buff")->IsActive());
    monster.GetHit(100, false, false, nullptr, false);
    // 500 less 100 is 400, so the second life began with full health and without the immortality.
    CHECK(monster.characterHeath->hp == 400);
    CHECK(arena.battle->listMonsters.size() == 1);
  }
}

TEST_CASE("a monster whose template is immortal is so in every life") {
  MonsterArena arena;
  GetAsset<Node>(soldier).Get<BaseMonster>()->isImmortal = true;
  BaseMonster& monster = arena.Spawn(soldier, Vec3(0));
  // Reads the flag and clears it in one go, so the next life can have it only from the template.
  CHECK(std::exchange(monster.isImmortal, false));
  arena.NextLife(monster, Vec3(0));
  CHECK(monster.isImmortal);
}

TEST_CASE("the battle hears of each death once, and of the last one") {
  MonsterArena arena;
  int cleared = 0;
  arena.battle->onClearMonsters = [&] { ++cleared; };
  BaseMonster &one = arena.Spawn(soldier, Vec3(0)), &other = arena.Spawn(shaman, {3, 0, 0});
  one.ChangeToDead(DeathType::Normal);
  CHECK((cleared == 0 && arena.battle->listMonsters.size() == 1));
  // The second call must not report the same death again.
  for (int i = 0; i < 2; ++i) other.Dead();
  CHECK(cleared == 1);
}
