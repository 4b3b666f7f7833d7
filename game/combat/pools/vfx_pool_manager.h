/// Effects that come and go many times a second are shown again instead of being made anew.
#pragma once
#include "engine/assets/asset.h"
#include "game/combat/pools/parked_copies.h"
#include "game/core/singleton.h"

namespace Varnholt {

struct VFXPoolItem {
  Ref<Node> prefab;
  float timeHide = 1;  // seconds after which a copy goes back by itself
  int initialAmount = 5;
  std::string id;  // the name of the object by which the pool is found; none: that of `prefab`
  FIELDS(VFXPoolItem, prefab, timeHide, initialAmount, id)
};

class VFXPoolItemSO : public Asset {
public:
  std::vector<VFXPoolItem> vfxPoolItems;
  FIELDS(VFXPoolItemSO, vfxPoolItems)
};

/// The pools of a battle's effects, by the names of their templates. Two templates of one name have a pool each.
class VFXPoolManager : public FastSingleton<VFXPoolManager> {
public:
  /// A template that already has a pool with that id keeps it.
  void Register(const Ref<VFXPoolItemSO>& config);
  /// The one way to show an effect that ends by itself, also where there is no manager: from its pool, or else as a
  /// plain copy under the environment root, which its template has to remove. It is turned as asked, and has the
  /// template's size. Nothing without a template.
  static Node* SpawnVFXSafe(const Ref<Node>& prefab, Vec3 position, Quat rotation = Quat(1, 0, 0, 0));
  /// Destroys it when there is no such pool.
  void ReturnObjToPool(std::string_view id, Node& obj);
  /// A new inactive copy that will find its way back; it is not queued yet.
  Node* AddObjToQueue(Node& prefab, const std::string& id, float timeAutoHide);
  bool IsParked(const Node& copy) const;

  void OnDestroy() override;

private:
  struct Pool {
    std::string id;
    Ref<Node> prefab;
    float timeAutoHide = 0;
    ParkedCopies parked;
  };
  Pool* FindPool(std::string_view id, const Node& prefab);
  // The halves of SpawnVFXSafe, which is for all who would ask the one and call the other.
  bool HasPoolForGameObject(const Node& prefab) { return FindPool(prefab.name, prefab); }
  Node* SpawnVFX(const Node& prefab, Vec3 position, Quat rotation);

  FIELDS(VFXPoolManager)

  std::deque<Pool> pools;
};

/// For an effect that sits on somebody and plays when it is switched on: it begins again, also while it still shows.
void ShowAnew(Node& effect);

/// Declares the pools that a scene needs. Not only at its start: some monsters die before theirs.
class VFXPoolRegister : public Component {
public:
  void OnEnable() override;

  std::vector<Ref<VFXPoolItemSO>> listRegister;
  FIELDS(VFXPoolRegister, listRegister)
};

/// Takes a pooled effect back to its pool, some time after each activation.
class VFXAutoReturnQueueOnDisable : public Component {
public:
  void OnEnable() override { StartRoutine(ReturnLater()); }

  std::string id;
  Ref<Node> prefab;
  float timeAutoHide = 0;

private:
  Routine ReturnLater();

  FIELDS(VFXAutoReturnQueueOnDisable, id, prefab, timeAutoHide)
};

}  // namespace Varnholt
