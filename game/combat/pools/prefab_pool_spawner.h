#pragma once
#include "engine/base/map.h"
#include "game/combat/pools/parked_copies.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Sits on every copy that the spawner hands out.
class PrefabInstance : public Component {
public:
  Ref<Node> originalPrefab;
  FIELDS(PrefabInstance)
};

/// The pools of a battle's projectiles and attack boxes, one for each template.
class PrefabPoolSpawner : public FastSingleton<PrefabPoolSpawner> {
public:
  /// Nothing when it has a pool already. Without a parent the copies wait under the spawner.
  void RegisterPrefab(const Ref<Component>& prefab, int size, Node* parent = nullptr);

  /// An active copy of the template's size, under `parent`. Warns when it has to make the pool first.
  template <class T>
  T* Spawn(const Ref<T>& prefab, Vec3 position, Quat rotation, int defaultSize = 1, Node* parent = nullptr) {
    return Spawn(prefab.Get(), position, rotation, defaultSize, parent);
  }
  template <class T>
  T* Spawn(T* prefab, Vec3 position, Quat rotation, int defaultSize = 1, Node* parent = nullptr) {
    return prefab ? CopyOf(*prefab, SpawnObject(*prefab, position, rotation, defaultSize, parent)) : nullptr;
  }
  /// It keeps its place in the world: a blast may follow. Destroys what came from none of its pools.
  void Despawn(const Ref<Component>& spawned);
  bool IsParked(const Node& copy) const;

private:
  Node& SpawnObject(Component& prefab, Vec3 position, Quat rotation, int defaultSize, Node* parent);
  Node& NewCopy(Node& prefab, Node* parent);

  FIELDS(PrefabPoolSpawner)

  Map<Ref<Node>, ParkedCopies> poolByPrefab;
};

}  // namespace Varnholt
