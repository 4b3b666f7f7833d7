/// The arena with a spawner, and the game's own monsters.
#pragma once
#include "engine/assets/text_asset.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/monsters/base_monster.h"
#include "tests/combat/arena.h"

namespace Varnholt {

constexpr const char *soldier = "monsters/bone_soldier", *shaman = "monsters/shaman";

class MonsterArena : public Arena {
public:
  /// Reaches 2 m, runs 4 m a second, and rests for a second between two attacks.
  CharacterStasConfig monsterStats{
      .hp = 500, .dmg = 10, .asp = 1, .range = 1, .spd = 4, .attackProjectileSpeed = 10, .expDrop = 2};
  Ref<EnemySpawner> spawner;

  MonsterArena() {
    BuildGround();
    spawner = Copy(GetAsset<Node>("monsters/enemy_spawner"))->Get<EnemySpawner>();
    Frame();
  }

  BaseMonster& Take(const char* key) { return *Await(spawner->SpawnEnemy(key, true))->Get<BaseMonster>(); }
  /// It looks towards -z, and waits for somebody to come within 10 m.
  BaseMonster& Spawn(const char* key, Vec3 place, std::function<void(BaseMonster&)> onRemove = {}) {
    BaseMonster& monster = Take(key);
    monster.InitOnSpawn(place, LookRotation(-forward));
    monster.Init(false, 1, nullptr, std::move(onRemove), nullptr, true, &monsterStats);
    return monster;
  }
  /// As a boss spawner does it.
  BaseMonster& SpawnBoss(const char* key, Vec3 place, std::string document) {
    BaseMonster& boss = Spawn(key, place);
    boss.LoadOverrideConfig(*TextAsset::From(std::move(document)));
    return boss;
  }
  /// It falls, and the same body comes again.
  void NextLife(BaseMonster& monster, Vec3 place) {
    const std::string key = monster.addressableKey;
    monster.ChangeToDead(DeathType::Critical);
    REQUIRE(Within(3, [&] { return !monster.node->IsActive(); }));
    REQUIRE(&Spawn(key.c_str(), place) == &monster);
  }
  int Parked(const char* key) { return spawner->FindPool(key)->Count(); }
};

/// Without a pool, for a test that has a squad: it waits there, with that arena's stats.
inline BaseMonster& PlaceMonster(Arena& arena, const char* key, Vec3 place) {
  BaseMonster& monster = *Copy(GetAsset<Node>(key))->Get<BaseMonster>();
  monster.InitOnSpawn(place, LookRotation(-forward));
  monster.Init(false, 1, nullptr, nullptr, nullptr, true, &arena.stats);
  return monster;
}

/// Seconds until it holds.
inline double TimeUntil(Arena& arena, const std::function<bool()>& holds) {
  double begin = Time::Game();
  REQUIRE(arena.Within(10, holds));
  return Time::Game() - begin;
}
/// Give or take two frames.
inline doctest::Approx About(double seconds) {
  return doctest::Approx(seconds).scale(1).epsilon(0.045 / (1 + seconds));
}

inline Figure& FigureOf(BaseMonster& monster) { return *monster.characterVisual->Renderers().at(0); }
/// Of somebody who can hide.
inline bool IsShown(BaseMonster& monster) { return monster.CanBeTargeted() && FigureOf(monster).opacity == 1; }

}  // namespace Varnholt
