#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseSpawnGroup;

/// Sits on the root of every map of a run: gets the map ready, lets the squad in and starts the fight. What the stage
/// asks of the player is up to the class that derives from it.
class PVEGameState : public Component {
public:
  int themeId = 1;
  int ThemeId() const { return themeId; }
  int numSkillAtStart = 0;  // cards to pick when the fight starts
  Ref<Node> spawnPoint;     // of the squad

  /// Once, behind the curtain; it is done when that begins to open. Cancelled when the map goes meanwhile.
  Task<> LoadMap();
  /// Anew whenever ground has become free.
  void BuildNavMesh();
  /// Numbered from 1, the inactive ones too.
  const std::vector<Ref<BaseSpawnGroup>>& SpawnGroups() const { return spawnGroups; }

  void OnWake() override { CollectInfoMap(); }
  void OnStart() override { BuildNavMesh(); }

protected:
  // In this order.
  virtual void CollectInfoMap();
  virtual Task<> InitState();
  virtual Task<> SetSpawnPos();
  virtual void StartState();
  /// When the curtain is open.
  virtual Task<> ShowStartGame();

  /// After every wait of the load.
  void CancelWhenGone() const;

private:
  Task<> RegisterMonsterPool();

  FIELDS(PVEGameState, themeId, numSkillAtStart, spawnPoint)

  std::vector<Ref<BaseSpawnGroup>> spawnGroups;
};

}  // namespace Varnholt
