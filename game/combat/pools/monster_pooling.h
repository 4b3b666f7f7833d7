/// Copies of monsters and buildings that wait for their turn.
#pragma once
#include "engine/base/map.h"
#include "game/combat/pools/parked_copies.h"

namespace Varnholt {

class BaseMonster;

/// How many copies of each template a battle wants to have ready.
struct MonsterPoolConfig {
  Map<std::string, int> dictMonsterSizes;
  FIELDS(MonsterPoolConfig, dictMonsterSizes)
};

/// The pool of one template. Each copy knows the key, and finds its way back by it.
class MonsterPooling {
public:
  MonsterPooling(Node& prefab, std::string addressableId, int initialSize, Node* parent);

  /// Inactive, of the template's size and without a trace of an earlier life: see FreshState.
  Node* Get(Vec3 position, Quat rotation);
  void Return(Node& obj) { pool.Park(obj); }
  /// Until at least so many wait.
  void ExpandPool(int newSize);
  /// Takes in one that stands in the scene, as it is.
  void Add(BaseMonster& monster);
  /// The copies stay where they are.
  void Clear();
  int Count() const { return pool.Count(); }
  bool Holds(const Node& obj) const { return pool.Holds(obj); }

private:
  Node* Create();

  ParkedCopies pool;
  Ref<Node> prefab, parent;
  std::string addressableId;
};

/// A pool as a component, for copies that need no set-up: they come out active.
class AddressableObjectPooling : public Component {
public:
  void Init(Node& model, std::string key, int initialSize, Node* under);
  Node* Get(Vec3 position, Quat rotation);
  void Return(Node& obj) { pool.Park(obj); }

  void OnDestroy() override;

private:
  FIELDS(AddressableObjectPooling)

  ParkedCopies pool;
  Ref<Node> prefab, parent;
  std::string addressableId;
};

}  // namespace Varnholt
