/// Heroes who do no harm stand in the middle, and a boss of the game's content before them, who does only what it is
/// told. Its blows take 100 at rate 1.
#pragma once
#include "game/combat/attacks/attack_data.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "tests/heroes/test_squad.h"
#include "tests/monsters/monster_arena.h"

namespace Varnholt {

struct BossArena : TestSquad {
  Ref<EnemySpawner> spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
  Ref<BaseMonster> boss;

  explicit BossArena(const char* key, float distance = 6, std::initializer_list<int> team = {1}) {
    Enter(team);
    for (const auto& hero : factory->ListHeroes()) hero->characterStasController->generalConfig.dmg = 0;
    Bring(key, {0, 0, distance});
    Frame();
  }
  /// Out of its pool; the last one, when that has gone back.
  void Bring(const char* key, Vec3 place) {
    boss = Await(spawner->SpawnEnemy(key, true))->Get<BaseMonster>();
    boss->InitOnSpawn(place, LookRotation(-forward));
    boss->Init(false, 1, nullptr, nullptr, nullptr, true, &stats);
    boss->isManualControl = true;
  }
  BaseSimpleMonsterSkill& Use(const char* id, const char* params = nullptr) {
    BaseSimpleMonsterSkill& skill = *boss->GetSkillComponent(id);
    if (params) skill.Configure(ParseJson(params));
    boss->ForceAddTarget(&Member(0));
    skill.UseSkill();
    return skill;
  }
  void Pass(float seconds) {
    Within(seconds, [] { return false; });
  }
  void Finish() {
    REQUIRE(Within(12, [this] { return !boss->IsBusy(); }));
  }
  float Wounds(int hero = 0) { return Member(hero).characterHeath->maxHp - Member(hero).characterHeath->hp; }
};

}  // namespace Varnholt
