#pragma once
#include "engine/assets/asset.h"
#include "engine/routines/task.h"
#include "game/devtools/sandbox/base_tab_panel.h"

namespace Engine {
class InputField;
}

namespace Varnholt {

class BaseMonster;

/// Spawns the selected monster, or the selected building. Each press does so beside those that are still under way.
class SelectEnemyPanel : public BaseCheatPanel {
public:
  /// One, of the level typed.
  Task<> SpawnEnemy();
  /// As many as typed, in a ring around the squad.
  Task<> SpawnMassiveEnemy() { return SpawnRing(SelectedTemplate(), spawnRadius); }
  /// Ring after ring, each wider than the last.
  Task<> SpawnMassiveEnemyAroundCenter();
  /// A field of them that wander about.
  Task<> SpawnMassiveEnemyIdle();

  void OnStart() override;

private:
  AssetId<Node> SelectedTemplate() const;
  void NameItems();
  Vec3 SquadPosition() const;
  Task<> SpawnBuilding();
  Task<> SpawnRing(AssetId<Node> model, float radius);
  /// None when the sandbox has gone meanwhile.
  Task<BaseMonster*> SpawnOfCrowd(AssetId<Node> model, std::function<Vec3()> findPlace);
  void Begin(BaseMonster& monster, Vec3 place, int level) const;

  std::vector<AssetId<Node>> listObjects;  // one for each button
  Ref<InputField> txtInputEnemyLevel, txtInputAmount;
  Ref<Button> spawnButton;
  Ref<Button> spawnMassiveButton, spawnMassiveIdleButton;  // only monsters come in crowds
  bool isBuilding = false, isUsePooling = false;
  int defaultObjectId = 0;
  float spawnRadius = 0, distanceBetweenObj = 0;  // metres
  int Row = 10, Column = 10;
  int numWave = 5;
  float distanceBetweenWaves = 1;
  FIELDS(SelectEnemyPanel, listObjects, txtInputEnemyLevel, txtInputAmount, spawnButton, spawnMassiveButton,
         spawnMassiveIdleButton, isBuilding, isUsePooling, defaultObjectId, spawnRadius, distanceBetweenObj, Row,
         Column, numWave, distanceBetweenWaves)
};

}  // namespace Varnholt
