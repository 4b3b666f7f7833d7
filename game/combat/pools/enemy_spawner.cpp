/*
 * Keeps a pool for each key and serves spawn requests from a queue, one at a time. A request stays
 * in spawnQueue while Serve gets a copy through SpawnEnemy, which loads the template and makes the
 * pool first when there is none, and then answers the caller's completion. Register fills the
 * pools beforehand and sets isDoneInit, for which JoinPool waits before it sorts in the monsters
 * of the scene. The spawner may be destroyed or emptied during a load, so its state is looked at
 * again afterwards.
 */
#include "game/combat/pools/enemy_spawner.h"

#include "game/buildings/base_building.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void EnemySpawner::OnWake() {
  FastSingleton::OnWake();
  if (!spawnRoot) spawnRoot = node;
}

void EnemySpawner::OnStart() { StartRoutine(ServeRequests()); }

void EnemySpawner::OnDestroy() {
  Cleanup();
  FastSingleton::OnDestroy();
}

void EnemySpawner::Cleanup() {
  for (SpawnRequest& request : spawnQueue) request.tcs.Cancel();
  spawnQueue.clear();
  for (auto& [key, pool] : pools) pool->Clear();
  pools.Clear();
}

// ---- pools

/// Objects are named without the folder.
static std::string_view NameInKey(std::string_view key) { return key.substr(key.rfind('/') + 1); }

MonsterPooling* EnemySpawner::FindPool(const std::string& key) {
  if (auto* pool = pools.Find(key)) return pool->get();
  const std::string_view name = NameInKey(key);
  // "shaman" finds the pool "monsters/shaman" and the other way round, but two full keys with
  // different folders never match.
  for (auto& [other, pool] : pools)
    if (other == name || NameInKey(other) == key) return pool.get();
  return nullptr;
}

Task<Node*> EnemySpawner::LoadTemplate(std::string key) {
  try {
    Node* loaded = co_await InSceneAssetManager::Instance()->LoadAssetAsync<Node>(key);
    // A load that ends after the spawner's death gives Cancelled, whether it succeeded or failed,
    // so that callers don't go on to touch its members.
    if (IsAlive()) co_return loaded;
  } catch (...) {
    if (IsAlive()) throw;
  }
  throw Cancelled();
}

Task<MonsterPooling*> EnemySpawner::LoadPool(std::string key, int size) {
  Node* prefab = co_await LoadTemplate(key);
  MonsterPooling* loaded = FindPool(key);  // somebody else may have made it meanwhile
  // It starts empty, so that ExpandPool below sets the size alike for a new pool and for one that
  // was found.
  if (!loaded) loaded = (pools[key] = std::make_unique<MonsterPooling>(*prefab, key, 0, spawnRoot.Get())).get();
  loaded->ExpandPool(size);
  co_return loaded;
}

Task<> EnemySpawner::Register(MonsterPoolConfig config) {
  for (const auto& [key, size] : config.dictMonsterSizes) {
    if (MonsterPooling* pool = FindPool(key)) {
      pool->ExpandPool(size);
      continue;
    }
    Log("Register monster pool: " + key);
    co_await LoadPool(key, size);
  }
  isDoneInit = true;
}

void EnemySpawner::AddToPool(BaseMonster& monster) {
  monster.node->SetParent(node);
  JoinPool(&monster);
}

Task<> EnemySpawner::JoinPool(Ref<BaseMonster> monster) {
  co_await Until([this] { return isDoneInit || !IsAlive(); });
  if (!IsAlive() || !monster) co_return;
  MonsterPooling* best = nullptr;
  size_t longest = 0;
  for (auto& [key, pool] : pools) {
    std::string_view name = NameInKey(key);
    // The longest matching name wins: "shaman_elite (1)" starts with both "shaman" and
    // "shaman_elite", and 12 characters beat 6 in whatever order the pools come.
    if (name.size() <= longest || !monster->node->name.starts_with(name)) continue;
    best = pool.get();
    longest = name.size();
  }
  if (best) best->Add(*monster);
}

// ---- out and back

Task<Node*> EnemySpawner::SpawnEnemy(std::string key, bool isUsingPool) {
  if (!isUsingPool) co_return Copy(*co_await LoadTemplate(key));
  MonsterPooling* pool = FindPool(key);
  if (!pool) pool = co_await LoadPool(key, initialSizeExtra);
  co_return pool->Get(GetSpawnPosition(), Quat(1, 0, 0, 0));
}

Task<Node*> EnemySpawner::EnqueueSpawnRequest(std::string key) {
  // The completion is copied out, since the queue's element may be gone before this resumes.
  Completion<Ref<Node>> result = spawnQueue.emplace_back(SpawnRequest{std::move(key)}).tcs;
  Ref<Node> copy = co_await result;
  if (!copy) throw Cancelled();
  co_return copy.Get();
}

Routine EnemySpawner::ServeRequests() {
  for (;;) {
    while (spawnQueue.empty()) co_await NextFrame();
    co_await Serve(spawnQueue.front());
    co_await Seconds(delayBetweenSpawns);
  }
}

Task<> EnemySpawner::Serve(SpawnRequest request) {
  try {
    Node* copy = co_await SpawnEnemy(request.key, true);
    // SetResult fails once Cleanup has cancelled the request. The queue was cleared then, so a pop
    // would take a newer request or hit an empty queue.
    if (request.tcs.SetResult(copy))
      spawnQueue.pop_front();
    else
      DespawnEnemy(request.key, *copy);  // cancelled meanwhile
  } catch (...) {
    if (request.tcs.SetError(std::current_exception())) spawnQueue.pop_front();
  }
}

void EnemySpawner::DespawnEnemy(const std::string& key, Node& enemy) {
  if (MonsterPooling* pool = FindPool(key)) {
    if (enemy.Parent() != spawnRoot.Get()) enemy.SetParent(spawnRoot.Get());  // it stood on a map, which will go
    return pool->Return(enemy);
  }
  if (!key.empty()) LogWarning("No pool found for key: " + key);
  Destroy(&enemy);
}

void EnemySpawner::KillAllOnEndGame() {
  for (Node* child : node->Children()) {
    if (!child->IsActive()) continue;
    if (auto* monster = child->Get<BaseMonster>())
      monster->CallEndGame();
    else if (auto* building = child->Get<BaseBuilding>())
      building->Remove(true);
  }
}

void PreplacedMonsterManager::OnStart() {
  if (!EnemySpawner::instance) return;
  // Backwards, because AddToPool takes the child away: going up, child 1 would become child 0 and
  // be skipped.
  for (int i = node->ChildCount() - 1; i >= 0; --i)
    if (auto* monster = node->Child(i)->Get<BaseMonster>()) EnemySpawner::instance->AddToPool(*monster);
}

}  // namespace Varnholt
