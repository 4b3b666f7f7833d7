/*
 * Makes copies of a template, parks them, and gives out the one that has waited longest or a new
 * one when none is left. MonsterPooling also stamps monsters and buildings with the pool's key and
 * has FreshState remember them before their first use, so that Get can undo what an earlier life
 * changed. AddressableObjectPooling does neither and hands its copies out active.
 */
#include "game/combat/pools/monster_pooling.h"

#include "engine/navigation/nav_agent.h"
#include "game/buildings/base_building.h"
#include "game/combat/pools/reusable.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

constexpr Vec3 outOfSight{-100, 0, -100};

// ---- monsters and buildings

MonsterPooling::MonsterPooling(Node& prefab, std::string addressableId, int initialSize, Node* parent)
    : prefab(&prefab), parent(parent), addressableId(std::move(addressableId)) {
  ExpandPool(initialSize);
}

Node* MonsterPooling::Create() {
  Node* copy = Copy(*prefab, outOfSight, Quat(1, 0, 0, 0), parent.Get());
  if (auto* monster = copy->Get<BaseMonster>()) {
    if (auto* agent = copy->Get<NavAgent>()) agent->SetEnabled(false);
    monster->addressableKey = addressableId;
  } else if (auto* building = copy->Get<BaseBuilding>()) {
    building->addressableKey = addressableId;
  }
  FreshState::Of(*copy);
  return copy;
}

Node* MonsterPooling::Get(Vec3 position, Quat rotation) {
  Node* copy = pool.TakeLiving();
  if (!copy) copy = Create();
  // Restore needs an inactive object. It may change the parent but leaves the root's own place and
  // size alone, so these are set after it.
  copy->SetActive(false);
  FreshState::Of(*copy).Restore();
  copy->SetPlace(position, rotation);
  copy->SetLocalScale(prefab->LocalScale());
  return copy;
}

// Only waiting copies count, not those in use: with 3 parked and 5 asked for, it makes 2.
void MonsterPooling::ExpandPool(int newSize) {
  while (Count() < newSize) pool.Park(*Create());
}

void MonsterPooling::Add(BaseMonster& monster) {
  monster.addressableKey = addressableId;
  FreshState::Of(*monster.node);
  pool.Add(*monster.node);
}

void MonsterPooling::Clear() {
  pool = {};
  prefab = parent = nullptr;
  addressableId.clear();
}

// ---- anything else

void AddressableObjectPooling::Init(Node& model, std::string key, int initialSize, Node* under) {
  prefab = &model;
  parent = under;
  addressableId = std::move(key);
  for (int i = 0; i < initialSize; ++i) Return(*Copy(model, under));
}

Node* AddressableObjectPooling::Get(Vec3 position, Quat rotation) {
  Node* copy = pool.TakeLiving();
  if (!copy) copy = Copy(*prefab, parent.Get());
  copy->SetPlace(position, rotation);
  copy->SetActive(true);
  return copy;
}

void AddressableObjectPooling::OnDestroy() {
  pool = {};
  prefab = parent = nullptr;
}

}  // namespace Varnholt
