#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class SpawnGroupManager;

/// A section of a map, within the trigger of its object. Its guards wander until the squad walks in or has beaten them
/// from outside; then they attack, and its waves begin.
class CampaignLand : public Component {
public:
  bool IsActiveRpg() const { return _isActiveRpg; }
  bool IsCleared() const;
  /// Whoever lives here goes for the squad.
  void RaiseToAllTower();
  void StopAllGroupSpawnOnEndGame();

  void OnStart() override;
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider& other) override;

private:
  std::vector<SpawnGroupManager*> Managers() const;
  void Activate();

  Ref<SpawnGroupManager> guards, spawnGroupManager;  // either may be absent
  FIELDS(CampaignLand, guards, spawnGroupManager)

  bool _isActiveRpg = false;
};

}  // namespace Varnholt
