/*
 * Fills a fight with test monsters at places worked out from the heroes' center. Place clears what
 * is there, then Add spawns the bodies one after another, sets them up with shared stats and notes
 * them in standing; OnFrame drives the one walker to and fro. SendFoes goes past these records:
 * its monsters take their strength from a level and get the heroes as targets. Spawning is
 * asynchronous, so the object's life is tested around the waits.
 */
#include "tests/trials/dummies.h"

#include "game/battle/battle_controller.h"
#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr const char* dummyKey = "monsters/bone_soldier";
constexpr int rowLength = 12, ranks = 8, ringLength = 10;
// Metres.
constexpr float nearest = 1.8f, rowGap = 1.5f, ringRadius = 2.6f, walkLength = 9, foesFrom = 7;
constexpr float walkSpeed = 1.6f;

static const CharacterStasConfig dummyStats{
    .dmg = 5, .asp = 1.4f, .range = 0.7f, .detechRange = 6, .spd = 2.8f, .critDmg = 1.5f};

/// Around the squad, which looks forward.
static std::vector<Vec3> PlacesOf(DummySet set) {
  std::vector<Vec3> places;
  if (set == DummySet::Ring)
    for (int i = 0; i < ringLength; ++i)
      places.push_back(TurnAbout(up, 360.0f * float(i) / ringLength) * forward * ringRadius);
  else if (set == DummySet::Ranks)
    for (int row = -2; row < ranks; ++row)
      for (int side = -3; side <= 3; ++side) {
        // The next one is ahead. No row stands behind another, so that every width meets somebody more.
        const float aside = std::fmod(float(row - 1) * 0.4f, rowGap);
        // Sides run from -3 to 3 and rows from -2 to 7, which gives 70 places. Only side 0 of row
        // 0 is left out: its shift is fmod(-0.4, 1.5) = -0.4, so it lies at (-0.4, 0, -0.2), about
        // 0.45 from the center.
        const Vec3 place(float(side) * rowGap + aside, 0, float(row) * rowGap - 0.2f);
        if (glm::length(place) > 1) places.push_back(place);
      }
  else
    for (int i = 0; i < (set == DummySet::Row ? rowLength : 1); ++i)
      places.push_back(forward * (nearest + rowGap * float(i)));
  return places;
}

Task<> Dummies::Place(DummySet set) {
  Clear();
  // A newer call raises orders, so an older loop still waiting in Add stops before its next
  // monster.
  const int order = ++orders;
  const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
  for (Vec3 place : PlacesOf(set))
    if (IsAlive() && order == orders) co_await Add(center + place, set);
}

Task<> Dummies::Add(Vec3 place, DummySet set) {
  Node* body = co_await EnemySpawner::instance->SpawnEnemy(dummyKey, true);
  if (!IsAlive()) co_return;
  BaseMonster& monster = *body->Get<BaseMonster>();
  const bool strikes = set == DummySet::Striker;
  monster.InitOnSpawn(place, LookRotation(-forward));
  // A copy, because dummyStats is shared and has no hp of its own; health is read here, so
  // changing it affects later dummies only.
  CharacterStasConfig stats = dummyStats;
  stats.hp = health;
  monster.Init(false, 1, nullptr, nullptr, strikes ? &BattleController::ListHeroesAll() : nullptr, true, &stats);
  monster.isManualControl = !strikes;
  standing.push_back(&monster);
  if (set == DummySet::Walker) walker = &monster, walkerFrom = place, isWalkingOff = true;
  if (set == DummySet::Shield)
    Copy(GetAsset<Node>("combat/monster_shield"), monster.node)
        ->Get<ShieldBox>()
        ->SetData(monster, &GetAsset<Node>("combat/shield_impact"));
}

Task<> Dummies::SendFoes(std::string key, int count, int level) {
  const Vec3 center = BattleController::instance->GetHeroesCenterPoint();
  for (int i = 0; i < count; ++i) {
    Node* body = co_await EnemySpawner::instance->SpawnEnemy(key, true);
    if (!IsAlive()) co_return;
    BaseMonster& monster = *body->Get<BaseMonster>();
    // Centers the line on the squad: three foes stand at -1.5, 0 and 1.5 metres, four at -2.25,
    // -0.75, 0.75 and 2.25.
    const float aside = (float(i) - float(count - 1) / 2) * rowGap;
    monster.InitOnSpawn(center + Vec3(aside, 0, foesFrom), LookRotation(-forward));
    monster.Init(false, level, nullptr, nullptr, &BattleController::ListHeroesAll(), true, nullptr);
  }
}

void Dummies::Clear() {
  for (auto* shield : EnemySpawner::instance->node->GetAllInChildren<ShieldBox>(true)) Destroy(shield->node);
  EnemySpawner::instance->KillAllOnEndGame();
  standing.clear();
  walker = nullptr;
}

/// It goes off, comes back, and goes off again.
void Dummies::OnFrame() {
  if (!walker || walker->IsDead() || walker->IsStunned) return;
  const Vec3 goal = walkerFrom + forward * (isWalkingOff ? walkLength : 0);
  // Within 0.3 metres counts as arrived, so the exact point need not be hit; the new direction
  // takes effect in the next frame.
  if (glm::distance(walker->Position(), goal) < 0.3f) isWalkingOff = !isWalkingOff;
  walker->Move(goal, walkSpeed, true);
}

}  // namespace Varnholt
