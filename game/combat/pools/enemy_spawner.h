#pragma once
#include "game/combat/pools/monster_pooling.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Hands out the monsters and buildings of a battle from a pool for each template, and takes them back. What it hands
/// out stands inactive at the origin: whoever asked places it and sets it up. A task that outlasts it is cancelled.
/// A template is asked for by its key ("monsters/shaman") or by its name ("shaman").
class EnemySpawner : public FastSingleton<EnemySpawner> {
public:
  Ref<Node> spawnRoot;  // its own object, unless another is named
  Ref<Node> vfxDieCritical;

  /// Makes or grows the pools.
  Task<> Register(MonsterPoolConfig config);
  /// Waits its turn, so that a burst is spread over frames.
  Task<Node*> EnqueueSpawnRequest(std::string key);
  /// At once. Without the pool it is a plain copy, as active as its template.
  Task<Node*> SpawnEnemy(std::string key, bool isUsingPool);
  void DespawnEnemy(const std::string& key, Node& enemy);
  void KillAllOnEndGame();
  /// One that stands in the scene joins the pool that it is named after, once the pools are there.
  void AddToPool(BaseMonster& monster);
  Vec3 GetSpawnPosition() const { return Vec3(0); }
  /// Forgets all pools, and cancels the requests that wait.
  void Cleanup();
  MonsterPooling* FindPool(const std::string& key);

  void OnWake() override;
  void OnStart() override;
  void OnDestroy() override;

private:
  struct SpawnRequest {
    std::string key;
    Completion<Ref<Node>> tcs;
  };

  Task<Node*> LoadTemplate(std::string key);
  Task<MonsterPooling*> LoadPool(std::string key, int size);
  Routine ServeRequests();
  Task<> Serve(SpawnRequest request);
  Task<> JoinPool(Ref<BaseMonster> monster);

  float delayBetweenSpawns = 0.05f;  // seconds
  int initialSizeExtra = 1;          // of a pool that nobody registered
  FIELDS(EnemySpawner, spawnRoot, vfxDieCritical, delayBetweenSpawns, initialSizeExtra)

  std::deque<SpawnRequest> spawnQueue;  // the first stays in it while it is served
  Map<std::string, std::unique_ptr<MonsterPooling>> pools;
  bool isDoneInit = false;
};

/// Its children are monsters that came with the scene: they go to the pools.
class PreplacedMonsterManager : public Component {
public:
  void OnStart() override;

private:
  FIELDS(PreplacedMonsterManager)
};

}  // namespace Varnholt
