/*
 * Shows effects from pools and takes them back after a set time. Register makes the pools, and
 * each copy gets a VFXAutoReturnQueueOnDisable that knows its pool's id and template. SpawnVFX
 * activates a copy, which starts that timer, and ReturnLater then calls ReturnObjToPool, where
 * parking switches the copy off until it is needed again.
 */
#include "game/combat/pools/vfx_pool_manager.h"

#include "engine/base/log.h"
#include "game/battle/core_battle_scene_stuff.h"

namespace Varnholt {

void VFXPoolManager::Register(const Ref<VFXPoolItemSO>& config) {
  if (!config) return;
  for (const VFXPoolItem& item : config->vfxPoolItems) {
    if (!item.prefab) continue;
    const std::string& id = item.id.empty() ? item.prefab->name : item.id;
    if (FindPool(id, *item.prefab)) continue;
    Pool& pool = pools.emplace_back(Pool{id, item.prefab, item.timeHide});
    for (int i = 0; i < item.initialAmount; ++i) pool.parked.Park(*AddObjToQueue(*item.prefab, id, item.timeHide));
  }
}

VFXPoolManager::Pool* VFXPoolManager::FindPool(std::string_view id, const Node& prefab) {
  for (Pool& pool : pools)
    if (pool.id == id && pool.prefab == &prefab) return &pool;
  return nullptr;
}

Node* VFXPoolManager::AddObjToQueue(Node& prefab, const std::string& id, float timeAutoHide) {
  Node* copy = CopyAsleep(prefab, node);
  auto* timer = copy->Add<VFXAutoReturnQueueOnDisable>();
  // The copy is still asleep, so these are in place before its first activation, when OnEnable
  // starts the wait.
  timer->id = id;
  timer->prefab = &prefab;
  timer->timeAutoHide = timeAutoHide;
  return copy;
}

Node* VFXPoolManager::SpawnVFXSafe(const Ref<Node>& prefab, Vec3 position, Quat rotation) {
  if (!prefab) return nullptr;
  if (instance && instance->HasPoolForGameObject(*prefab)) return instance->SpawnVFX(*prefab, position, rotation);
  return Copy(*prefab, position, rotation, CoreBattleSceneStuff::EnvironmentRoot());
}

Node* VFXPoolManager::SpawnVFX(const Node& prefab, Vec3 position, Quat rotation) {
  // HasPoolForGameObject must have found this pool before, as SpawnVFXSafe sees to: the result is
  // used unchecked.
  Pool* pool = FindPool(prefab.name, prefab);
  Node* copy = nullptr;
  if (!pool->parked.IsEmpty()) {
    // Only one is taken, so a destroyed copy is logged and replaced by a new one even if living
    // ones wait behind it.
    copy = pool->parked.Take().Get();
    if (!copy) LogError("Please check vfx with id " + pool->id + " ");
  }
  if (!copy) copy = AddObjToQueue(*pool->prefab, pool->id, pool->timeAutoHide);
  if (copy->Parent() != node) copy->SetParent(node, false);  // its last user may have carried it
  copy->SetLocalScale(pool->prefab->LocalScale());
  copy->SetPlace(position, rotation);
  copy->SetActive(true);
  return copy;
}

void VFXPoolManager::ReturnObjToPool(std::string_view id, Node& obj) {
  // The copy's own template is compared too, since two pools can share an id.
  const auto* pooled = obj.Get<VFXAutoReturnQueueOnDisable>();
  if (Pool* pool = pooled && pooled->prefab ? FindPool(id, *pooled->prefab) : nullptr)
    pool->parked.Park(obj);
  else
    Destroy(&obj);
}

bool VFXPoolManager::IsParked(const Node& copy) const {
  return std::ranges::any_of(pools, [&](const Pool& pool) { return pool.parked.Holds(copy); });
}

void VFXPoolManager::OnDestroy() {
  FastSingleton::OnDestroy();
  // The list is emptied first, so that whatever runs during the destruction finds no pool here.
  for (Pool& pool : std::exchange(pools, {})) pool.parked.DestroyAll();
}

void ShowAnew(Node& effect) {
  // Switched off first, because activating an active object would run no enable hook.
  effect.SetActive(false);
  effect.SetActive(true);
}

void VFXPoolRegister::OnEnable() {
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
