#include "game/combat/pools/vfx_pool_manager.h"

#include "engine/base/log.h"

namespace Varnholt {

void VFXPoolManager::Register(const Ref<VFXPoolItemSO>& config) {
  if (!config) return;
  for (const VFXPoolItem& item : config->vfxPoolItems) {
    if (!item.prefab) continue;
    const std::string& id = item.id.empty() ? item.prefab->name : item.id;
    if (FindPool(id)) continue;
    Pool& pool = pools.emplace_back(Pool{id, item.prefab, item.timeHide});
    for (int i = 0; i < item.initialAmount; ++i) pool.parked.Park(*AddObjToQueue(*item.prefab, id, item.timeHide));
  }
}

VFXPoolManager::Pool* VFXPoolManager::FindPool(std::string_view id) {
  for (Pool& pool : pools)
    if (pool.id == id) return &pool;
  return nullptr;
}

Node* VFXPoolManager::AddObjToQueue(Node& prefab, const std::string& id, float timeAutoHide) {
  Node* copy = CopyAsleep(prefab, node);
  auto* timer = copy->Add<VFXAutoReturnQueueOnDisable>();
  timer->id = id;
  timer->timeAutoHide = timeAutoHide;
  return copy;
}

Node* VFXPoolManager::SpawnVFX(const Ref<Node>& prefab, Vec3 position, Quat rotation) {
  if (!prefab) return nullptr;
  if (Pool* pool = FindPool(prefab->name)) return Show(*pool, position, rotation);
  LogWarning("VFX ID not found: " + prefab->name);
  return nullptr;
}

Node* VFXPoolManager::SpawnVFXSafe(const Ref<Node>& prefab, Vec3 position, Quat) {
  return prefab ? ShowOrCopy(*prefab, position, Quat(1, 0, 0, 0)) : nullptr;
}

Node* VFXPoolManager::ShowOrCopy(Node& prefab, Vec3 position, Quat rotation, Node* parent) {
  Pool* pool = instance ? instance->FindPool(prefab.name) : nullptr;
  return pool ? instance->Show(*pool, position, rotation) : Copy(prefab, position, rotation, parent);
}

Node* VFXPoolManager::Show(Pool& pool, Vec3 position, Quat rotation) {
  Node* copy = nullptr;
  if (!pool.parked.IsEmpty()) {
    copy = pool.parked.Take().Get();
    if (!copy) LogError("Please check vfx with id " + pool.id + " ");
  }
  if (!copy) copy = AddObjToQueue(*pool.prefab, pool.id, pool.timeAutoHide);
  copy->SetPlace(position, rotation);
  copy->SetActive(true);
  return copy;
}

void VFXPoolManager::ReturnObjToPool(std::string_view id, Node& obj) {
  if (Pool* pool = FindPool(id))
    pool->parked.Park(obj);
  else
    Destroy(&obj);
}

bool VFXPoolManager::IsParked(const Node& copy) const {
  return std::ranges::any_of(pools, [&](const Pool& pool) { return pool.parked.Holds(copy); });
}

void VFXPoolManager::OnDestroy() {
  FastSingleton::OnDestroy();
  for (Pool& pool : std::exchange(pools, {})) pool.parked.DestroyAll();
}

void VFXPoolRegister::OnStart() {
  if (!VFXPoolManager::instance) return;
  for (const Ref<VFXPoolItemSO>& config : listRegister) VFXPoolManager::instance->Register(config);
}

Routine VFXAutoReturnQueueOnDisable::ReturnLater() {
  co_await Seconds(timeAutoHide);
  if (VFXPoolManager::instance)
    VFXPoolManager::instance->ReturnObjToPool(id, *node);
  else
    Destroy(node);
}

}  // namespace Varnholt
