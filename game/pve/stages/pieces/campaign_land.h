#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ClipPlayer;
}

namespace Varnholt {

class BaseBuilding;
class BaseMonster;
class IDamageable;
class SpawnGroupManager;

/// A section of a map, within the trigger of its object. Who lives there attacks when the squad walks in, and its waves
/// begin. Once all of them are gone it may open the way to the next one.
class CampaignLand : public Component {
public:
  /// Whenever one of its own has gone, and none is left.
  Event<> onCleared;

  bool IsActiveRpg() const { return _isActiveRpg; }
  bool IsCleared() const;
  /// At whatever height, the rim included.
  bool Contains(Vec3 position) const;
  /// Whoever lives here goes for the squad.
  void RaiseToAllTower();
  void StopAllGroupSpawnOnEndGame();

  /// A boss: it wakes with the others, and the land is never cleared after it.
  void AddEnemy(BaseMonster& monster);
  /// Only one that counts.
  void OnAddTowerOnRuntime(BaseBuilding& tower);
  void OnAddMonsterOnRuntime(BaseMonster& monster);
  void OnRemoveOnRuntime(BaseBuilding& tower);
  void OnRemoveMonsterRuntime(BaseMonster& monster);

  void OnWake() override;
  void OnStart() override;
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider& other) override;

private:
  std::vector<SpawnGroupManager*> Managers() const;
  void Activate();
  void OnUnitDestroyed(IDamageable* unit);
  void CheckLandCleared();
  void OpenWay();
  void RemoveBarrier();

  // Besides those that the map gives it: all that stand within it.
  std::vector<Ref<BaseBuilding>> listTowers;
  std::vector<Ref<BaseMonster>> listMonsters;
  Ref<SpawnGroupManager> guards;             // come with the fight, and wander; beaten from outside, they wake the land
  Ref<SpawnGroupManager> spawnGroupManager;  // its waves
  bool clearToUnlockNextLand = false;
  Ref<Node> bridgeToNextLand;  // hidden until then
  Ref<ClipPlayer> gate;        // the barrier that stands until then
  FIELDS(CampaignLand, listTowers, listMonsters, guards, spawnGroupManager, clearToUnlockNextLand, bridgeToNextLand,
         gate)
  METHODS(CampaignLand, RemoveBarrier)

  bool _isActiveRpg = false, isWayOpen = false;
  bool hasLostUnits = false;  // to the battle design, perhaps all
};

}  // namespace Varnholt
