#pragma once
#include "game/core/singleton.h"
#include "game/pve/pve_map_loader.h"

namespace Varnholt {

class BossGameState;
class PVEBossFightManager;
class TowerMapLoader;

/// Stands in a battle of the boss tower, and in no other: puts up the one map that all rounds are fought on, each time
/// with another boss.
class TowerModeManager : public Singleton<TowerModeManager> {
public:
  PVEBossFightManager* BossFightManager() const;
  /// The level begins anew.
  void ResetProgress();
  /// Done when the curtain begins to open.
  Task<> LoadMap();

  void OnWake() override;
  void OnDestroy() override;

private:
  Ref<TowerMapLoader> mapLoader;
  int numSkillsAtStart = 0;  // cards to pick before the first boss of a level
  FIELDS(TowerModeManager, mapLoader, numSkillsAtStart)

  Ref<BossGameState> _state;
};

class TowerMapLoader : public PVEMapLoader {
protected:
  Task<> LoadMap() override { return TowerModeManager::Instance()->LoadMap(); }

private:
  FIELDS(TowerMapLoader)
};

/// Stands on a map: whoever of the squad comes first brings it a level.
class BossRushLevelTrigger : public Component {
public:
  void OnContactEnter(Collider& other) override;

private:
  FIELDS(BossRushLevelTrigger)

  bool _triggered = false;
};

}  // namespace Varnholt
