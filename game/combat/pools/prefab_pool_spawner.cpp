/*
 * Keeps a pool for each template node and marks each copy with a PrefabInstance that names the
 * template, by which Despawn finds the way back. SpawnObject registers an unknown template by
 * itself, then reuses a parked copy or makes one, so a pool grows by the extra copies that return.
 */
#include "game/combat/pools/prefab_pool_spawner.h"

#include "engine/base/log.h"

namespace Varnholt {

void PrefabPoolSpawner::RegisterPrefab(const Ref<Component>& prefab, int size, Node* parent) {
  if (!prefab || poolByPrefab.Contains(prefab->node)) return;
  // This makes the entry even for a size of 0, and from then on the template counts as registered.
  ParkedCopies& pool = poolByPrefab[prefab->node];
  for (int i = 0; i < size; ++i) pool.Park(NewCopy(*prefab->node, parent));
}

Node& PrefabPoolSpawner::NewCopy(Node& prefab, Node* parent) {
  Node& copy = *CopyAsleep(prefab, parent ? parent : node);
  PrefabInstance* link = copy.Get<PrefabInstance>();
  (link ? link : copy.Add<PrefabInstance>())->originalPrefab = &prefab;
  return copy;
}

Node& PrefabPoolSpawner::SpawnObject(Component& prefab, Vec3 position, Quat rotation, int defaultSize, Node* parent) {
  if (!poolByPrefab.Contains(prefab.node)) {
    Log("Auto-registering prefab: " + prefab.node->name);
    RegisterPrefab(&prefab, defaultSize, parent);
  }
  ParkedCopies& pool = poolByPrefab[prefab.node];
  Node* copy = nullptr;
  while (!copy && !pool.IsEmpty()) copy = pool.Take().Get();
  if (!copy) copy = &NewCopy(*prefab.node, parent);

  // Parent, size and place are set before the activation, so that the enable hooks already find
  // them right.
  copy->SetParent(parent, false);
  copy->SetLocalScale(prefab.node->LocalScale());
  copy->SetPlace(position, rotation);
  copy->SetActive(true);
  return *copy;
}

void PrefabPoolSpawner::Despawn(const Ref<Component>& spawned) {
  if (!spawned) return;
  Node& copy = *spawned->node;
  PrefabInstance* link = copy.Get<PrefabInstance>();
  if (!link || !link->originalPrefab || !poolByPrefab.Contains(link->originalPrefab)) return Destroy(&copy);
  copy.SetActive(false);  // first: its hooks may add a pool
  copy.SetParent(node);
  poolByPrefab[link->originalPrefab].Park(copy);
}

bool PrefabPoolSpawner::IsParked(const Node& copy) const {
  return std::ranges::any_of(poolByPrefab, [&](const auto& pool) { return pool.second.Holds(copy); });
}

}  // namespace Varnholt
